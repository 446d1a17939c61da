/*
 * Shows the goods of a merchant tab by tab, with an optional last tab for what can be bought back,
 * and passes on what the player wants to buy, sell or mend. ShowShop opens it, AskRows fetches the
 * tabs, and FillGrid puts the goods of the current Page into the one grid that all tabs share.
 * Page can change between two fillings, so filled_ remembers which tab the grid holds, and code
 * that reads the grid compares the two first.
 */
#include "hud/windows/store/store_window.h"

#include <algorithm>

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_table.h"
#include "hud/hud_kit.h"
#include "hud/kit/bag_items.h"
#include "hud/kit/buttons.h"
#include "hud/kit/check_box.h"
#include "hud/kit/page_turner.h"
#include "hud/kit/short_text.h"
#include "hud/kit/window_frame.h"
#include "hud/windows/tooltip/tooltip_window.h"

namespace hud {

using engine::Rect;

namespace {

constexpr ItemGrid::Shape Goods{.Columns = 6, .Rows = 5, .Pitch = {416.0f / 6, 68}, .Fixed = true};

// Whole pages: what is empty there can still be filled.
int EndOf(const std::vector<ItemGrid::Item>& goods) {
  // Rounds up to whole pages. With 30 places to a page, a last slot of 29 gives 30 and a last slot
  // of 30 gives 60; no goods at all still give one page.
  int last = 0;
  for (const ItemGrid::Item& good : goods) last = std::max<int>(last, good.Thing.Slot);
  return (last / Goods.PageSize() + 1) * Goods.PageSize();
}

}  // namespace

StoreWindow::StoreWindow(HudKit& kit)
    : FramedWindow("Store", kit), grid_(kit, {net::BagKind::BuyBack}, Goods) {
  grid_.Lines = [this](const ItemGrid::Item& good) { return LinesOf(good); };
}

void StoreWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.Add("GoodsPage", grid_.Page);
  table.Add("Repairing", Repairing);
  table.AddOperation("PressGood", [this](int slot) { PressGood(slot); });
  table.AddOperation("SellPet", [this] { SellPet(); });
}

void StoreWindow::ShowShop(std::string merchant, int tab) {
  Merchant = std::move(merchant);
  Page = tab;
  grid_.Page = 0;
  Repairing = false;
  Changed();
  Open = true;
}

void StoreWindow::AskRows() {
  // A sample stands in for the real tabs until the window closes.
  tabs_ = sample_.empty() ? Tabs() : sample_;
  // The labels are views into the names in tabs_, so they are built anew after it was replaced.
  labels_.clear();
  for (const Tab& tab : tabs_) labels_.emplace_back(tab.Name);
  // Has to come last: its place then equals the number of tabs, which is what ShowsSold tests.
  // With three tabs it is Page 3.
  if (BuysBack) labels_.push_back(skin_.TextOr("UIIT_STT_RE_BUY_OBJECT", "Buy back"));
  FillGrid();
}

void StoreWindow::FillGrid() {
  // The inner max keeps the upper bound at 0 when there are no labels. Page 0 then equals the
  // number of tabs, so Sold() is asked and the empty tabs_ is not indexed.
  Page = std::clamp(Page, 0, std::max(0, static_cast<int>(labels_.size()) - 1));
  // Only another tab goes back to the first page; fresh rows for the same tab leave the player
  // where he was.
  if (std::exchange(filled_, Page) != Page) grid_.Page = 0;
  const std::vector<ItemGrid::Item> goods =
      ShowsSold() ? Sold() : tabs_[static_cast<std::size_t>(Page)].Goods;
  grid_.Show(goods, EndOf(goods));
}

void StoreWindow::OnClosed() {
  FramedWindow::OnClosed();
  Repairing = false;
  sample_.clear();
  kit_.Tooltip->Close();
}

void StoreWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  Merchant.clear();
  tabs_.clear();
  grid_.Show({}, 0);
}

void StoreWindow::PressGood(int slot) {
  if (!Open) return;
  // A script may have set Page since the last drawing; the slot must be looked up in the tab that
  // is meant now.
  if (filled_ != Page) FillGrid();
  if (!grid_.Find(slot)) return;
  ShowsSold() ? AskRebuy(slot) : AskBuy(Page, slot);
}

