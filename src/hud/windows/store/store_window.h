#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "hud/kit/item_grid.h"
#include "hud/kit/tab_row.h"
#include "hud/registry/framed_window.h"

namespace hud {

// What a merchant offers, tab by tab, and in the last one what can be bought back from him. Things
// of the bag are sold to him, or mended.
class StoreWindow final : public FramedWindow {
 public:
  using Item = net::InventoryItem;
  struct Tab {
    std::string Name;
    std::vector<ItemGrid::Item> Goods;  // each with its price, in the slot that it has there
  };

  explicit StoreWindow(HudKit& kit);

  // Its rows.
  engine::Callback<std::vector<Tab>()> Tabs{*this, "Tabs"};
  engine::Callback<std::vector<ItemGrid::Item>()> Sold{*this, "Sold"};
  engine::Callback<std::vector<InfoLine>(const ItemGrid::Item&)> LinesOf{*this, "LinesOf"};

  // What the player wants.
  engine::Callback<void(int tab, int slot)> AskBuy{*this, "AskBuy"};
  engine::Callback<void(int entry)> AskRebuy{*this, "AskRebuy"};
  engine::Callback<void(const Item&)> TakeItem{*this, "TakeItem"};    // dropped here
  engine::Callback<void(const Item&)> TakeGoods{*this, "TakeGoods"};  // the same, out of a cart
  engine::Callback<void()> RepairAll{*this, "RepairAll"};
  engine::Callback<void(const Item&)> Link{*this, "Link"};
  engine::Callback<bool()> TakesPets{*this, "TakesPets"};
  engine::Callback<void()> SellPet{*this, "SellPet"};  // the one that is out

  // Of the merchant.
  std::string Merchant;
  bool MayRepair = false;
  bool BuysBack = true;    // what was sold to him can be had again
  bool Repairing = false;  // what is tapped in the bag is mended, not sold

  void ShowShop(std::string merchant, int tab);  // opens
  bool ShowsSold() const { return Page == static_cast<int>(tabs_.size()); }

  void PressGood(int slot);  // as a finger does
  void Sample(std::string_view text) override;
  void Members(MemberTable& table) override;
  void OnClosed() override;
  void ForgetCharacter() override;

 protected:
  void AskRows() override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;
  std::string_view Title() const override { return Merchant; }

 private:
  void FillGrid();
  void MakeSample();
  void ShowTip(const engine::Gui& gui, engine::Rect at, const ItemGrid::Item& good);
  void Answer(const engine::Gui& gui, const ItemGrid::Touch& touch);
  void DrawFooter(engine::Gui& gui, engine::Rect at);

  TabRow row_;
  ItemGrid grid_;
  std::vector<Tab> tabs_;
  std::vector<std::string_view> labels_;
  int filled_ = -1;  // the tab that the grid shows
  std::vector<Tab> sample_;
};

}  // namespace hud
