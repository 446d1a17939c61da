/*
 * Plays trade without a face to it: the market, where goods are listed, searched, ordered, bought
 * and collected, and the network that shows what many stalls offer. A window is opened in one call
 * and used in later ones, with a draw choosing the button. Before he confirms, the deeds set which
 * request must go out and, for the market's lists, what must be gone afterwards. When there is
 * nothing to buy, a companion is told by chat lines to offer something, so that a later call finds
 * it.
 */
#include <algorithm>
#include <fmt/format.h>

#include "app/world/world_hud.h"
#include "dice/deeds.h"
#include "engine/platform/texts.h"
#include "features/trade/stall_network.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/market/open_market_window.h"
#include "hud/windows/stall_network/stall_network_window.h"
#include "net/records/market.h"
#include "net/records/stall_network.h"
#include "rules/stalls.h"
#include "rules/tables.h"

namespace dice {
namespace {

using Market = hud::OpenMarketWindow;

constexpr const char* Hers = "!as Isolde ";

// Into the box that has just opened, mostly; the market is told just that. `AsAsked`: whether a
// request says this.
template <class Message, class AsAsked>
void TypePrice(Player& player, const char* what, AsAsked asAsked) {
  hud::StoreAmountBox& box = *player.Hud().StoreBox;
  // One time in four he leaves the box open, and some other deed may answer it.
  if (!box.Open || player.OneIn(4)) return;
  const int price = player.Dice.Integer(1, 2'000);
  box.FillAmounts(price, player.Dice.Integer(1, 4), player.OneIn(6));
  // The count is what the box holds after filling, not what was typed. The price goes to asAsked,
  // because the messages carry it differently: a listing in one of two fields, an order in one.
  player.Sees.ExpectAsk<Message>(what, [asAsked, count = box.Value(), price](const Message& ask) {
    return ask.Count == count && asAsked(ask, static_cast<std::uint32_t>(price));
  });
  box.ConfirmAmount();
}

// A part of a name, and all kinds of goods that have it.
struct Word {
  // Empty if there is nothing that can be traded; Search then expects nothing and searches with an
  // empty text.
  std::string Text;
  std::vector<std::uint32_t> Kinds;
};
Word AnyWord(Player& player) {
  const auto& tables = dynamic_cast<const rules::Tables&>(*player.Sees.Client.Session().Tables);
  const auto& data = player.Get<gamedata::GameDataContext>();
  std::vector<std::pair<std::uint32_t, std::string>> goods;
  // Only goods the market takes and that have a name in the texts. The whole list is needed twice:
  // for the draw, and to find all kinds that share the word.
  for (const gamedata::ObjectRow& row : tables.Items().All())
    if (row.AsItem() && rules::MarketGroupOf(&row, tables) != 0)
      if (const std::string_view name = data.LookUpTextOr(row.NameKey, ""); !name.empty())
        goods.emplace_back(row.Id, name);
  const auto* one = player.Any(goods);
  if (!one) return {};
  Word word{.Text = one->second, .Kinds = {}};
  // Mostly the last word alone: in "Iron Long Sword" the last space is at 9, so the text from 10
  // on is "Sword". Without a space rfind gives npos, and adding 1 makes it 0, which keeps the
  // whole name.
  if (!player.OneIn(3)) word.Text = word.Text.substr(word.Text.rfind(' ') + 1);
  // The drawn thing itself always matches, so Kinds has at least one entry whenever Text isn't
  // empty.
  for (const auto& [id, name] : goods)
    if (engine::ContainsIgnoringCase(name, word.Text)) word.Kinds.push_back(id);
  return word;
}

// All that are called so; not those of one kind where there are more.
void Search(Player& player, Market& market) {
  const Word word = AnyWord(player);
  player.With = word.Text;
  // Only when no search is still unanswered: the last page must be younger than both kinds of
  // search. A page 2 ago with searches 5 and 9 ago will do; a page 6 ago with a search 5 ago is
  // still waiting.
  if (!word.Text.empty() && player.Sees.Since<net::MarketPageReceived>() <
                                std::min(player.Sees.Since<net::SearchMarket>(),
                                         player.Sees.Since<net::SearchMarketItem>()))
    player.Sees.ExpectAsk<net::SearchMarketItem>(
        fmt::format("{} kinds of goods are searched by \"{}\"", word.Kinds.size(), word.Text),
        [word](const auto& ask) {
          // A request for a single kind is right only if the word fits that kind alone. With two
          // or more, no such request can satisfy this, as the others would be left out of the
          // results.
          return word.Kinds.size() == 1 && ask.RefId == word.Kinds.front();
        },
        Witness::Comes::Maybe, 1);
  market.Search(0, word.Text);
}

// Whatever he has there she takes; else she brings something.
bool OthersTrade(Player& player) {
  constexpr const char* Deeds[] = {"lists 61401 5 20", "lists 71 1 300", "lists 71 1 0 4"};
  if (!player.Hud().Chat || player.Companion() == 0) return false;
  Market& market = *player.Hud().OpenMarket;
  std::vector<Market::Listing> own;
  // His listings can only be read while the window is open. Otherwise own stays empty and she
  // lists something from Deeds.
  if (market.Open)
    for (const Market::Listing& listing : market.Laid().Listings)
      if (listing.Own && listing.Is.State == net::MarketListing::Stage::Open)
        own.push_back(listing);
  const auto* his = player.Any(own);
  // If he has open listings, she fetches one of them half the time, which gives him proceeds to
  // collect.
  player.With = his && player.OneIn(2) ? fmt::format("fetches {}", his->Is.Item.RefId)
                                       : std::string(*player.Any(Deeds));
  player.Say(Hers + player.With);
  return true;
}

void ExpectGone(Player& player, const char* what, std::uint64_t id) {
  player.Sees.Expect(
      what,
      [&see = player.Sees, id, asked = player.Sees.Now()] {
        const hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
        // An error counts only if it came after the request. Asked at 100 and looked at in 103, an
        // error from 102 is 1 old and less than 3, so it ends the wait; one from 99 is 4 old and
        // doesn't. A closed window ends it too.
        if (!hud || !hud->OpenMarket->Open || see.Since<net::MarketError>() < see.Now() - asked)
          return true;
        const auto laid = hud->OpenMarket->Laid();
        // While the list is still waiting for its contents it may be empty for that reason alone,
        // so that isn't taken as proof that the listing is gone.
        return !laid.Waiting && std::ranges::none_of(laid.Listings, [id](const auto& one) {
          return one.Is.ListingId == id;
        });
      },
      5);
}

bool BuyThere(Player& player, Market& market, const std::vector<Market::Listing>& laid) {
  std::vector<Market::Listing> others;
  for (const Market::Listing& listing : laid)
    if (!listing.Own) others.push_back(listing);
  const auto* listing = player.Any(others);
  // Nothing of others to buy: the companion is asked to trade instead, so that there is something
  // the next time.
  if (!listing) return OthersTrade(player);
  if (player.Hud().Questions.IsOpen()) return false;
  const std::uint64_t words = player.Sees.Words();
  market.Buy(*listing);
  // Words or a question about silk may come later for a listing with a silk price, so silence is a
  // failure only for the others.
  if (player.Sees.Words() == words && listing->Silk.Is == hud::SilkPrice::Stage::None)
    player.Sees.Fail("He would buy something at the market, and nobody asks him");
  if (player.Hud().Questions.IsOpen() && !player.OneIn(4)) {
    player.Sees.ExpectAsk<net::BuyListing>(
        "He buys what he has chosen",
        [id = listing->Is.ListingId](const auto& ask) { return ask.ListingId == id; },
        listing->Silk.Is == hud::SilkPrice::Stage::None ? Witness::Comes::Surely
                                                        : Witness::Comes::Maybe);
    ExpectGone(player, "What he has bought at the market is listed no more", listing->Is.ListingId);
    player.Hud().Questions.Confirm();
  }
  return true;
}

// The notice leads there too, wherever he is.
bool AtTheMarket(Player& player) {
  Market& market = *player.Hud().OpenMarket;
  // A closed market is opened one time in eight, and that is all this call does. The buttons are
  // for a later one.
  if (!market.Open) {
    if (!player.OneIn(8)) return false;
    player.Hud().OpenWindowByName("OpenMarket");
    return true;
  }
  // Away from its keeper he sees and fetches what is his.
  constexpr int TakeBack = 4, Collect = 6;
  // Trades tells whether the keeper is there. If so, any button may be pressed, 7 and up meaning
  // to buy; otherwise only taking back or collecting is left, at even odds.
  const int press = market.Trades()   ? player.Dice.Integer(0, 12)
                    : player.OneIn(2) ? TakeBack
                                      : Collect;
  player.With = fmt::format("press {}", press);
  // A copy, so that listing stays valid while the presses below change what the window holds.
  const Market::Contents shown = market.Laid();
  const auto* listing = player.Any(shown.Listings);
  switch (press) {
    case 0:
      market.ShowTab(player.Dice.Integer(0, 3));
      return true;
    case 1:
      // Searching belongs to the buying page. From another one he only turns to it, and a later
      // call searches.
      if (market.Page != Market::Buying)
        market.ShowTab(Market::Buying);
      else if (player.OneIn(2))
        market.Search(static_cast<std::uint32_t>(player.Dice.Integer(0, 6)), "");
      else
        Search(player, market);
      return true;
    case 2:
    case 3:
      if (const net::InventoryItem* thing = player.Thing()) {
        const std::uint8_t slot = thing->Slot;
        const int asked = player.Hud().StoreBox->Asked();
        market.SendListing(net::InventoryItem(*thing));
        if (player.Hud().StoreBox->Asked() != asked)
          TypePrice<net::ListItem>(player, "What he has tapped goes to the market",
                                   [slot](const net::ListItem& ask, std::uint32_t price) {
                                     return ask.BagSlot == slot &&
                                            ask.Price + ask.MallPrice == price;
                                   });
      }
      return true;
    case TakeBack:
      if (!listing) return false;
      // He presses it for whatever listing was drawn, but only one of his own that isn't sold must
      // vanish from the list.
      if (listing->Own && listing->Is.State != net::MarketListing::Stage::Sold)
        ExpectGone(player, "What he takes back is listed no more", listing->Is.ListingId);
      market.Withdraw(listing->Is.ListingId);
      return true;
    case 5:
      if (const net::InventoryItem* thing = player.Thing()) {
        const std::uint32_t kind = thing->RefId;
        market.Order(kind);
        TypePrice<net::SendOrder>(player, "What he has tapped is ordered",
                                  [kind](const net::SendOrder& ask, std::uint32_t price) {
                                    return ask.RefId == kind && ask.Price == price;
                                  });
      }
      return true;
    case Collect:
      player.Sees.Expect(
          "Nothing is left to collect, or the market says why", [&see = player.Sees] {
            const hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
            return !hud || !hud->OpenMarket->Open || hud->OpenMarket->Laid().State.Proceeds == 0 ||
                   see.Since<net::MarketError>() < see.Since<net::TakeProceeds>();
          });
      market.Collect();
      return true;
    default:
      if (market.Page != Market::Buying) market.ShowTab(Market::Buying);
      return BuyThere(player, market, shown.Listings);
  }
}

bool SortByPrice(hud::StallNetworkWindow& network, Player& player) {
  network.SortBy("price");
  const int pages = network.Results.Pages();
  std::uint64_t least = 0;
  for (int page = 0; page < pages; ++page)
    for (int row = 0; row < network.Results.CountOn(page); ++row) {
      const std::uint64_t price = network.Results.At(page, row).Offer.Price;
      // The exchange remembers this price and gives back the one before. 100, 150, 120 fails at
      // 120, as 150 is greater. The first can't fail, since least starts at 0, and offers with
      // price 0 are passed over without being remembered.
      if (price != 0 && std::exchange(least, price) > price)
        player.Sees.Fail("He has sorted the network by prices, and they don't rise");
    }
  return true;
}

void BuyThere(Player& player, hud::StallNetworkWindow& network, const hud::ShownOffer& shown) {
  // If a question was open already, confirming might answer that one and not this purchase, so he
  // stops there. One time in four he stops anyway and leaves the question open.
  const bool busy = player.Hud().Questions.IsOpen();
  network.Buy(shown);
  if (busy || !player.Hud().Questions.IsOpen() || player.OneIn(4)) return;
  const net::StallNetworkOffer& offer = shown.Offer;
  player.Sees.ExpectAsk<net::BuyFromNetwork>(
      "He buys what he has chosen in the network",
      [offer](const net::BuyFromNetwork& ask) {
        // All five have to match what he saw. The offer is captured as a copy, because the results
        // may have been replaced by the time the request is checked.
        return ask.SellerId == offer.SellerId && ask.Slot == offer.Slot &&
               ask.Price == offer.Price && ask.Count == offer.Count && ask.Serial == offer.Serial;
      },
      offer.Price != 0 ? Witness::Comes::Surely : Witness::Comes::Maybe);
  player.Hud().Questions.Confirm();
}

// Somebody has to be in it: she is, when she stands beside him.
bool AtTheNetwork(Player& player) {
  hud::StallNetworkWindow& network = *player.Hud().StallNet;
  if (!network.Open) {
    network.OpenStallNetwork();
    // If the window didn't open, the place may be wrong for it. Now and then he goes to town, and
    // a later call tries again.
    if (!network.Open && player.Hud().Chat && player.OneIn(4)) player.GoToTown();
    return true;
  }
  const int offers = network.Results.CountOn(0);
  switch (player.Dice.Integer(0, 6)) {
    case 0:
      network.ChooseClass(player.OneIn(2) ? 0 : player.Dice.Integer(0, 4));
      network.PressSearch();
      return true;
    case 1:
      return network.TurnTo(player.Dice.Integer(0, 3));
    case 2:
      return SortByPrice(network, player);
    case 3:
      network.ChooseClass(0);
      network.PressSearch();
      return true;
    default:
      // The count is asked first, as an empty page would leave no row to draw. The chosen offer is
      // copied before BuyThere, which may change the selection.
      if (offers > 0 && network.SelectRow(player.Dice.Integer(0, offers))) {
        BuyThere(player, network, hud::ShownOffer(*network.Chosen()));
        return true;
      }
      if (!player.Hud().Chat || player.Companion() == 0) return false;
      // The order matters: the old stall ends, a new one gets its name, then its goods, and only
      // then is it opened to the network. He finds her offers after a later search.
      for (const char* deed :
           {"stall", "stall Odds and ends", "offer 61401 5 20", "offer 71 1 300", "trade network"})
        player.Say(std::string(Hers) + deed);
      return true;
  }
}

constexpr Deed Rows[] = {{"at the market", 30, AtTheMarket},
                         {"at the stall network", 16, AtTheNetwork},
                         {"others trade", 8, OthersTrade}};

}  // namespace

std::span<const Deed> TradeDeeds() {
  return Rows;
}

}  // namespace dice
