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
constexpr float MostWide = 4 * Pitch - Gap;  // more of them are drawn smaller
constexpr Rect Handle{-15, 1, 30, 18};       // below the middle of the current one

}  // namespace

void CosBarPanel::Members(MemberTable& table) {
  table.Add("CommandsShown", CommandsShown);
  table.AddOperation("Fold", [this] { Fold(); });
}

void CosBarPanel::Fold() {
  CommandsShown = !CommandsShown;
  Folded(CommandsShown);
}

// Points to where the commands are, or would come from.
void CosBarPanel::DrawHandle(engine::Gui& gui, Rect at) {
  if (gui.HitButton("fold", at.Grown(4))) Fold();
  if (!gui.Repainting()) return;
  gui.Box({at.x, at.y, at.width, at.height - 4},
          {.Fill = ink::Sunk.WithAlpha(0.72f), .Line = ink::Edge, .LineWidth = 1, .Radius = 5});
  const engine::Vec2 middle{at.Center().x, at.y + (at.height - 4) / 2};
  const float tip = CommandsShown ? -2.5f : 2.5f;
  gui.Line({middle.x - 6, middle.y - tip}, {middle.x, middle.y + tip}, 2, ink::Linen);
  gui.Line({middle.x, middle.y + tip}, {middle.x + 6, middle.y - tip}, 2, ink::Linen);
}

Rect CosBarPanel::Draw(engine::Gui& gui, const HudScreen& screen, Rect at) {
  const std::span<const PetEntryView> entries = Entries();
  if (entries.empty()) return {};
  const float wide = static_cast<float>(entries.size()) * Pitch - Gap;
  const float unit = screen.HudUnit(), small = std::min(1.0f, MostWide / wide);
  const std::uint32_t current = Current();
  const PetEntryView* commanded = nullptr;
  float middle = 0, high = 0;
  const auto corner = gui.Move({at.x, at.y});
  const auto units = gui.Scale(unit);
  {
    const auto fitted = gui.Scale(small);
    for (std::size_t i = 0; i < entries.size(); ++i) {
      const PetEntryView& entry = entries[i];
      const float left = static_cast<float>(i) * Pitch, tall = PetEntryHeight(!!entry.Hunger);
      if (gui.HitButton({"servant", entry.Id}, {left, 0, SlotSide, tall})) Choose(entry.Id);
      if (gui.Repainting()) DrawPetEntry(gui, skin_, {left, 0}, entry, entry.Id == current);
      high = std::max(high, tall * small);
      if (entry.Id != current || entry.CommandCount == 0) continue;
      commanded = &entry;
      middle = (left + SlotSide / 2) * small;
    }
  }
  Rect shown{0, 0, std::min(wide, MostWide), high};
  if (commanded) {
    const Rect handle{middle + Handle.x, high + Handle.y, Handle.width, Handle.height};
    DrawHandle(gui, handle);
    shown = UnionRect(shown, handle);
    if (CommandsShown) {
      const Rect strip{0, handle.Bottom(), PetCommandWidth(commanded->CommandCount),
                       PetCommandHeight};
      gui.Block(strip);
      if (const auto pressed =
              DrawPetCommandBar(gui, skin_, {strip.x, strip.y}, commanded->Buttons()))
        Command(commanded->Id, *pressed);
      shown = UnionRect(shown, strip);
    }
  }
  return MapPanelRect({{at.x, at.y}, unit}, shown);
}

}  // namespace hud
