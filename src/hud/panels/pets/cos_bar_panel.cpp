/*
 * Draws a row of entries that can be chosen and, below it, the commands of the current one with a
 * handle that folds them away. Draw takes the entries afresh from a callback and reports choices,
 * commands and folding through others; the panel itself keeps just whether the commands are shown.
 * Input is looked at in each pass, painting happens on repaints.
 */
#include "hud/panels/pets/cos_bar_panel.h"

#include <algorithm>

#include "hud/hud_kit.h"
#include "hud/kit/colors.h"
#include "hud/kit/item_slot.h"
#include "hud/layout/rects.h"

namespace hud {

using engine::Rect;

namespace {

constexpr float Gap = 4, Pitch = SlotSide + Gap;
// Four slots with the three gaps between them; the gap after the last is taken off.
constexpr float MostWide = 4 * Pitch - Gap;  // more of them are drawn smaller
constexpr float HandleWide = 20;

}  // namespace

void CosBarPanel::Members(MemberTable& table) {
  table.Add("CommandsShown", CommandsShown);
  table.AddOperation("Fold", [this] { Fold(); });
}

void CosBarPanel::Fold() {
  CommandsShown = !CommandsShown;
  // Told after the change, so the listener gets the new state.
  Folded(CommandsShown);
}

// Points to where the commands go, or come from.
void CosBarPanel::DrawHandle(engine::Gui& gui, Rect at) {
  // The touch area reaches 10 units further right than the handle that is painted.
  if (gui.HitButton("fold", {at.x, at.y, at.width + 10, at.height})) Fold();
  if (!gui.Repainting()) return;
  gui.Box(at.Grown(-2),
          {.Fill = ink::Sunk.WithAlpha(0.72f), .Line = ink::Edge, .LineWidth = 1, .Radius = 5});
  const engine::Vec2 middle = at.Center();
  // The sign moves the tip of the two lines: -2.5 makes it point left while commands are shown,
  // 2.5 right while they are folded.
  const float tip = CommandsShown ? -2.5f : 2.5f;
  gui.Line({middle.x - tip, middle.y - 6}, {middle.x + tip, middle.y}, 2, ink::Linen);
  gui.Line({middle.x + tip, middle.y}, {middle.x - tip, middle.y + 6}, 2, ink::Linen);
}

Rect CosBarPanel::Draw(engine::Gui& gui, const HudScreen& screen, Rect at) {
  const std::span<const PetEntryView> entries = Entries();
  if (entries.empty()) return {};
  const float wide = static_cast<float>(entries.size()) * Pitch - Gap;
  // Up to four entries keep their full size; with more, the factor shrinks the row to just
  // MostWide.
  const float unit = screen.HudUnit(), small = std::min(1.0f, MostWide / wide);
  const std::uint32_t current = Current();
  const PetEntryView* commanded = nullptr;
  float high = 0;
  const auto corner = gui.Move({at.x, at.y});
  const auto units = gui.Scale(unit);
  {
    // Ends with this block, so the commands below keep their full size however many entries there
    // are.
    const auto fitted = gui.Scale(small);
    for (std::size_t i = 0; i < entries.size(); ++i) {
      const PetEntryView& entry = entries[i];
      const float left = static_cast<float>(i) * Pitch, tall = PetEntryHeight(!!entry.Hunger);
      if (gui.HitButton({"servant", entry.Id}, {left, 0, SlotSide, tall})) Choose(entry.Id);
      if (gui.Repainting()) DrawPetEntry(gui, skin_, {left, 0}, entry, entry.Id == current);
      // Measured outside the shrunken scale, hence the factor by hand; the tallest entry decides
      // where the commands begin.
      high = std::max(high, tall * small);
      if (entry.Id == current && entry.CommandCount > 0) commanded = &entry;
    }
  }
  Rect shown{0, 0, std::min(wide, MostWide), high};
  if (commanded) {
    // Read before DrawHandle, which may fold: this pass still ends with the old width. Three
    // buttons take 100 units, so the handle starts at 100; folded, it starts at 0.
    const float commands = CommandsShown ? PetCommandWidth(commanded->CommandCount) : 0;
    const Rect strip{0, high + 1, commands + HandleWide, PetCommandHeight};
    gui.Block(strip);
    DrawHandle(gui, {commands, strip.y, HandleWide, PetCommandHeight});
    shown = UnionRect(shown, strip);
    const auto pressed =
        commands > 0 ? DrawPetCommandBar(gui, skin_, {strip.x, strip.y}, commanded->Buttons())
                     : std::nullopt;
    if (pressed) Command(commanded->Id, *pressed);
  }
  return MapPanelRect({{at.x, at.y}, unit}, shown);
}

}  // namespace hud
