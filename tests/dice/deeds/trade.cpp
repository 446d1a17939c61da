#include <fmt/format.h>

#include "dice/deeds.h"
#include "features/trade/stall_network.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/market/open_market_window.h"
#include "hud/windows/stall_network/stall_network_window.h"

namespace dice {
namespace {

using Market = hud::OpenMarketWindow;

// The notice leads there too, wherever he is.
bool AtTheMarket(Player& player) {
  Market& market = *player.Hud().OpenMarket;
  if (!market.Open) {
    if (!player.OneIn(8)) return false;
    player.Hud().OpenWindowByName("OpenMarket");
    return true;
  }
  const int press = player.Dice.Integer(0, 8);
  player.With = fmt::format("press {}", press);
  const Market::Contents shown = market.Laid();
  const auto* listing = player.Any(shown.Listings);
  switch (press) {
    case 0:
      market.ShowTab(player.Dice.Integer(0, 3));
      return true;
    case 1:
      market.Search(static_cast<std::uint32_t>(player.Dice.Integer(0, 6)), "");
      return true;
    case 2:
    case 3:
      if (const net::InventoryItem* thing = player.Thing())
        market.SendListing(net::InventoryItem(*thing));
      if (hud::StoreAmountBox& box = *player.Hud().StoreBox; box.Open && !player.OneIn(4)) {
        box.FillAmounts(player.Dice.Integer(1, 2'000), 1);
        box.ConfirmAmount();
      }
      return true;
    case 4:
      if (listing && !listing->Own) market.Buy(*listing);
      player.SayYes();
      return listing != nullptr;
    case 5:
      if (listing) market.Withdraw(listing->Is.ListingId);
      return listing != nullptr;
    case 6:
      if (listing) market.Order(listing->Is.Item.RefId);
      return listing != nullptr;
    default:
      market.Collect();
      return true;
  }
}

bool AtTheNetwork(Player& player) {
  hud::StallNetworkWindow& network = *player.Hud().StallNet;
  if (!network.Open) {
    network.OpenStallNetwork();
    if (!network.Open && player.Hud().Chat && player.OneIn(4)) player.GoToTown();
    return true;
  }
  switch (player.Dice.Integer(0, 5)) {
    case 0:
      network.ChooseClass(player.OneIn(2) ? 0 : player.Dice.Integer(0, 4));
      network.PressSearch();
      return true;
    case 1:
      return network.TurnTo(player.Dice.Integer(0, 3));
    case 2:
      return network.SortBy("price");
    default:
      if (!network.SelectRow(player.Dice.Integer(0, 4))) return false;
      network.Buy(hud::ShownOffer(*network.Chosen()));
      player.SayYes();
      return true;
  }
}

bool OthersTrade(Player& player) {
  constexpr const char* Deeds[] = {"!as Isolde lists 61401 5 20", "!as Isolde lists 71 1 0 4",
                                   "!as Isolde fetches 61401", "!as Isolde gold 100000"};
  if (!player.Hud().Chat || player.Companion() == 0) return false;
  const auto* own = player.Thing();
  player.Say(own && player.OneIn(2) ? fmt::format("!as Isolde fetches {}", own->RefId)
                                    : std::string(*player.Any(Deeds)));
  return true;
}

constexpr Deed Rows[] = {{"at the market", 30, AtTheMarket},
                         {"at the stall network", 16, AtTheNetwork},
                         {"others trade", 8, OthersTrade}};

}  // namespace

std::span<const Deed> TradeDeeds() {
  return Rows;
}

}  // namespace dice
