#include <fmt/format.h>

#include "dice/deeds.h"
#include "features/trade/stall_network.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/market/open_market_window.h"
#include "hud/windows/stall_network/stall_network_window.h"

namespace dice {
namespace {

using Market = hud::OpenMarketWindow;

constexpr const char* Hers = "!as Isolde ";

// Into the box that has just opened, mostly.
void TypePrice(Player& player) {
  hud::StoreAmountBox& box = *player.Hud().StoreBox;
  if (!box.Open || player.OneIn(4)) return;
  box.FillAmounts(player.Dice.Integer(1, 2'000), player.Dice.Integer(1, 4), player.OneIn(6));
  box.ConfirmAmount();
}

// Whatever he has there she takes; else she brings something.
bool OthersTrade(Player& player) {
  constexpr const char* Deeds[] = {"lists 61401 5 20", "lists 71 1 300", "lists 71 1 0 4"};
  if (!player.Hud().Chat || player.Companion() == 0) return false;
  Market& market = *player.Hud().OpenMarket;
  std::vector<Market::Listing> own;
  if (market.Open)
    for (const Market::Listing& listing : market.Laid().Listings)
      if (listing.Own && listing.Is.State == net::MarketListing::Stage::Open)
        own.push_back(listing);
  const auto* his = player.Any(own);
  player.With = his && player.OneIn(2) ? fmt::format("fetches {}", his->Is.Item.RefId)
                                       : std::string(*player.Any(Deeds));
  player.Say(Hers + player.With);
  return true;
}

bool BuyThere(Player& player, Market& market, const std::vector<Market::Listing>& laid) {
  std::vector<Market::Listing> others;
  for (const Market::Listing& listing : laid)
    if (!listing.Own) others.push_back(listing);
  const auto* listing = player.Any(others);
  if (!listing) return OthersTrade(player);
  market.Buy(*listing);
  player.SayYes();
  return true;
}

// The notice leads there too, wherever he is.
bool AtTheMarket(Player& player) {
  Market& market = *player.Hud().OpenMarket;
  if (!market.Open) {
    if (!player.OneIn(8)) return false;
    player.Hud().OpenWindowByName("OpenMarket");
    return true;
  }
  const int press = player.Dice.Integer(0, 12);
  player.With = fmt::format("press {}", press);
  const Market::Contents shown = market.Laid();
  const auto* listing = player.Any(shown.Listings);
  switch (press) {
    case 0:
      market.ShowTab(player.Dice.Integer(0, 3));
      return true;
    case 1:
      market.Search(static_cast<std::uint32_t>(player.Dice.Integer(0, 6)),
                    player.OneIn(3) ? "arrow" : "");
      return true;
    case 2:
    case 3:
      if (const net::InventoryItem* thing = player.Thing())
        market.SendListing(net::InventoryItem(*thing));
      TypePrice(player);
      return true;
    case 4:
      if (listing) market.Withdraw(listing->Is.ListingId);
      return listing != nullptr;
    case 5:
      if (const net::InventoryItem* thing = player.Thing()) market.Order(thing->RefId);
      TypePrice(player);
      return true;
    case 6:
      market.Collect();
      return true;
    default:
      if (market.Page != Market::Buying) market.ShowTab(Market::Buying);
      return BuyThere(player, market, shown.Listings);
  }
}

// Somebody has to be in it: she is, when she stands beside him.
bool AtTheNetwork(Player& player) {
  hud::StallNetworkWindow& network = *player.Hud().StallNet;
  if (!network.Open) {
    network.OpenStallNetwork();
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
      return network.SortBy("price");
    case 3:
      network.ChooseClass(0);
      network.PressSearch();
      return true;
    default:
      if (offers > 0 && network.SelectRow(player.Dice.Integer(0, offers))) {
        network.Buy(hud::ShownOffer(*network.Chosen()));
        player.SayYes();
        return true;
      }
      if (!player.Hud().Chat || player.Companion() == 0) return false;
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
