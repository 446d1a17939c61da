/*
 * Stages the stall network and the open market from launch switches. The network scenes set two
 * hooks inside the realm, where to search and what is found, and return a TakeBack that resets
 * them. The market scenes work through console orders instead: one lists things from the own bag
 * in another person's name, and the later ones open the window and may raise a question in it.
 * They lean on each other through the window's page and the listings already made.
 */
#include "devtools/staging/trade_staging.h"

#include <fmt/format.h>

#include "devtools/staging/stage.h"
#include "features/trade/stall_network.h"
#include "gamedata/tables/goods_tree.h"
#include "hud/game_hud.h"
#include "hud/windows/market/open_market_window.h"
#include "net/records/bag_rules.h"
#include "realm/realm.h"
#include "realm/trade/stall_network.h"
#include "rules/stalls.h"
#include "rules/things.h"

namespace devtools {
namespace {

using Reach = realm::StallNetwork::Reach;

// The first things of the game that fit, at prices that differ.
std::vector<net::StallNetworkOffer> MadeUpWares(const realm::Realm& realm,
                                                const net::SearchNetwork& wish) {
  constexpr std::size_t Most = 37;
  constexpr std::uint32_t FirstSeller = 5'000, FirstSerial = 900'000;
  constexpr std::string_view Sellers[] = {"Isolde", "Corvin", "Tamsin", "Edda", "Piers"};
  constexpr std::uint32_t SellerCount = std::size(Sellers);
  std::vector<net::StallNetworkOffer> wares;
  // Rows are taken in table order, so the same wish finds the same wares each time. Once the list
  // is full the remaining rows are passed over.
  for (const gamedata::ObjectRow& row : realm.Tables.Items().All()) {
    const std::uint32_t group = rules::MarketGroupOf(&row, realm.Tables);
    // A degree of 0 in the wish stands for no wish at all. Group 0 is never offered, whatever type
    // is asked for.
    if (wares.size() == Most || !row.AsItem() || group == 0 ||
        !realm.Tables.Data().Goods->Holds(wish.Type, group) ||
        (wish.Degree != 0 && row.AsItem()->Degree != wish.Degree))
      continue;
    // The running number makes the offers differ: ware 0 is row 1 from Isolde at 1,000, ware 1 is
    // row 2 from Corvin at 74,457. Seller id and name use the same remainder, so they stay paired.
    // Only things that stack get a count of 1 to 3.
    const auto number = static_cast<std::uint32_t>(wares.size());
    wares.push_back(
        {.Row = number + 1,
         .Item = rules::NewItem(row, 0),
         .SellerId = FirstSeller + number % SellerCount,
         .SellerName = std::string(Sellers[number % SellerCount]),
         .Slot = static_cast<std::uint8_t>(number % net::StallPlaces),
         .Count = static_cast<std::uint16_t>(row.AsItem()->MaxStack > 1 ? number % 3 + 1 : 1),
         .Degree = static_cast<std::uint8_t>(row.AsItem()->Degree),
         .Price = std::uint64_t{number} * 73'457 % 9'000'000 + 1'000,
         .Serial = number + FirstSerial});
  }
  return wares;
}

TakeBack OpenNetwork(const Stage& stage, Reach where, bool hasWares) {
  TakeBack there = Put(stage.Get<features::StallNetwork>().Staged, true);
  stage.Ask([where, hasWares](realm::Realm& realm, realm::Client&) {
    auto& network = realm.Use<realm::StallNetwork>();
    network.Where = where;
    if (hasWares)
      network.Wares = [&realm](const net::SearchNetwork& wish) { return MadeUpWares(realm, wish); };
  });
  // Taking back sets fixed values, Towns and no wares, and not what was there before.
  return AllOf({std::move(there), [&stage] {
                  stage.Ask([](realm::Realm& realm, realm::Client&) {
                    auto& network = realm.Use<realm::StallNetwork>();
                    network.Where = Reach::Towns;
                    network.Wares = nullptr;
                  });
                }});
}

void FillMarket(const Stage& stage) {
  constexpr int Most = 6;
  stage.Order("!person Isolde 33 yes");
  int brought = 0;
  // The loop walks a copy, as the orders given inside it may change the bag.
  for (const net::InventoryItem& item : std::vector(stage.Own().Inventory)) {
    if (brought == Most) break;
    if (item.Slot < net::FirstBagSlot) continue;
    ++brought;
    // The price grows with the square of the place: 150, 600, 1350 and so on to 5400 for the
    // sixth. A count of 0 is listed as 1.
    stage.Order(fmt::format("!as Isolde lists {} {} {}", item.RefId, std::max<int>(1, item.Count),
                            150 * brought * brought));
  }
}

void OpenMarket(const Stage& stage, int tab, const std::string& box) {
  hud::OpenMarketWindow& market = *stage.Hud().OpenMarket;
  stage.Order("!market");
  market.Trades = [] { return true; };
  market.Page = tab;
  market.Open = true;
  // Read after the page is set and the window is open, so the first listing belongs to the tab on
  // show. With no listings, "buy" asks nothing.
  const auto contents = market.Laid();
  if (box == "buy" && !contents.Listings.empty()) market.Buy(contents.Listings.front());
  if (box != "sell") return;
  for (const net::InventoryItem& item : stage.Own().Inventory)
    if (item.Slot >= net::FirstBagSlot) return market.SendListing(net::InventoryItem(item));
}

}  // namespace

void AddTradeStaging(Stage& stage) {
  using enum app::SwitchMoment;
  stage.Scene("-fakestallnet", SpawnsPlaced, [&stage](const Words& words) {
    return OpenNetwork(stage, words.Value() == "town" ? Reach::Nowhere : Reach::Everywhere, true);
  });
  stage.Scene("-fakestallnetregister", SpawnsPlaced,
              [&stage] { return OpenNetwork(stage, Reach::Everywhere, false); });
  constexpr double Settles = 3;
  stage.Scene(
      "-fakestallnetopen", SpawnsPlaced,
      [&stage] { stage.Get<features::StallNetwork>().OpenStallNetwork(); }, Settles);
  stage.Scene("-fakeopenmarket", SpawnsPlaced, [&stage] { FillMarket(stage); });
  stage.Scene(
      "-fakeopenmarketpage", SpawnsPlaced,
      [&stage](const Words& words) { OpenMarket(stage, words.ValueOr(0), ""); }, Settles);
  stage.Scene(
      "-fakeopenmarketbox", SpawnsPlaced,
      [&stage](const Words& words) {
        // Keeps the page that is set already. This scene waits a second longer than the page
        // scene, so both switches can be used together.
        OpenMarket(stage, stage.Hud().OpenMarket->Page, words.Value());
      },
      Settles + 1);
}

}  // namespace devtools
