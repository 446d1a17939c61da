/*
 * Lays entries out in a scrolling grid and answers which one was tapped. Draw derives the columns
 * from the width, opens the scroll area and paints each entry through DrawEntry before it hears
 * the finger on the whole cell. With a drag state, that one tells a tap from a pull and is handed
 * what was pulled; without it a plain button hit counts as the tap. Only the scroll position is
 * kept between calls.
 */
#include "hud/kit/entry_grid.h"

#include <algorithm>
#include <cmath>

#include "gamedata/store/game_data_context.h"
#include "hud/kit/texts.h"
#include "hud/kit/touch_button.h"

namespace hud {

using engine::Rect;

namespace {

// Asked for anew each time: it may not have been read yet.
engine::Handle<engine::Texture> IconOf(const SkinPainter& skin, const GridEntry& entry) {
  return skin.Data().Textures().InterfaceTexture(entry.Picture);
}

}  // namespace

void EntryGrid::DrawEntry(engine::Gui& gui, const SkinPainter& skin, Rect cell, Rect slot,
                          const GridEntry& entry) {
  const bool plain = entry.Enabled && !entry.Grey;
  const auto usable = gui.Enabled(plain);
  // A RefId of 0 means that the entry holds no thing, and its Picture is drawn instead.
  const bool thing = entry.Item.RefId != 0;
  if (thing)
    DrawSlot(gui, skin, slot, entry.Item);
  else if (const auto icon = IconOf(skin, entry))
    gui.Draw(icon, slot, {.Color = {1, 1, 1, plain ? 1 : 0.55f}});
  if (entry.Lit)
    gui.Box(slot.Grown(3), {.Line = ink::Saffron, .LineWidth = 2, .Radius = slot.width / 2 + 3});
  DrawWait(gui, slot, entry.WaitLeft, entry.WaitTotal, !thing);
  // A single word can't go on in a second line.
  const bool word = entry.Name.find(' ') == std::string::npos;
  // The name gets what is left of the cell below the slot. A lone word may shrink to 0.7 of the
  // size, while a name with a space can wrap.
  DrawText(gui, {cell.x + 2, slot.Bottom() + 2, cell.width - 4, cell.Bottom() - slot.Bottom() - 2},
           entry.Name,
           {.Size = text_size::Count,
            .Ink = !plain      ? ink::Disabled
                   : entry.Lit ? ink::Saffron
                               : ink::Second,
            .At = engine::Align::UpperCenter,
            .Wrap = true,
            .LeastSize = word ? text_size::Count * 0.7f : 0});
}

int EntryGrid::Draw(engine::Gui& gui, const SkinPainter& skin, Rect at,
                    std::span<const GridEntry> entries, ItemDragState* drag) {
  // A width of 300 holds 3 columns of 88, which then share the rest and become 100 wide. Below 88
  // there is still one, so the divisions hold.
  const int columns = std::max(1, static_cast<int>(at.width / Wide));
  const float wide = at.width / static_cast<float>(columns);
  // 7 entries in 3 columns make 3 rows, the last one partly filled.
  const auto rows = std::ceil(static_cast<float>(entries.size()) / static_cast<float>(columns));
  const auto inside =
      gui.Scroll("entries", at, scrolled_, {at.width, std::max(at.height, rows * High)});
  int tapped = -1;
  for (std::size_t i = 0; i < entries.size(); ++i) {
    const GridEntry& entry = entries[i];
    const auto column = static_cast<float>(static_cast<int>(i) % columns);
    const auto row = static_cast<float>(static_cast<int>(i) / columns);
    // Counted from the top left of the scrolled content, not from `at`.
    const Rect cell{column * wide, row * High, wide, High};
    const Rect slot{cell.x + (wide - SlotSide) / 2, cell.y + 4, SlotSide, SlotSide};
    DrawEntry(gui, skin, cell, slot, entry);
    const engine::GuiId id{"entry", i};
    if (!drag) {
      if (gui.HitButton(id, cell) && entry.Enabled) tapped = static_cast<int>(i);
      continue;
    }
    const SlotTouch touch = drag->Touch(gui, id, cell);
    if (touch == SlotTouch::Tap && entry.Enabled) tapped = static_cast<int>(i);
    if (touch == SlotTouch::Pull)
      drag->Take({.From = DragSource::Entry,
                  .Kind = entry.Kind,
                  .Id = entry.Id,
                  .Icon = IconOf(skin, entry)});
  }
  return tapped;
}

}  // namespace hud
