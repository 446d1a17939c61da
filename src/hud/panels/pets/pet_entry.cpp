/*
 * Paints the pieces of a pet's display: rounded bars, one entry with its slot and bars, and the
 * strip of command buttons. The strip also takes input and answers the command pressed in this
 * pass, leaving it to the caller to carry it out. PetCommandWidth has to follow the same button
 * widths as the strip's loop, since the caller places things beside the strip by it.
 */
#include "hud/panels/pets/pet_entry.h"

#include <algorithm>

#include "hud/kit/colors.h"
#include "hud/kit/item_slot.h"

namespace hud {

using engine::Color;
using engine::Rect;

namespace {

constexpr Color Back = Color::Rgb(0x120A07), Outline = Color::Rgb(0xBDA171),
                HealthFill = Color::Rgb(0xD33333), HungerFill = Color::Rgb(0x3A8EE8);
constexpr float FirstButton = 36, OtherButton = 32, Sign = 28;

}  // namespace

void DrawHudBar(engine::Gui& gui, Rect at, float share, Color fill) {
  const float radius = at.height / 2;
  gui.Box(at, {.Fill = Back, .Line = Outline, .LineWidth = 1, .Radius = radius});
  const Rect full = at.Grown(-1);
  // A share outside 0 to 1 is cut off, so the fill can't leave the bar or turn negative.
  const Rect filled{full.x, full.y, full.width * std::clamp(share, 0.0f, 1.0f), full.height};
  // Slivers of half a unit or less aren't painted. A fill narrower than it is high takes half its
  // width as radius: 2 wide and 4 high gives 1.
  if (filled.width > 0.5f && filled.height > 0)
    gui.Box(filled, {.Fill = fill, .Radius = std::min(filled.width, filled.height) / 2});
}

void DrawPetEntry(engine::Gui& gui, const SkinPainter& skin, engine::Vec2 at,
                  const PetEntryView& entry, bool current) {
  const Rect box{at.x, at.y, SlotSide, SlotSide};
  DrawSlot(gui, skin, box, {.Frame = current ? SlotFrame::Chosen : SlotFrame::Plain});
  if (entry.Icon) gui.Draw(entry.Icon, box.Grown(-SlotSide * 0.075f));
  // Health covers 3 to 9 units below the slot and hunger 11 to 15, which leaves 2 between them.
  // Without a hunger value there is no second bar.
  DrawHudBar(gui, {at.x, box.Bottom() + 3, SlotSide, 6}, entry.Health, HealthFill);
  if (entry.Hunger)
    DrawHudBar(gui, {at.x, box.Bottom() + 11, SlotSide, 4}, *entry.Hunger, HungerFill);
}

float PetCommandWidth(std::size_t buttons) {
  // Zero is handled apart because `buttons - 1` is unsigned and would wrap. Three buttons give 36
  // + 2 * 32 = 100.
  return buttons == 0 ? 0 : FirstButton + OtherButton * static_cast<float>(buttons - 1);
}

std::optional<PetCommand> DrawPetCommandBar(engine::Gui& gui, const SkinPainter& skin,
                                            engine::Vec2 at, std::span<const PetButton> buttons) {
  std::optional<PetCommand> pressed;
  engine::Handle<engine::Texture> end, middle;
  // Input passes don't paint, so they do without the pictures.
  if (gui.Repainting()) {
    end = skin.Picture("interface/animal/am_ctrl_window_end");
    middle = skin.Picture("interface/animal/am_ctrl_window_middle");
  }
  float left = at.x;
  for (std::size_t i = 0; i < buttons.size(); ++i) {
    const PetButton& button = buttons[i];
    const bool first = i == 0;
    const Rect slot{left, at.y, first ? FirstButton : OtherButton, PetCommandHeight};
    left = slot.Right();
    // Made from the command, not the position, so a button keeps its identity when others come or
    // go before it.
    const engine::GuiId id{"command", static_cast<std::uint64_t>(button.Does)};
    // The hit test comes first, so a disabled button is still tested for the press but answers
    // nothing.
    if (gui.HitButton(id, slot) && button.Enabled) pressed = button.Does;
    if (!gui.Repainting()) continue;
    if (const auto& ground = first ? end : middle) gui.Draw(ground, slot);
    // An enabled button's icon sinks by one unit while it is held; a disabled one stays put.
    const float down = button.Enabled && gui.HoldOf(id).Pressed ? 1 : 0;
    if (button.Icon)
      gui.Draw(button.Icon, {slot.x + (first ? 4.0f : 2.0f), slot.y + 4 + down, Sign, Sign});
  }
  return pressed;
}

}  // namespace hud
