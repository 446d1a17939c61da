#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/callback.h"
#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"
#include "net/records/bags.h"
#include "net/records/items.h"

namespace hud {

// Where a thing under a finger comes from. Others know these numbers too.
enum class DragSource : std::uint8_t {
  None = 0,
  BagItem = 1,
  Entry = 5,  // a skill or an action
  QuickSlot = 6,
  GrantSlot = 7,
  SetShield = 9,
  PetBar = 10,
};

// What a finger did with a slot.
enum class SlotTouch : std::uint8_t {
  None,
  Tap,
  Hold,  // for half a second, or a press of the right button: asks for the tip and its buttons
  Rest,  // a mouse rests on it, in every repaint
  Pull,  // the finger moves off with it: now `Take` what it carries
};

// A thing on its way from one slot to another. One is carried at a time, whatever the other thumb
// does meanwhile. Slots are controls of the usual kind:
//
//   if (drag.Touch(gui, id, at) == SlotTouch::Pull) drag.Take({.From = ..., .Item = item});
//   if (const auto* dropped = drag.Dropped(gui, id)) Move(dropped->Item, slot);
//
// Part of the `HudKit`; the `GameHud` begins and ends its passes; main thread only.
class ItemDragState : public engine::CallbackOwner {
 public:
  struct Cargo {
    DragSource From = DragSource::None;
    net::BagId Bag;           // of a thing: where it lay, with its slot below
    net::InventoryItem Item;  // the same
    std::uint8_t Kind = 0;    // of a quick slot's entry
    std::uint32_t Id = 0;     // the same, or the set of a shield
    int Slot = -1;            // that it lay in
    bool Split = false;       // asks for the number first
    engine::Handle<engine::Texture> Icon;
  };

  engine::Callback<void(const Cargo&)> DroppedOutside{
      *this, "DroppedOutside"};  // beside all windows and controls
  engine::Callback<void(int slot)> SlotEmptied{
      *this, "SlotEmptied"};  // the same with a quick slot's entry
  engine::Callback<void(int set)> ShieldLetGo{*this, "ShieldLetGo"};  // of a set, over none
  engine::Callback<bool()> SplitModifierHeld{*this, "SplitModifierHeld"};

  SlotTouch Touch(engine::Gui& gui, engine::GuiId id, engine::Rect at);
  void Take(Cargo cargo);
  void Drop() { cargo_.reset(); }  // nowhere
  // As if a finger held it there, for whoever wants to see that; until it is dropped.
  void Hang(Cargo cargo, engine::Vec2 at);

  const Cargo* Carried() const { return cargo_ ? &*cargo_ : nullptr; }
  bool Carries(DragSource from) const { return cargo_ && cargo_->From == from; }
  // Once, when it is let go over this control. Valid until the end of the pass.
  const Cargo* Dropped(engine::Gui& gui, engine::GuiId id);
  // Whether it is over this control now.
  bool IsOver(const engine::Gui& gui, engine::GuiId id) const;
  // True each time that it has rested on this control for 0.6 seconds: pages turn.
  bool RestsOn(const engine::Gui& gui, engine::GuiId id);

  // By the HUD, around all that it draws; the end draws what is carried, in window units.
  void BeginPass(engine::Gui& gui);
  void EndPass(engine::Gui& gui, float unit);

 private:
  struct Press {
    int Finger;
    engine::Vec2 Point;  // in screen pixels
    bool Done;           // a hold or a pull: its release is no tap
  };
  struct Rest {
    std::uint64_t Id = 0;
    double Since = 0;
  };
  Press* PressOf(int finger);
  SlotTouch Resting(engine::Gui& gui, engine::GuiId id);

  std::vector<Press> presses_;
  std::optional<Cargo> cargo_;
  int finger_ = -1, pulling_ = -1;
  engine::Vec2 point_{0};  // of the finger, in screen pixels
  bool letGo_ = false, taken_ = false;
  Rest mouse_, page_;
  bool mouseSeen_ = false;  // in this repaint
};

}  // namespace hud
