#pragma once

#include <vector>

#include "hud/kit/item_grid.h"
#include "hud/registry/framed_window.h"
#include "hud/windows/tooltip/tooltip_window.h"

namespace hud {

// A window around the things of a bag that isn't the own one: a tap takes one out, whoever holds it
// hears what it is, and what is carried over it is laid there.
class BagWindow : public FramedWindow {
 public:
  BagWindow(std::string_view name, HudKit& kit, net::BagKind bag, const ItemGrid::Shape& shape);

  engine::Callback<void(const net::InventoryItem&)> Take{*this, "Take"};
  engine::Callback<void(const ItemDragState::Cargo&, int slot)> DropItem{*this, "DropItem"};

  void TapSlot(int slot);                       // as a finger does
  void TurnTo(int page) { grid_.Page = page; }  // of the bag, from 0

  void Members(MemberTable& table) override;
  void OnClosed() override;
  void ForgetCharacter() override;

 protected:
  // What else one can do with a thing, beside taking it.
  virtual void AddDeeds(const net::InventoryItem&, std::vector<TooltipWindow::Button>&) {}
  void Answer(const engine::Gui& gui, const ItemGrid::Touch& touch);

  ItemGrid grid_;
};

}  // namespace hud
