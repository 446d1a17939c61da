/*
 * Lets a character search the goods of stalls from afar and buy them. A search collects the
 * matching offers, keeps the list with whoever searched and sends one page of it; later pages are
 * cut from the same list. A purchase compares the wish with the stall as it is now, leaves the
 * exchange to `Stalls` and then charges the keeper a fee. Where `Wares` is set, it supplies the
 * offers, and purchases are served from the buyer's kept list.
 */
#include "realm/trade/stall_network.h"

#include <algorithm>
#include <limits>
#include <span>

#include "gamedata/tables/goods_tree.h"
#include "net/records/world.h"
#include "realm/groups/stalls.h"
#include "realm/realm.h"
#include "realm/things/ledger.h"
#include "realm/things/possessions.h"
#include "realm/trade/silk.h"
#include "rules/laid_out.h"
#include "rules/market.h"
#include "rules/stalls.h"

namespace realm {
namespace {

// What somebody's last search has found, in its order: its pages stay the same while he turns them.
struct Found {
  std::vector<net::StallNetworkOffer> Offers;
};

}  // namespace

// The region is taken from where he is at this moment, so one who walks out of town loses the
// network between two requests.
bool StallNetwork::Reaches(const PracticeCharacter& one) const {
  if (!one.Body || !one.Body->Alive() || Where == Reach::Nowhere) return false;
  return Where == Reach::Everywhere ||
         rules::IsTown(realm_.Tables.Data(), one.Body->Walk.At(realm_.Now()).Region);
}

bool StallNetwork::Register(const PracticeCharacter& keeper) const {
  const bool may = Reaches(keeper);
  keeper.Send(net::NetworkRegistered{may ? net::NetworkRegistered::Done : rules::NotInATown});
  return may;
}

// What `Wares` returns is handed on as it is; the sorting, the cut and the row numbers below are
// for offers from stalls.
std::vector<net::StallNetworkOffer> StallNetwork::Find(const net::SearchNetwork& wish) const {
  if (Wares) return Wares(wish);
  std::vector<net::StallNetworkOffer> found;
  realm_.Use<Stalls>().EachInNetwork(
      [&](const PracticeCharacter& keeper, const net::StallSlot& slot, std::uint64_t serial) {
        const gamedata::ObjectRow* row = realm_.RowOf(slot.Item);
        const auto degree = static_cast<std::uint8_t>(row->AsItem()->Degree);
        // A wished degree of 0 lets every degree through.
        if ((wish.Degree != 0 && wish.Degree != degree) ||
            !realm_.Tables.Data().Goods->Holds(wish.Type, rules::MarketGroupOf(row, realm_.Tables)))
          return;
        found.push_back({.Item = slot.Item,
                         .SellerId = keeper.State.UniqueId,
                         .SellerName = keeper.State.Name,
                         .Slot = slot.Index,
                         .Count = slot.Count,
                         .Degree = degree,
                         .Price = slot.Price,
                         .Serial = serial});
      });
  // Ordering by serial makes the list independent of the order in which the stalls are visited.
  std::ranges::sort(found, {}, &net::StallNetworkOffer::Serial);
  // The answer counts its pages in one byte. At 255 full pages the list is cut, so the count still
  // fits.
  constexpr std::size_t Most =
      net::NetworkPage::MostRows * std::numeric_limits<std::uint8_t>::max();
  if (found.size() > Most) found.resize(Most);
  // Rows are numbered from 1 through the whole list, after the cut, and don't start again on each
  // page.
  for (std::size_t i = 0; i < found.size(); ++i) found[i].Row = static_cast<std::uint32_t>(i + 1);
  return found;
}

void StallNetwork::Search(PracticeCharacter& one, const net::SearchNetwork& wish) const {
  if (!Reaches(one))
    return one.Send(
        net::NetworkPage{.Result = net::Result::Refused(rules::NetworkIsClosed), .Offers = {}});
  auto& found = one.Kept.Of<Found>().Offers;
  if (wish.Wish == net::SearchNetwork::Mode::New) found = Find(wish);
  constexpr std::size_t PerPage = net::NetworkPage::MostRows;
  // A page past the end gets an empty span: `subspan` must not start beyond the list's size.
  const std::size_t from = std::min(wish.Page * PerPage, found.size());
  const auto page = std::span(found).subspan(from, std::min(PerPage, found.size() - from));
  // The division rounds up: were a page 20 rows, 41 offers would give 60 / 20 = 3 pages. The kept
  // list is what is counted, so offers left out below shorten their page and shift no other.
  net::NetworkPage answer{
      .Result = {},
      .Pages = static_cast<std::uint8_t>((found.size() + PerPage - 1) / PerPage),
      .Page = wish.Page,
      .Offers = {}};
  // What has gone meanwhile is left out.
  for (const net::StallNetworkOffer& offer : page)
    if (Wares || realm_.Use<Stalls>().SerialOf(offer.SellerId, offer.Slot) == offer.Serial)
      answer.Offers.push_back(offer);
  one.Send(answer);
}

// The price and the item come from the buyer's own kept list, found by serial; the wish's other
// fields aren't used.
std::uint16_t StallNetwork::SellWare(PracticeCharacter& buyer,
                                     const net::BuyFromNetwork& wish) const {
  auto& found = buyer.Kept.Of<Found>().Offers;
  const auto ware = std::ranges::find(found, wish.Serial, &net::StallNetworkOffer::Serial);
  if (ware == found.end()) return rules::GoodsGone;
  auto& possessions = realm_.Use<Possessions>();
  const std::uint64_t gold = ware->Price * ware->Count;
  if (gold > rules::FreeGold(buyer.State)) return rules::TooLittleGold;
  net::InventoryItem item = ware->Item;
  item.Count = ware->Count;
  // Goods go first: if they find no room, no gold has been taken yet.
  if (!possessions.Give(*buyer.Player, item)) return rules::NoRoom;
  possessions.TakeGold(*buyer.Player, gold);
  found.erase(ware);
  return 0;
}

std::uint16_t StallNetwork::Sell(PracticeCharacter& buyer, const net::BuyFromNetwork& wish) const {
  // Taken before the first check, so that a refused purchase uses the promise up too.
  const auto promised = realm_.Use<Silk>().TakePromise(buyer);
  if (!Reaches(buyer)) return rules::NetworkIsClosed;
  if (Wares) return SellWare(buyer, wish);
  auto& stalls = realm_.Use<Stalls>();
  const Entity* body = realm_.Entities.Find(wish.SellerId);
  PracticeCharacter* keeper = body ? body->Character : nullptr;
  const net::StallInfo* stall = keeper ? stalls.Of(*keeper) : nullptr;
  const net::StallSlot* slot = stall && stall->InNetwork ? stall->Find(wish.Slot) : nullptr;
  if (!slot) return rules::GoodsGone;
  if (keeper == &buyer) return rules::StallNotNow;
  // The keeper may have changed the slot since the search. The buyer gets just what he was shown,
  // or nothing.
  if (slot->Price != wish.Price || slot->Count != wish.Count ||
      stalls.SerialOf(wish.SellerId, wish.Slot) != wish.Serial)
    return rules::JustChanged;
  // Both are read before the sale, which may change the slot they come from.
  const std::uint32_t refId = slot->Item.RefId;
  const std::uint64_t gold = rules::TotalOf(*slot);
  if (const std::uint16_t why = stalls.Sell(*keeper, buyer, wish.Slot, promised)) return why;
  buyer.Send(net::NetworkSale{keeper->State.Name, refId, true});
  if (const std::uint64_t fee = rules::NetworkFeeOf(gold)) {
    const Ledger::Entry entry(*keeper, Ledger::Used);
    keeper->State.Gold -= fee;
    keeper->Send(
        net::OwnValue{net::OwnValue::Which::Gold, static_cast<std::int64_t>(keeper->State.Gold)});
    keeper->Send(net::NetworkFee{fee});
  }
  return 0;
}

void StallNetwork::Buy(PracticeCharacter& buyer, const net::BuyFromNetwork& wish) const {
  const std::uint16_t why = Sell(buyer, wish);
  buyer.Send(net::NetworkBought{why == 0 ? net::Result{} : net::Result::Refused(why)});
}

void AddStallNetwork(Realm& realm) {
  auto& network = realm.Use<StallNetwork>();
  realm.On<net::SearchNetwork>([&network](Client& client, const net::SearchNetwork& wish) {
    network.Search(*client.Character, wish);
  });
  // After this, turning a page without a new search finds an empty list.
  realm.On<net::CloseNetwork>([](Client& client, const net::CloseNetwork&) {
    client.Character->Kept.Of<Found>().Offers.clear();
  });
  realm.On<net::BuyFromNetwork>([&network](Client& client, const net::BuyFromNetwork& wish) {
    network.Buy(*client.Character, wish);
  });
}

}  // namespace realm