void StoreWindow::ShowTip(const engine::Gui& gui, Rect at, const ItemGrid::Item& good) {
  const std::string_view buy = ShowsSold() ? skin_.TextOr("UIIT_STT_RE_BUY_OBJECT", "Buy back")
                                           : skin_.TextOr("UIIT_STT_BUY", "Buy");
  std::vector<TooltipWindow::Button> buttons{{std::string(buy),
                                              [this, slot = good.Thing.Slot, tab = Page] {
                                                // The tooltip may still stand when the tab has
                                                // changed, and the same slot would then be another
                                                // thing, so the press counts only on its own tab.
                                                if (Page == tab) PressGood(slot);
                                              },
                                              true}};
  if (Link)
    buttons.push_back(
        {std::string(skin_.Word("Link to chat")), [this, item = good.Thing] { Link(item); }});
  grid_.Lit = good.Thing.Slot;
  kit_.Tooltip->Show(gui, at, LinesOf(good), std::move(buttons));
}

void StoreWindow::Answer(const engine::Gui& gui, const ItemGrid::Touch& touch) {
  using enum ItemGrid::Touch::Act;
  if (touch.Did == Tap) PressGood(touch.Slot);
  if (touch.Did == Ask) ShowTip(gui, touch.At, *grid_.Find(touch.Slot));
  if (touch.Did != Drop) return;
  // A default BagId leads to TakeItem and the bag of a pet to TakeGoods; cargo from other bags is
  // ignored.
  if (touch.Cargo->Bag == net::BagId{}) TakeItem(touch.Cargo->Item);
  if (touch.Cargo->Bag.Kind == net::BagKind::Pet) TakeGoods(touch.Cargo->Item);
}

void StoreWindow::DrawFooter(engine::Gui& gui, Rect at) {
  constexpr float Button = 128, Check = 124;
  gui.Fill({at.x, at.y, at.width, 1}, ink::Line);
  if (MayRepair)
    Repairing = DrawCheckBox(gui, "repair", {at.x + 4, at.y + 4, Check, at.height - 8}, Repairing,
                             skin_.Word("Repair"));
  grid_.DrawPages(gui, {at.x + Check, at.y + 6, at.width - Check - Button - 4, PageTurnerHeight});
  // Both buttons share this place. Repairing decides between them, so at most one is drawn.
  const Rect button{at.Right() - Button, at.Center().y - 18, Button, 36};
  if (Repairing &&
      DrawButton(gui, skin_, "repair all", button,
                 skin_.TextOr("UIIT_CTL_REPAIR_ALL", "Repair all"), {.Main = Dye::Moss}))
    RepairAll();
  if (!Repairing && TakesPets() &&
      DrawButton(gui, skin_, "sell pet", button, skin_.Word("Sell pet"), {.Main = Dye::Moss}))
    SellPet();
}

void StoreWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  const WindowBody body = DivideWindow(size, {.Tabs = true, .Footer = true});
  if (row_.Draw(gui, "tabs", body.Tabs, labels_, Page)) kit_.Tooltip->Close();
  // Comes between the tabs and the grid, so that a tapped tab shows its own goods in the same
  // frame and a touch finds the right ones.
  if (filled_ != Page) FillGrid();
  if (!kit_.Tooltip->Open) grid_.Lit = -1;
  Answer(gui, grid_.Draw(gui, {body.Contents.x, body.Contents.y}));
  DrawFooter(gui, body.Footer);
}

// What the game has to sell, cheap things first.
void StoreWindow::MakeSample() {
  constexpr std::size_t Most = 36;
  Tab tab{.Name = std::string(skin_.Word("Store"))};
  for (const gamedata::ObjectRow& row : skin_.Data().Data().Objects->All()) {
    if (!row.AsItem() || row.AsItem()->Price <= 0 || tab.Goods.size() == Most) continue;
    ItemGrid::Item good;
    // The limit of 36 keeps the slot within eight bits, and it fills more than one page of 30, so
    // turning can be tried.
    good.Thing.Slot = static_cast<std::uint8_t>(tab.Goods.size());
    good.Thing.RefId = row.Id;
    good.Thing.Class = static_cast<net::ItemClass>(row.TypeId2);
    good.Shown = SlotItemOf(skin_.Data(), good.Thing);
    good.Shown.Broken = false;
    good.Below = std::string_view(GroupedNumber(row.AsItem()->Price));
    tab.Goods.push_back(std::move(good));
  }
  sample_ = {std::move(tab)};
}

void StoreWindow::Sample(std::string_view text) {
  MakeSample();
  MayRepair = BuysBack = true;
  // The sample has a single tab at 0, which puts buying back at 1.
  ShowShop(std::string(skin_.Word("Store")), text == "sold" ? 1 : 0);
  // Set only now, because ShowShop switches repairing off.
  Repairing = text == "repair";
}

}  // namespace hud
