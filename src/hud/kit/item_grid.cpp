/*
 * Shows the things of a bag as pages of slots and sums up what fingers did there in one Touch for
 * each pass. Draw walks over the places of the current page; Paint shows each open slot and Hear
 * asks the drag state of the kit about it. A Touch points into items_, so its Thing is valid until
 * the next Show.
 */
#include "hud/kit/item_grid.h"

#include <algorithm>

#include "gamedata/store/game_data_context.h"
#include "hud/hud_kit.h"
#include "hud/kit/page_turner.h"
#include "hud/kit/texts.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/windows/tooltip/tooltip_window.h"

namespace hud {

using engine::Rect;

namespace {

constexpr float LeastPrice = 9;  // a price that is cut reads as another one

}  // namespace

// Page stays as it was, even if the bag has shrunk; DrawPages brings it back into range.
void ItemGrid::Show(std::vector<Item> items, int end) {
  items_ = std::move(items);
  end_ = end;
}

const ItemGrid::Item* ItemGrid::Find(int slot) const {
  const auto found =
      std::ranges::find(items_, slot, [](const Item& item) { return int{item.Thing.Slot}; });
  return found == items_.end() ? nullptr : &*found;
}

// With First 13 and 30 slots to a page, slot 45 is at place 32 and so on page 1. Slots before
// First leave the page alone.
void ItemGrid::ShowSlot(int slot) {
  if (slot >= shape_.First) Page = (slot - shape_.First) / shape_.PageSize();
}

void ItemGrid::Paint(engine::Gui& gui, int slot, Rect at, const Item* item) const {
  if (!gui.Repainting()) return;
  if (!item) return hud::DrawSlot(gui, kit_.Skin(), at, {});
  // A copy, because the dimming of a carried thing and the wait of its group belong to this
  // repaint and not to items_.
  SlotItem shown = item->Shown;
  const ItemDragState::Cargo* carried = kit_.Drag.Carried();
  if (carried && carried->From == DragSource::BagItem && carried->Bag == bag_)
    shown.Held = shown.Held || carried->Slot == slot;
  shown.Waiting = kit_.Quick->WaitOfGroup(item->ReuseGroup).Share();
  hud::DrawSlot(gui, kit_.Skin(), at, shown);
}

ItemGrid::Touch ItemGrid::Hear(engine::Gui& gui, int slot, Rect at, const Item* item) {
  using enum Touch::Act;
  const engine::GuiId id{"slot", static_cast<std::uint64_t>(slot)};
  // Reads through item, so it may be called only where item isn't null.
  const auto did = [&](Touch::Act act) { return Touch{act, slot, &item->Thing, nullptr, at}; };
  switch (kit_.Drag.Touch(gui, id, at)) {
    case SlotTouch::Tap:
      if (item) return did(Tap);
      break;
    case SlotTouch::Hold:
      if (item) return did(Ask);
      break;
    case SlotTouch::Rest:
      // Rest comes in every repaint, so the lines are made only when Rests returns true.
      if (item && kit_.Tooltip->Rests(gui, at))
        kit_.Tooltip->Fill(Lines ? Lines(*item) : kit_.ItemLines(item->Thing));
      break;
    case SlotTouch::Pull:
      if (!item || item->Shown.Held || shape_.Fixed) break;
      kit_.Tooltip->Close();
      kit_.Drag.Take({.From = DragSource::BagItem,
                      .Bag = bag_,
                      .Item = item->Thing,
                      .Slot = slot,
                      .Icon = kit_.Skin().Data().Textures().ItemIcon(item->Thing.RefId)});
      break;
    case SlotTouch::None:
      break;
  }
  const ItemDragState::Cargo* cargo = kit_.Drag.Dropped(gui, id);
  // A thing let go over its own slot counts as taken but isn't told to the window. Without asking
  // Dropped here, EndPass would treat it as a drop that no slot took.
  const bool same =
      cargo && cargo->From == DragSource::BagItem && cargo->Bag == bag_ && cargo->Slot == slot;
  if (cargo && !same) return {Drop, slot, item ? &item->Thing : nullptr, cargo, at};
  // Only the slot that was asked for clears the wish. With asked_ at 7, slot 5 writes 7 back and
  // goes on, while slot 7 writes -1 and answers Ask. If slot 7 is empty or not on the page, the
  // wish stays.
  if (item && gui.Repainting() && std::exchange(asked_, asked_ == slot ? -1 : asked_) == slot)
    return did(Ask);
  return {};
}

ItemGrid::Touch ItemGrid::DrawSlot(engine::Gui& gui, int slot, Rect at) {
  const Item* item = Find(slot);
  Paint(gui, slot, at, item);
  return Hear(gui, slot, at, item);
}

// Counts row by row: with 6 columns, place 8 is column 2 of row 1.
Rect ItemGrid::CellOf(int place, engine::Vec2 corner) const {
  const auto column = static_cast<float>(place % shape_.Columns);
  const auto row = static_cast<float>(place / shape_.Columns);
  return {corner.x + column * shape_.Pitch.x, corner.y + row * shape_.Pitch.y, shape_.Pitch.x,
          shape_.Pitch.y};
}

ItemGrid::Touch ItemGrid::Draw(engine::Gui& gui, engine::Vec2 corner) {
  Touch touch;
  for (int i = 0; i < shape_.PageSize(); ++i) {
    const int slot = shape_.First + Page * shape_.PageSize() + i;
    const Rect cell = CellOf(i, corner);
    // The square sits at the top of its cell, in the middle of its width, and what is left below
    // is for the price. At a side and pitch of 44 it is drawn 42.5 wide, so neighbours stay 1.5
    // apart.
    const Rect at =
        Rect{cell.Center().x - shape_.Side / 2, cell.y, shape_.Side, shape_.Side}.Grown(-0.75f);
    // Shut slots aren't asked for touches, so they take no drop.
    if (slot >= end_) {
      DrawShutSlot(gui, at);
      continue;
    }
    const Item* item = Find(slot);
    Paint(gui, slot, at, item);
    if (item && !item->Below.empty()) {
      // So many letters fit at any size of the screen: nobody has to measure them.
      const bool fits = item->Below.size() <= 9;
      DrawText(gui, {cell.x, at.Bottom(), cell.width, cell.Bottom() - at.Bottom()}, item->Below,
               {.Size = text_size::Note,
                .Ink = slot == Lit ? ink::Saffron : ink::Linen,
                .At = engine::Align::UpperCenter,
                .Bold = slot == Lit,
                .Wrap = fits,
                .LeastSize = fits ? 0 : LeastPrice});
    }
    // The whole cell listens, price included, and not just the square that was painted.
    const Touch heard = Hear(gui, slot, cell, item);
    if (heard.Did != Touch::Act::None) touch = heard;
  }
  return touch;
}

void ItemGrid::DrawPages(engine::Gui& gui, Rect at, int atLeast) {
  const int slots = std::max(0, end_ - shape_.First);
  // Rounds up, with at least one page: 31 slots at 30 to a page make (31 + 29) / 30 = 2.
  const int pages = std::max({1, atLeast, (slots + shape_.PageSize() - 1) / shape_.PageSize()});
  // The turner counts from 1, Page from 0. The last line takes the 1 off again, after a clamp,
  // since resting on an arrow can lead past either end.
  int page = std::clamp(Page, 0, pages - 1) + 1;
  DrawPageTurner(gui, "pages", at, page, pages);
  const auto names = gui.Names("pages");
  if (kit_.Drag.RestsOn(gui, "back")) --page;
  if (kit_.Drag.RestsOn(gui, "on")) ++page;
  Page = std::clamp(page, 1, pages) - 1;
}

}  // namespace hud
