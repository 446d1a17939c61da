/*
 * Turns presses, drags and releases over slots into taps, holds, pulls and rests, and carries one
 * thing between slots. In a pass, BeginPass moves the cargo with its finger and notes the release,
 * then the slots ask Touch and Dropped, and EndPass reports a drop that no slot took and paints
 * the icon. The order matters, because pulls and releases are remembered for a single pass.
 */
#include "hud/kit/item_drag.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "hud/kit/item_slot.h"

namespace hud {

using engine::GuiEventKind;
using engine::Vec2;

namespace {

constexpr float PullAfter = 12;                                // units of movement
constexpr double Hold = 0.5, MouseRest = 0.3, PageRest = 0.6;  // seconds
constexpr float AboveFinger = 40;

}  // namespace

// The pointer leads into presses_, so adding or erasing a press makes it invalid.
ItemDragState::Press* ItemDragState::PressOf(int finger) {
  const auto found = std::ranges::find(presses_, finger, &Press::Finger);
  return found == presses_.end() ? nullptr : &*found;
}

SlotTouch ItemDragState::Touch(engine::Gui& gui, engine::GuiId id, engine::Rect at) {
  const engine::GuiEvent event = gui.Event();
  const bool hears = gui.Hears(id, at);
  if (gui.Repainting()) return Resting(gui, id);
  if (!hears) return SlotTouch::None;
  Press* press = PressOf(event.Finger);
  switch (event.Kind) {
    case GuiEventKind::Press:
      if (press) std::erase_if(presses_, [&](const Press& old) { return &old == press; });
      // With a button other than 0 the press is done from the start: it answers Hold at once, and
      // neither a pull nor a tap follows.
      presses_.push_back({event.Finger, event.Point, event.Button != 0});
      // Whoever presses knows what lies there: no tip until the mouse comes anew.
      mouse_ = {id.Value(), std::numeric_limits<double>::infinity()};
      return event.Button != 0 ? SlotTouch::Hold : SlotTouch::None;
    case GuiEventKind::Drag:
      if (!press || press->Done || cargo_) return SlotTouch::None;
      // Points are in screen pixels, so the limit is scaled too: at a factor of 2 it is 24 pixels.
      if (glm::distance(press->Point, event.Point) < PullAfter * gui.Matrix().Factor())
        return SlotTouch::None;
      press->Done = true;
      pulling_ = event.Finger;
      point_ = event.Point;
      return SlotTouch::Pull;
    // The press is still listed here, since EndPass erases it after the slots have heard the
    // release.
    case GuiEventKind::Release: {
      const bool taps = press && !press->Done && !event.Cancelled && at.Contains(gui.Pointer());
      return taps ? SlotTouch::Tap : SlotTouch::None;
    }
    default:
      return SlotTouch::None;
  }
}

SlotTouch ItemDragState::Resting(engine::Gui& gui, engine::GuiId id) {
  const engine::Gui::Hold hold = gui.HoldOf(id);
  // A finger that lies still sends no event, so the time is checked in repaints. Done makes it
  // answer Hold once for a press.
  if (hold.Pressed) {
    Press* press = PressOf(hold.Finger);
    if (!press || press->Done || hold.Since < Hold) return SlotTouch::None;
    press->Done = true;
    return SlotTouch::Hold;
  }
  if (cargo_ || !presses_.empty() || !gui.IsHovered(id)) return SlotTouch::None;
  // The clock starts when the mouse comes to another slot. After a press here Since is infinity,
  // and the difference can't reach MouseRest until mouse_ is set anew.
  if (mouse_.Id != id.Value()) mouse_ = {id.Value(), gui.RealTime()};
  mouseSeen_ = true;
  return gui.RealTime() - mouse_.Since >= MouseRest ? SlotTouch::Rest : SlotTouch::None;
}

void ItemDragState::Take(Cargo cargo) {
  // Works only in the pass in which Touch answered Pull, as BeginPass sets pulling_ back to -1.
  if (cargo_ || pulling_ < 0) return;
  cargo.Split = cargo.Split || SplitModifierHeld();
  cargo_ = std::move(cargo);
  finger_ = pulling_;
  letGo_ = taken_ = false;
}

void ItemDragState::Hang(Cargo cargo, Vec2 at) {
  cargo_ = std::move(cargo);
  finger_ = -1;
  point_ = at;
  letGo_ = taken_ = false;
}

// Answers in the pass of the release alone, and to one control, as taken_ turns away the next. The
// pointer leads into cargo_, which EndPass empties.
const ItemDragState::Cargo* ItemDragState::Dropped(engine::Gui& gui, engine::GuiId id) {
  if (!cargo_ || !letGo_ || taken_ || !gui.IsTopAt(id, point_)) return nullptr;
  taken_ = true;
  return &*cargo_;
}

bool ItemDragState::IsOver(const engine::Gui& gui, engine::GuiId id) const {
  return cargo_ && gui.IsTopAt(id, point_);
}

bool ItemDragState::RestsOn(const engine::Gui& gui, engine::GuiId id) {
  if (!gui.Repainting()) return false;
  if (!IsOver(gui, id)) {
    // Several controls ask in one repaint, so one that isn't under the cargo may clear the clock
    // only if it is its own.
    if (page_.Id == id.Value()) page_ = {};
    return false;
  }
  if (page_.Id != id.Value()) page_ = {id.Value(), gui.RealTime()};
  if (gui.RealTime() - page_.Since < PageRest) return false;
  page_.Since = gui.RealTime();
  return true;
}

void ItemDragState::BeginPass(engine::Gui& gui) {
  const engine::GuiEvent& event = gui.Event();
  pulling_ = -1;
  mouseSeen_ = false;
  if (!cargo_ || event.Finger != finger_ || event.Button != 0) return;
  if (event.Kind == GuiEventKind::Drag) point_ = event.Point;
  if (event.Kind != GuiEventKind::Release) return;
  point_ = event.Point;
  // The phone took the finger away: that is no wish of the player.
  if (event.Cancelled)
    Drop();
  else
    letGo_ = true;
}

void ItemDragState::EndPass(engine::Gui& gui, float unit) {
  const engine::GuiEvent event = gui.Event();
  if (event.Kind == GuiEventKind::Release)
    std::erase_if(presses_, [&](const Press& press) { return press.Finger == event.Finger; });
  // The window that it came from may have closed in this pass, and dropped it.
  if (std::exchange(letGo_, false) && cargo_) {
    // Moved out and dropped before the callbacks run, so one that hangs up new cargo doesn't lose
    // it here.
    const Cargo dropped = std::move(*cargo_);
    Drop();
    // A shield is reported wherever no control took it, over a window too; other things only where
    // nothing covers the point.
    if (!taken_ && dropped.From == DragSource::SetShield) {
      ShieldLetGo(dropped.Slot);
    } else if (!taken_ && !gui.IsCovered(point_)) {
      if (dropped.From == DragSource::QuickSlot)
        SlotEmptied(dropped.Slot);
      else
        DroppedOutside(dropped);
    }
  }
  if (!gui.Repainting()) return;
  // No slot had the mouse in this repaint, so its next visit starts a new clock.
  if (!mouseSeen_ && presses_.empty()) mouse_ = {};
  if (!cargo_) return;
  const auto front = gui.Depth(-8);
  const auto units = gui.Scale(unit);
  // From pixels to window units, then up, clear of the finger: at a unit of 2, the point (200,
  // 300) gives (100, 110).
  const Vec2 middle = point_ / unit - Vec2(0, AboveFinger);
  const float side = SlotSide * 1.1f;
  gui.Draw(cargo_->Icon, {middle.x - side / 2, middle.y - side / 2, side, side},
           {.Color = {1, 1, 1, 0.92f}});
}

}  // namespace hud
