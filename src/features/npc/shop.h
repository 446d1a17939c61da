#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "engine/core/event.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/store/store_window.h"

namespace gamedata {
class GameDataContext;
struct ObjectRow;
struct ShopGood;
}  // namespace gamedata
namespace net {
class GameSession;
}

namespace features {

class Bag;
class NpcMenu;
class NpcTalk;
class OwnCharacterSource;
class OwnSide;
class Repairs;

// Buying and selling with whoever one talks to. Prices are shown with his taxes, and paid as they
// were shown. Owned by the app; main thread only.
class Shop {
 public:
  using Item = net::InventoryItem;
  struct Services {
    hud::HudKit& Kit;
    const gamedata::GameDataContext& Data;
    OwnCharacterSource& Own;
    const OwnSide& Side;
    NpcTalk& Talk;
    NpcMenu& Menu;
    Repairs& Mends;
    features::Bag& Bag;
  };
  explicit Shop(const Services& services);

  engine::Callback<bool()> SellsPets;  // whoever one talks to takes them
  engine::Callback<void()> SellPet;
  // Goods for other towns: only a transport takes them, and who knows about those deals in them.
  engine::Callback<void()> TradeOpened;
  engine::Callback<void(int tab, int slot)> AskTradeGood;
  engine::Callback<void(const Item&)> SellTradeGood;

  void OnSession(net::GameSession& session);

  int ShopTaxRate() const;  // percent; whoever holds his fortress pays none
  bool IsOpen() const { return window_.Open && !tradeGoods_; }
  bool ShowsTradeGoods() const { return window_.Open && tradeGoods_; }
  const gamedata::ShopGood* FindGood(int tab, int slot) const;  // null: nothing lies there

  void AskBuyAmount(int tab, int slot);
  // `quick`: by a tap, which takes nothing that never comes back.
  void OfferItemForSale(const Item& item, bool quick = false);
  // `quick`: in passing, with many others; things of the mall are too dear for that.
  void QuickSellItem(const Item& item, bool quick);
  void AskRebuy(int entry);
  // What comes after the questions, for whoever needs none: only what was shown, at that price.
  void BuyFromShop(int tab, int slot, const gamedata::ShopGood& shown, std::int64_t price,
                   std::int64_t count);
  void SellItem(const Item& item, std::int64_t count);

 private:
  void Open(bool tradeGoods);
  void TakeItem(const Item& item, bool quick);
  std::vector<hud::StoreWindow::Tab> Tabs() const;
  std::vector<hud::ItemGrid::Item> Sold() const;
  std::vector<hud::InfoLine> LinesOf(const hud::ItemGrid::Item& good) const;
  hud::ItemGrid::Item Shown(const Item& item, const gamedata::ObjectRow& row,
                            std::string price) const;
  std::string PriceText(const gamedata::ShopGood& good) const;
  std::int64_t TokensHeld() const;
  void AskSellAmount(const Item& item);
  void ConfirmRebuy(const Item& sold);
  int FirstTab(const gamedata::ObjectRow& npc) const;
  const gamedata::ObjectRow* RowOf(std::uint32_t refId) const;

  Services services_;
  hud::HudKit& kit_;
  const gamedata::GameDataContext& data_;
  NpcTalk& talk_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  hud::StoreWindow window_;
  bool tradeGoods_ = false;
};

}  // namespace features
