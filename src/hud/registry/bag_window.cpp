/*
 * Joins an item grid to a framed window and passes on what the player does with its things: taps
 * become Take, drops DropItem, and a question opens the tooltip with buttons.
 */
#include "hud/registry/bag_window.h"

#include "hud/hud_kit.h"

namespace hud {

BagWindow::BagWindow(std::string_view name, HudKit& kit, net::BagKind bag,
                     const ItemGrid::Shape& shape)
    : FramedWindow(name, kit), grid_(kit, {bag}, shape) {}

void BagWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.AddOperation("TapSlot", [this](int slot) { TapSlot(slot); });
  table.AddOperation("TurnTo", [this](int page) { TurnTo(page); });
}

void BagWindow::OnClosed() {
  FramedWindow::OnClosed();
  // Only cargo out of a bag is let go; what is carried from elsewhere outlives the closing.
  if (kit_.Drag.Carries(DragSource::BagItem)) kit_.Drag.Drop();
  kit_.Tooltip->Close();
}

void BagWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  grid_.Show({}, 0);
}

void BagWindow::TapSlot(int slot) {
  // Asked first, so that the lookup doesn't depend on an earlier drawing. An empty slot does
  // nothing.
  AskRows();
  if (const ItemGrid::Item* item = grid_.Find(slot)) Take(item->Thing);
}

void BagWindow::Answer(const engine::Gui& gui, const ItemGrid::Touch& touch) {
  using enum ItemGrid::Touch::Act;
  if (touch.Did == Tap) TapSlot(touch.Slot);
  if (touch.Did == Drop) DropItem(*touch.Cargo, touch.Slot);
  if (touch.Did != Ask) return;
  // The button is pressed later, so it keeps a copy of the slot, not the touch, and looks up again
  // what lies there.
  std::vector<TooltipWindow::Button> deeds{
      {std::string(skin_.Word("Take")), [this, slot = touch.Slot] { TapSlot(slot); }, true}};
  AddDeeds(*touch.Thing, deeds);
  kit_.Tooltip->Show(gui, touch.At, kit_.ItemLines(*touch.Thing), std::move(deeds));
}

}  // namespace hud
