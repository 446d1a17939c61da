/*
 * Runs a market where characters list things for gold or silk and leave orders, with their gold,
 * for things they seek. List and Seek check the wish, take the thing or the gold from the
 * character, lay it here under a fresh id, start a timer and try to match the two sides. Buy goes
 * through Sell, and both direct sales and filled orders end in Sold. Gold gathers in proceeds_
 * until TakeProceeds, while unsold and order-bought things wait for TakeBack. Each character's
 * last question is kept with him, so that Show can turn its pages.
 */
#include "realm/trade/market.h"

#include <algorithm>
#include <limits>
#include <span>
#include <type_traits>
#include <variant>

#include "engine/platform/texts.h"
#include "gamedata/tables/goods_tree.h"
#include "net/records/bag_rules.h"
#include "net/records/world.h"
#include "realm/realm.h"
#include "realm/things/moves.h"
#include "realm/town/counter.h"
#include "realm/trade/silk.h"
#include "realm/world/talks.h"
#include "rules/bag_moves.h"
#include "rules/laid_out.h"
#include "rules/market.h"
#include "rules/stalls.h"
#include "rules/things.h"

namespace realm {
namespace {

using Stage = net::MarketListing::Stage;

// What the operator of this realm allows.
constexpr std::uint8_t MostListings = 10, MostOrders = 5;
// Listings and orders both stand this long before RunOut gets their id.
constexpr std::chrono::hours Stands{24};
constexpr std::size_t PerPage = 12;
// Gold is counted unsigned but sent and booked as a signed 64-bit number, so this is the most that
// still fits.
constexpr std::uint64_t FullPurse = std::numeric_limits<std::int64_t>::max();

// What somebody has asked for, to turn its pages.
using Question = std::variant<net::SearchMarket, net::SearchMarketItem, net::OwnListings,
                              net::OwnOrders, net::SoldListings>;

// Nothing is checked here. Both WhyNot ask rules::MayCost about price and count before a gold
// listing or an order is stored. A listing for silk has price 0, so its total is 0.
std::uint64_t TotalOf(const auto& one) {
  return one.Price * one.Count;
}

void Refuse(const PracticeCharacter& one, std::uint16_t code) {
  one.Send(net::MarketError{code});
}

// The caller must have checked that there is enough, since the unsigned purse would wrap around
// below zero. The client gets the new balance, not the difference.
void TakeGold(PracticeCharacter& one, std::uint64_t gold) {
  one.State.Gold -= gold;
  one.Send(net::OwnValue{net::OwnValue::Which::Gold, static_cast<std::int64_t>(one.State.Gold)});
}

// A page past the end gives an empty span: of 30 records, page 2 holds the 6 from 24 on, and page
// 3 starts at 30 with none. The span points into the vector, which has to outlive it.
template <class Record>
std::span<const Record> PageOf(const std::vector<Record>& all, std::size_t page) {
  const std::size_t from = std::min(page * PerPage, all.size());
  return std::span(all).subspan(from, std::min(PerPage, all.size() - from));
}

}  // namespace

// Rounds up, so a listing with a fraction of a second left still shows 1, and gives 0 once the
// time has passed.
std::uint32_t Market::SecondsTo(Time until) const {
  const auto left = std::chrono::ceil<std::chrono::seconds>(until - realm_.Now()).count();
  return static_cast<std::uint32_t>(std::max<std::int64_t>(0, left));
}

// Compares with the space left below FullPurse instead of adding, because the sum could overflow.
bool Market::HasRoomFor(std::uint32_t owner, std::uint64_t gold) const {
  const auto has = proceeds_.find(owner);
  return gold <= FullPurse - (has == proceeds_.end() ? 0 : has->second);
}

// Listings and orders draw their ids from the same counter, starting at 1, which lets RunOut and
// TakeBack work with a bare id. The returned reference stays good while other goods are added, as
// a std::map doesn't move its elements.
Market::Goods& Market::Lay(Goods goods) {
  const std::uint64_t id = goods.Shown.ListingId = ++last_;
  return goods_[id] = std::move(goods);
}

// ---- selling

std::uint16_t Market::WhyNot(const PracticeCharacter& seller, const net::ListItem& wish) const {
  if (const auto code = rules::RefusalOfListing(seller.State, realm_.Tables, wish.BagSlot))
    return code;
  // The check above has to come first, since the item in that slot is read without a test for
  // null. A thing with count 0 is a single one and counts as 1.
  const int has = std::max<int>(1, net::ItemIn(seller.State.Inventory, wish.BagSlot)->Count);
  if (wish.Count == 0 || wish.Count > has) return rules::ItemGone;
  // A listing costs gold or silk, not both: 180 gold with 0 silk or 0 gold with 50 silk can pass,
  // while 180 with 50 is refused.
  const bool may = wish.MallPrice == 0
                       ? rules::MayCost(wish.Price, wish.Count)
                       : wish.Price == 0 && rules::MayCostSilk(wish.MallPrice, wish.Count);
  if (!may) return rules::StallTooDear;
  // Only open listings take up a place; sold and run-out ones may lie here beyond the limit.
  const auto lie = std::ranges::count_if(goods_, [&seller](const auto& one) {
    return one.second.Owner == seller.Number && one.second.Shown.State == Stage::Open;
  });
  return lie >= MostListings ? rules::ListingsFull : std::uint16_t{0};
}

void Market::List(PracticeCharacter& seller, const net::ListItem& wish) {
  if (const std::uint16_t why = WhyNot(seller, wish)) return Refuse(seller, why);
  // The item is copied before the move below takes it out of the bag.
  Goods goods{.Shown = {.Seller = seller.State.Name,
                        .Price = wish.Price,
                        .MallPrice = wish.MallPrice,
                        .Count = wish.Count,
                        .Item = *net::ItemIn(seller.State.Inventory, wish.BagSlot)},
              .Owner = seller.Number,
              .Until = realm_.Now() + Stands};
  // The copy still carries its bag slot and the count of the whole stack. Listing 25 out of 100
  // must lay down 25, or buyers would get things the seller has kept.
  goods.Shown.Item.Slot = 0;
  goods.Shown.Item.Count = wish.Count;
  {
    // The block closes this entry right after the move, before the goods are laid down and
    // matched.
    const Ledger::Entry entry(seller, Ledger::Stored);
    Move(seller, {.Kind = net::MoveKind::Gone, .Source = wish.BagSlot, .Count = wish.Count});
  }
  Goods& lies = Lay(std::move(goods));
  const std::uint64_t id = lies.Shown.ListingId;
  // The timer holds the id and not a reference, because the listing may have been taken back by
  // then. RunOut finds nothing in that case.
  realm_.Clock.At(lies.Until, [this, id] { RunOut(id); });
  seller.Send(net::MarketResult{"TVM_MARKET_LISTED", lies.Shown.Item.RefId, wish.Count});
  // The oldest fitting order gets the goods, even if a later one offers more. One is enough, as a
  // listing is sold only as a whole.
  const auto wanted =
      std::ranges::find_if(orders_, [&](const auto& order) { return Fits(order.second, lies); });
  if (wanted != orders_.end()) Fill(wanted->first, lies);
  TellState(seller);
}

// The listing stays as a record until its owner takes his proceeds. Gold is added to them here,
// while silk has already changed hands in Sell. Callers have checked beforehand that the proceeds
// have room.
void Market::Sold(Goods& goods) {
  goods.Shown.State = Stage::Sold;
  if (goods.Shown.MallPrice == 0) proceeds_[goods.Owner] += TotalOf(goods.Shown);
  if (const PracticeCharacter* seller = realm_.Characters.Find(goods.Owner))
    seller->Send(net::MarketSold{{{goods.Shown.ListingId, goods.Shown.Item}}});
  Tell(goods.Owner);
}

// Serves the timers of both kinds. An open listing only changes its state and waits to be taken
// back, but an order is removed and its remaining gold goes to the proceeds: with 5 left at 200
// each, that is 1000. For an id that is sold, filled or taken back, nothing happens.
void Market::RunOut(std::uint64_t id) {
  if (const auto goods = goods_.find(id);
      goods != goods_.end() && goods->second.Shown.State == Stage::Open) {
    goods->second.Shown.State = Stage::RunOut;
    Tell(goods->second.Owner);
  }
  const auto order = orders_.extract(id);
  if (order.empty()) return;
  proceeds_[order.mapped().Owner] += TotalOf(order.mapped().Shown);
  Tell(order.mapped().Owner);
}

// ---- buying

std::uint16_t Market::Sell(PracticeCharacter& buyer, const net::BuyListing& wish) {
  // Everything that can refuse comes before the first change, so a refused purchase leaves goods,
  // gold and silk as they were. 0 means bought.
  const auto found = goods_.find(wish.ListingId);
  if (found == goods_.end() || !IsForSale(found->second)) return rules::GoodsGone;
  Goods& goods = found->second;
  if (goods.Owner == buyer.Number) return rules::OwnGoods;
  const net::PriceQuote quote = QuoteOf({.Serial = wish.ListingId});
  // The buyer has to send back the amount together with the tag from the quote, or 0 for goods
  // that cost gold. Anything else means that he saw another price.
  if (wish.Silk != (quote.Amount == 0 ? 0 : net::PriceAndTag(quote.Amount, quote.Tag)))
    return rules::JustChanged;
  const std::uint64_t gold = TotalOf(goods.Shown);
  if (gold > rules::FreeGold(buyer.State)) return rules::TooLittleGold;
  const auto gained = rules::PlanGain(buyer.State, realm_.Tables, goods.Shown.Item);
  if (!gained) return rules::NoRoom;
  if (!HasRoomFor(goods.Owner, gold)) return rules::StallRests;
  // The seller can be dereferenced because IsForSale has found him above. MayPay is the last
  // check, and Pay follows it directly.
  if (quote.Amount > 0) {
    auto& silk = realm_.Use<Silk>();
    PracticeCharacter& seller = *realm_.Characters.Find(goods.Owner);
    if (!silk.MayPay(buyer, seller, quote.Amount)) return rules::TooLittleSilk;
    silk.Pay(buyer, seller, quote.Amount);
  }
  const Ledger::Entry entry(buyer, Ledger::Stored);
  Move(buyer, *gained);
  if (gold > 0) TakeGold(buyer, gold);
  buyer.Send(net::MarketResult{"TVM_MARKET_BOUGHT", goods.Shown.Item.RefId, goods.Shown.Count});
  Sold(goods);
  return 0;
}

void Market::Buy(PracticeCharacter& buyer, const net::BuyListing& wish) {
  if (const std::uint16_t why = Sell(buyer, wish)) Refuse(buyer, why);
}

// MayCost is asked before TotalOf multiplies the same price and count. Filled, expired and
// withdrawn orders are erased, so each order counted here still stands.
std::uint16_t Market::WhyNot(const PracticeCharacter& buyer, const net::SendOrder& wish) const {
  const gamedata::ObjectRow* row = realm_.Tables.Items().Find(wish.RefId);
  if (!row || !row->AsItem() || rules::MarketGroupOf(row, realm_.Tables) == 0)
    return rules::StallListsNoSuch;
  if (!rules::MayCost(wish.Price, wish.Count)) return rules::StallTooDear;
  if (TotalOf(wish) > rules::FreeGold(buyer.State)) return rules::TooLittleGold;
  const auto lie = std::ranges::count_if(
      orders_, [&buyer](const auto& one) { return one.second.Owner == buyer.Number; });
  return lie >= MostOrders ? rules::OrdersFull : std::uint16_t{0};
}

// The full price is taken at once: an order for 30 at 200 each puts 6000 here. Fill can therefore
// pay sellers without looking at the buyer's purse.
void Market::Seek(PracticeCharacter& buyer, const net::SendOrder& wish) {
  if (const std::uint16_t why = WhyNot(buyer, wish)) return Refuse(buyer, why);
  {
    const Ledger::Entry entry(buyer, Ledger::Stored);
    TakeGold(buyer, TotalOf(wish));
  }
  const std::uint64_t id = ++last_;
  const Time until = realm_.Now() + Stands;
  orders_[id] = {{.OrderId = id, .RefId = wish.RefId, .Price = wish.Price, .Count = wish.Count},
                 buyer.Number,
                 until};
  realm_.Clock.At(until, [this, id] { RunOut(id); });
  buyer.Send(net::MarketResult{"TVM_MARKET_ORDERED", wish.RefId, wish.Count});
  // This may fill the order completely and erase it, so nothing after it looks the order up again.
  FillOrder(id);
  TellState(buyer);
}

bool Market::IsForSale(const Goods& goods) const {
  return goods.Shown.State == Stage::Open && realm_.Characters.Find(goods.Owner);
}

// All of it, at his price or less.
bool Market::Fits(const Wanted& order, const Goods& goods) const {
  // A listing isn't split: an order for 30 at 200 takes 25 at 180, but not 31 at 180. The buyer
  // needs room for the order's whole remaining gold, which is more than enough for what Fill gives
  // back.
  const net::MarketListing& listing = goods.Shown;
  return IsForSale(goods) && listing.MallPrice == 0 && goods.Owner != order.Owner &&
         listing.Item.RefId == order.Shown.RefId && listing.Price <= order.Shown.Price &&
         listing.Count <= order.Shown.Count && HasRoomFor(goods.Owner, TotalOf(listing)) &&
         HasRoomFor(order.Owner, TotalOf(order.Shown));
}

// Takes the cheapest fitting listing again and again, the older one at equal prices. An order for
// 30 at 200 facing 25 at 180, 10 at 170 and 5 at 190 takes the 10, then the 5, since 25 no longer
// fit into the remaining 20. The order is looked up anew each round because Fill may erase it, and
// the loop ends because each sold listing stops fitting.
void Market::FillOrder(std::uint64_t orderId) {
  for (;;) {
    const auto order = orders_.find(orderId);
    if (order == orders_.end()) return;
    Goods* cheapest = nullptr;
    for (auto& [id, goods] : goods_)
      if (Fits(order->second, goods) && (!cheapest || goods.Shown.Price < cheapest->Shown.Price))
        cheapest = &goods;
    if (!cheapest) return;
    Fill(orderId, *cheapest);
  }
}

// Its gold lies here already: what the seller doesn't ask for goes back.
void Market::Fill(std::uint64_t orderId, Goods& goods) {
  Wanted& order = orders_.at(orderId);
  // Copied because the order may be erased below, and its owner is still needed after that.
  const std::uint32_t owner = order.Owner;
  // With 30 ordered at 200 and 25 listed at 180, the buyer gets back 20 times 25, or 500. The
  // seller gets 4500 in Sold, and 1000 stay with the 5 still sought. Fits has made sure that the
  // difference isn't negative.
  proceeds_[owner] += (order.Shown.Price - goods.Shown.Price) * goods.Shown.Count;
  order.Shown.Count = static_cast<std::uint16_t>(order.Shown.Count - goods.Shown.Count);
  if (order.Shown.Count == 0) orders_.erase(orderId);
  // The goods go to the buyer as a listing of his own that has already run out. It isn't for sale,
  // doesn't count against his limit, needs no timer, and he fetches it with TakeBack.
  Goods bought{.Shown = goods.Shown, .Owner = owner, .Until = realm_.Now()};
  bought.Shown.State = Stage::RunOut;
  const auto& item = Lay(std::move(bought)).Shown.Item;
  if (const PracticeCharacter* buyer = realm_.Characters.Find(owner))
    buyer->Send(net::MarketResult{"TVM_MARKET_ORDER_FILLED", item.RefId, goods.Shown.Count});
  Sold(goods);
  Tell(owner);
}

// ---- what belongs to somebody

void Market::TakeBack(PracticeCharacter& owner, std::uint64_t id) {
  // An order's gold goes to the proceeds, not straight into the purse. Somebody else's order falls
  // through to the goods, where its id can't be found, and is refused.
  if (const auto order = orders_.find(id);
      order != orders_.end() && order->second.Owner == owner.Number) {
    proceeds_[owner.Number] += TotalOf(order->second.Shown);
    orders_.erase(order);
    return TellState(owner);
  }
  const auto goods = goods_.find(id);
  if (goods == goods_.end() || goods->second.Owner != owner.Number ||
      goods->second.Shown.State == Stage::Sold)
    return Refuse(owner, rules::GoodsGone);
  // Copied because the listing is erased before the messages are sent. Room in the bag is checked
  // before that, so without it the goods stay here.
  const net::MarketListing listing = goods->second.Shown;
  const auto gained = rules::PlanGain(owner.State, realm_.Tables, listing.Item);
  if (!gained) return Refuse(owner, rules::NoRoom);
  goods_.erase(goods);
  const Ledger::Entry entry(owner, Ledger::Stored);
  Move(owner, *gained);
  owner.Send(net::MarketResult{"TVM_MARKET_TAKEN_BACK", listing.Item.RefId, listing.Count});
  TellState(owner);
}

void Market::TakeProceeds(PracticeCharacter& owner) {
  const auto has = proceeds_.find(owner.Number);
  const std::uint64_t gold = has == proceeds_.end() ? 0 : has->second;
  // All or nothing: if the purse can't hold the whole sum, nothing is paid out and the sold
  // records stay.
  if (gold > FullPurse - owner.State.Gold) return Refuse(owner, rules::ProceedsFull);
  if (has != proceeds_.end()) proceeds_.erase(has);
  // This happens even with no gold waiting, as goods sold for silk leave records too.
  std::erase_if(goods_, [&owner](const auto& one) {
    return one.second.Owner == owner.Number && one.second.Shown.State == Stage::Sold;
  });
  if (gold > 0) {
    const Ledger::Entry entry(owner, Ledger::Stored);
    Move(owner,
         {.Kind = net::MoveKind::Gained, .Target = net::PurseSlot, .Gold = gold, .Item = {}});
  }
  TellState(owner);
}

void Market::Tell(std::uint32_t owner) const {
  if (const PracticeCharacter* one = realm_.Characters.Find(owner)) TellState(*one);
}

void Market::TellState(const PracticeCharacter& one) const {
  net::OpenMarketState state{
      .LimitsOn = true, .ListingLimit = MostListings, .OrderLimit = MostOrders};
  if (const auto has = proceeds_.find(one.Number); has != proceeds_.end())
    state.Proceeds = has->second;
  // Whatever isn't open counts as sold here, including run-out goods and those that an order has
  // bought.
  for (const auto& [id, goods] : goods_)
    if (goods.Owner == one.Number)
      ++(goods.Shown.State == Stage::Open ? state.OpenListings : state.Sold);
  one.Send(state);
}

// ---- what is shown

std::vector<net::MarketListing> Market::Asked(const PracticeCharacter& one) const {
  const Question& question = const_cast<PracticeCharacter&>(one).Kept.Of<Question>();
  // The two searches show what is for sale from anybody, the asker included. His own listings come
  // in every state, and the last case leaves those that aren't for sale. Orders don't get here,
  // because Show handles them itself.
  const auto fits = [&](const Goods& goods) {
    const bool own = goods.Owner == one.Number, open = IsForSale(goods);
    const gamedata::ObjectRow* row = realm_.RowOf(goods.Shown.Item);
    if (const auto* kind = std::get_if<net::SearchMarketItem>(&question))
      return open && goods.Shown.Item.RefId == kind->RefId;
    if (const auto* search = std::get_if<net::SearchMarket>(&question))
      return open &&
             realm_.Tables.Data().Goods->Holds(search->Group,
                                               rules::MarketGroupOf(row, realm_.Tables)) &&
             engine::ContainsIgnoringCase(realm_.Tables.Data().Text(row->NameKey), search->Text);
    return own && (std::holds_alternative<net::OwnListings>(question) || !open);
  };
  std::vector<net::MarketListing> all;
  for (const auto& [id, goods] : goods_) {
    if (!fits(goods)) continue;
    all.push_back(goods.Shown);
    all.back().SecondsLeft = goods.Shown.State == Stage::Open ? SecondsTo(goods.Until) : 0;
  }
  // What is cheap comes first, and what costs silk last.
  if (question.index() < 2)
    std::ranges::stable_sort(all, {}, [](const net::MarketListing& listing) {
      // Gold listings have silk price 0, so the pairs sort as (0, 180), (0, 200), (50, 0). Equal
      // prices keep the older listing first.
      return std::pair(listing.MallPrice, listing.Price);
    });
  return all;
}

// Own orders don't count, so turning their pages needs a clerk, just as asking for them does.
bool Market::AsksForOwn(PracticeCharacter& one) const {
  const Question& question = one.Kept.Of<Question>();
  return std::holds_alternative<net::OwnListings>(question) ||
         std::holds_alternative<net::SoldListings>(question);
}

void Market::Show(PracticeCharacter& one, int page) const {
  net::MarketPageReceived answer{.Listings = {}, .Orders = {}};
  const auto fill = [&](const auto& all, auto& into) {
    // Even an empty list has one page. 30 rows give 41 / 12 = 3 pages; a wish for page 7 then
    // shows page 2, the last, and a negative one shows page 0.
    const std::size_t pages = std::max<std::size_t>(1, (all.size() + PerPage - 1) / PerPage);
    const std::size_t shown = std::min(static_cast<std::size_t>(std::max(0, page)), pages - 1);
    answer.Pages = static_cast<std::uint16_t>(pages);
    answer.Page = static_cast<std::uint16_t>(shown);
    const auto rows = PageOf(all, shown);
    into.assign(rows.begin(), rows.end());
  };
  const Question& question = one.Kept.Of<Question>();
  if (std::holds_alternative<net::OwnOrders>(question)) {
    std::vector<net::MarketOrder> orders;
    for (const auto& [id, order] : orders_) {
      if (order.Owner != one.Number) continue;
      orders.push_back(order.Shown);
      orders.back().SecondsLeft = SecondsTo(order.Until);
    }
    answer.Kind = net::MarketPageReceived::Contents::Orders;
    fill(orders, answer.Orders);
  } else {
    // Relies on the order of types in Question: the two searches come first, and what is his own
    // follows.
    if (question.index() >= 2) answer.Kind = net::MarketPageReceived::Contents::Own;
    fill(Asked(one), answer.Listings);
  }
  one.Send(answer);
}

// Goods that are gone or cost gold give a quote with amount 0. Otherwise it is the silk for the
// whole listing, 3 at 50 making 150, and Sell compares the buyer's wish with this same quote.
net::PriceQuote Market::QuoteOf(const net::PricedThing& thing) const {
  net::PriceQuote quote{.Thing = thing};
  const auto goods = goods_.find(thing.Serial);
  if (goods == goods_.end() || goods->second.Shown.MallPrice == 0) return quote;
  quote.Amount = goods->second.Shown.MallPrice * goods->second.Shown.Count;
  quote.Tag = static_cast<std::uint32_t>(thing.Serial);
  return quote;
}

// The result points into the stored listing and is good only until that is erased.
const net::MarketListing* Market::Cheapest(const PracticeCharacter& buyer,
                                           std::uint32_t refId) const {
  const net::MarketListing* found = nullptr;
  for (const auto& [id, goods] : goods_)
    if (IsForSale(goods) && goods.Owner != buyer.Number && goods.Shown.MallPrice == 0 &&
        goods.Shown.Item.RefId == refId && (!found || goods.Shown.Price < found->Price))
      found = &goods.Shown;
  return found;
}

// Sold listings are left out, since their things already lie with the buyer or in his own entry.
// Gold is what orders and proceeds hold, so filling an order moves it between them without
// changing the sum.
Ledger::Change Market::Kept() const {
  Ledger::Change all;
  for (const auto& [id, goods] : goods_)
    if (goods.Shown.State != Stage::Sold)
      all.Things[goods.Shown.Item.RefId] += std::max<int>(1, goods.Shown.Count);
  for (const auto& [id, order] : orders_)
    all.Gold += static_cast<std::int64_t>(TotalOf(order.Shown));
  for (const auto& [owner, gold] : proceeds_) all.Gold += static_cast<std::int64_t>(gold);
  return all;
}

namespace {

// So many of a new thing, at that price.
void ListNew(Realm& realm, PracticeCharacter& one, const Order& order) {
  const auto* row = realm.Tables.Items().Find(order.Number(0));
  const auto slot = net::FirstFreeSlot(one.State);
  if (!row || !row->AsItem() || !slot) return;
  const auto count =
      std::clamp<std::uint16_t>(order.Number<std::uint16_t>(1), 1,
                                static_cast<std::uint16_t>(std::max(1, row->AsItem()->MaxStack)));
  // The things go into the bag first, because List takes them from there like any others. If List
  // refuses, they stay in the bag.
  Move(
      one,
      {.Kind = net::MoveKind::Gained, .Target = *slot, .Item = rules::NewItem(*row, *slot, count)});
  realm.Use<Market>().List(one, {.BagSlot = *slot,
                                 .Count = count,
                                 .Price = order.Number<std::uint64_t>(2),
                                 .MallPrice = order.Number(3)});
}

// "!as Isolde lists 61401 25 180" brings 25 new things to the market for that much gold each, and
// "!as Isolde lists 80 1 0 50" one for silk. "!as Isolde fetches 61401" buys the cheapest there is.
// "!market": the own character may trade there wherever he stands.
void AddMarketOrders(Realm& realm) {
  realm.OnOrder("market", [](Client& client, const Order&) {
    ServeAnywhere(client, net::TalkOption::OpenMarket);
  });
  realm.OnDeed("lists", [&realm](Entity& one, const Order& order) {
    if (one.Character) ListNew(realm, *one.Character, order);
  });
  realm.OnDeed("fetches", [&realm](Entity& one, const Order& order) {
    auto& market = realm.Use<Market>();
    if (!one.Character) return;
    const net::MarketListing* listing = market.Cheapest(*one.Character, order.Number(0));
    if (!listing) return;
    std::uint64_t& gold = one.Character->State.Gold;
    // Raises the purse to the price if it holds less, and doesn't lower it. Cheapest finds only
    // goods for gold, so the wish below names no silk.
    gold = std::max(gold, TotalOf(*listing));
    market.Buy(*one.Character, {.ListingId = listing->ListingId});
  });
}

}  // namespace

void AddMarket(Realm& realm) {
  auto& market = realm.Use<Market>();
  const auto isClerk = [](const gamedata::ObjectRow& npc) {
    return npc.CodeName == "NPC_CH_SPECIALTY";
  };
  realm.Use<Talks>().Offer(net::TalkOption::OpenMarket, isClerk);
  realm.On<net::OpenMarket>([&](Client& client, const net::OpenMarket& wish) {
    if (!PartnerFor(realm, client, wish.NpcId, net::TalkOption::OpenMarket))
      return Refuse(*client.Character, rules::ItemGone);
    market.TellState(*client.Character);
  });
  // From elsewhere he sees and fetches what is his, and does nothing else there.
  const auto isServed = [&realm](Client& client) {
    // Sends the refusal itself, so callers just stop. The handlers below keep a copy of this
    // lambda, as they outlive the function.
    if (IsServed(realm, client, net::TalkOption::OpenMarket)) return true;
    Refuse(*client.Character, rules::ItemGone);
    return false;
  };
  // The argument only names the record type. The question is stored before Show, which reads it
  // from the character, and a refused one leaves the earlier question in place. Records without a
  // page start at 0.
  const auto ask = [&]<class Asked>(const Asked&) {
    realm.On<Asked>([&market, isServed](Client& client, const Asked& question) {
      constexpr bool own =
          std::is_same_v<Asked, net::OwnListings> || std::is_same_v<Asked, net::SoldListings>;
      if (!own && !isServed(client)) return;
      client.Character->Kept.Of<Question>() = question;
      int page = 0;
      if constexpr (requires { question.Page; }) page = question.Page;
      market.Show(*client.Character, page);
    });
  };
  ask(net::SearchMarket());
  ask(net::SearchMarketItem());
  ask(net::OwnListings());
  ask(net::OwnOrders());
  ask(net::SoldListings());
  realm.On<net::MarketPage>([&market, isServed](Client& client, const net::MarketPage& wish) {
    if (!market.AsksForOwn(*client.Character) && !isServed(client)) return;
    market.Show(*client.Character, wish.Page);
  });
  const auto answer = [&]<class Wish>(const Wish&,
                                      void (Market::*step)(PracticeCharacter&, const Wish&)) {
    realm.On<Wish>([&market, isServed, step](Client& client, const Wish& wish) {
      if (isServed(client)) (market.*step)(*client.Character, wish);
    });
  };
  answer(net::ListItem(), &Market::List);
  answer(net::SendOrder(), &Market::Seek);
  answer(net::BuyListing(), &Market::Buy);
  realm.On<net::CancelListing>([&market](Client& client, const net::CancelListing& wish) {
    market.TakeBack(*client.Character, wish.Id);
  });
  realm.On<net::TakeProceeds>([&market](Client& client, const net::TakeProceeds&) {
    market.TakeProceeds(*client.Character);
  });
  // Listings can sell or run out while their owner is away, so he gets the current state when he
  // joins.
  realm.Keep(
      realm.Joined.Subscribe([&market](Client& client) { market.TellState(*client.Character); }));
  AddMarketOrders(realm);
}

}  // namespace realm
