/*
 * Shows the fighting pet as a small plate and handles taps on it. Draw asks Pet for the entry on
 * each call and returns an empty rectangle when there is none or the place is covered. Hit areas
 * are offered on each call, while Paint runs only on a repaint. Details, which a tap flips,
 * decides whether the command bar and the buff icons follow, and the returned rectangle grows with
 * them.
 */
#include "hud/panels/pets/pet_frame.h"

#include <cmath>

#include "hud/hud_kit.h"
#include "hud/kit/picture_sheet.h"
#include "hud/kit/texts.h"
#include "hud/layout/rects.h"

namespace hud {

using engine::Align;
using engine::Rect;
using TextEffect = engine::GuiStyle::TextEffect;

namespace {

constexpr engine::Vec2 BelowOwn{53, 78};
constexpr Rect Frame{0, 0, 154, 40}, FrameSkin{867, 71, 154, 40};
constexpr engine::Vec2 DetailsAt{-53, 44};  // from the edge of the screen on
constexpr float LowHealth = 0.3f;

}  // namespace

void PetFrame::Paint(engine::Gui& gui, const PetEntryView& pet) {
  FrameSheet.Draw(gui, skin_, FrameSkin, Frame);
  icon_.Draw(gui, pet.Icon, {4, 4, 32, 32});
  const bool grows = pet.Level > 0;
  DrawText(gui, {44, 6, grows ? 73.0f : 107.0f, 14},
           pet.Name.empty() ? skin_.TextOr("UIIT_STT_COSNEWUI_TITLE", "No name") : pet.Name,
           {.Size = 12, .Bold = true, .LeastSize = 9, .Effect = TextEffect::Shadow});
  if (grows)
    DrawText(gui, {114, 6, 36, 14}, level_.Of(skin_, pet.Level),
             {.Size = 11,
              .Ink = ink::Rare,
              .At = Align::MiddleRight,
              .Bold = true,
              .Effect = TextEffect::Shadow});
  skin_.DrawTextureFill(gui, "interface/playerminiinfo/pmi_pet_hp", {41, 23, 112, 8}, pet.Health);
  if (pet.Hunger)
    skin_.DrawTextureFill(gui, "interface/playerminiinfo/pmi_pet_hgp", {41, 29, 112, 8},
                          *pet.Hunger);
  // At 0 nothing flashes, while exactly 0.3 still does.
  if (pet.Health <= 0 || pet.Health > LowHealth) return;
  // Eight frames on one picture, ten of them a second.
  const int frame = static_cast<int>(std::fmod(gui.RealTime() * 10, 8));
  // At 0.65 s the frame is 6, so column 2 gives u 0.5 and the second group of four gives v 0.
  skin_.Draw(gui, "interface/playerminiinfo/pet_hp_effect_caution", {42, 24, 107, 32},
             {.Uv = {0.25f * static_cast<float>(frame % 4), frame < 4 ? 0.5f : 0, 0.20898f, 0.5f}});
}

Rect PetFrame::Draw(engine::Gui& gui, const HudScreen& screen, Rect at) {
  const PetEntryView* pet = Pet();
  if (!pet || Covered()) return {};
  const float unit = screen.HudUnit();
  const engine::Vec2 place{at.x + BelowOwn.x * unit, at.y + BelowOwn.y * unit};
  const auto corner = gui.Move(place);
  const auto units = gui.Scale(unit);
  // Flipped before it is read below, so the same call already answers with the new extent.
  if (gui.HitButton("pet", Frame)) Details = !Details;
  if (gui.Repainting()) Paint(gui, *pet);
  const PanelFrame panel{place, unit};
  if (!Details) return MapPanelRect(panel, Frame);
  // DetailsAt.x cancels BelowOwn.x (53 - 53 = 0), so the bar starts at the left edge of the own
  // character's frame.
  const Rect commands{DetailsAt.x, DetailsAt.y, PetCommandWidth(pet->CommandCount),
                      PetCommandHeight};
  gui.Block(commands);
  const auto pressed = DrawPetCommandBar(gui, skin_, {commands.x, commands.y}, pet->Buttons());
  const float buffs = Icons.Draw(gui, {commands.x, commands.Bottom() + 4}, Buffs);
  // Called after the last use of `pet`, so a handler may change what the pointer refers to.
  if (pressed) Command(*pressed);
  // The gap of 4 counts only with buffs: icons 20 high give 36 + 24 = 60, none give 36.
  const Rect below{commands.x, commands.y, commands.width,
                   commands.height + (buffs > 0 ? buffs + 4 : 0)};
  return MapPanelRect(panel, UnionRect(Frame, below));
}

}  // namespace hud
