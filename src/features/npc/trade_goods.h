#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/trade/deal_window.h"
#include "hud/windows/trade/trade_info_panel.h"
#include "net/records/items.h"
#include "net/records/pets.h"

namespace gamedata {
struct ObjectRow;
}
namespace net {
class GameSession;
struct ItemMoveRecord;
}  // namespace net
namespace rules {
class Tables;
}

namespace features {

class NpcMenu;
class NpcTalk;
class OwnCharacterSource;
class PetList;
class PetPage;
class Shop;

// Goods for other towns: bought into the own cart, and sold out of it for what traders pay now.
// Owned by the app; main thread only.
class TradeGoods {
 public:
  static constexpr bool RunsInBackground = false;

  using Item = net::InventoryItem;
  struct Services {
    hud::HudKit& Kit;
    OwnCharacterSource& Own;
    const rules::Tables& Tables;
    const PetList& Pets;
    PetPage& Page;
    NpcTalk& Talk;
    NpcMenu& Menu;
    Shop& Store;
  };
  explicit TradeGoods(const Services& services);

  void OnSession(net::GameSession& session);
  void Tick(double now);

  void AskTradeGoodsBuyAmount(int tab, int slot);
  void AskTransportSellAmount(const Item& item);
  void SellAllTradeGoods();
  std::int64_t TradeSellPrice(const gamedata::ObjectRow& row) const;  // of one of it, now

 private:
  void FillWindows();
  void ShowCart();
  bool MaySell() const;
  const net::PetRecord* Transport() const;  // null: none is out
  void Buy(int tab, int slot, std::uint32_t refId, std::int64_t price, std::int64_t count);
  struct Offer {
    Item Thing;
    std::int64_t Price;  // of one, as it was shown
  };
  void Sell(const Offer& offer, std::int64_t count);
  void SayPriceChanged() const;
  void SellNextTradeGood();
  void Hear(const net::ItemMoveRecord& moved);
  const std::vector<Item>* Carried() const;  // null: no cart
  const gamedata::ObjectRow* RowOf(std::uint32_t refId) const;
  std::string Describe(const net::PetRecord& transport) const;
  int PercentOf(std::uint32_t refId) const;
  int PartySize() const;
  void RefuseWithoutTransport() const;

  Services services_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  engine::Subscription ended_;
  std::map<std::uint32_t, std::uint16_t> percents_;  // by good, as the server tells them
  std::deque<Offer> queue_;                          // to be sold, one after another
  double now_ = 0, soldAt_ = 0;                      // the last of them
  hud::DealWindow deal_;
  hud::TradeInfoPanel info_;
};

}  // namespace features
