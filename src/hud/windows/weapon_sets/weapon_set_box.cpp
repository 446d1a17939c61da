/*
 * Shows the weapon and shield now held, and offers to save them into one set or to clear that set.
 * OpenFor() picks the set, and Draw() centres the box, deals with presses beside it and draws the
 * body. The box keeps nothing but the number of the set: what is held and whether the set is
 * filled are asked through callbacks in each draw.
 */
#include "hud/windows/weapon_sets/weapon_set_box.h"

#include "hud/kit/buttons.h"
#include "hud/kit/item_slot.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

using engine::Rect;
using engine::Vec2;

namespace {

constexpr Vec2 Size{300, 196};

}  // namespace

void WeaponSetBox::OpenFor(int set) {
  set_ = set;
  Open = true;
}

Rect WeaponSetBox::Draw(engine::Gui& gui, const HudScreen& screen) {
  if (!Open) return {};
  const float unit = screen.WindowUnit();
  const auto units = gui.Scale(unit);
  // The whole screen in the units of the box, which the scale above has set.
  const Vec2 room = screen.Size / unit;
  if (gui.Hears("outside", {0, 0, room.x, room.y})) {
    if (gui.Event().Kind == engine::GuiEventKind::Press) Close();
    // Whatever is heard out there is used up, so it doesn't reach what lies behind, but only a
    // press closes the box.
    gui.Use();
    return {};
  }
  const auto corner = gui.Move(glm::round((room - Size) / 2.0f));
  const Rect all{0, 0, Size.x, Size.y};
  // Sets count from 0 in the code and from 1 on the screen.
  const ShortText title("{} {}", skin_.TextOr("TVM_WEAPONSET_TITLE", "Weapon Set"), set_ + 1);
  if (DrawWindow(gui, skin_, "close", all, {.Title = title, .Strip = Dye::Madder, .Cross = true}))
    Close();
  DrawBody(gui);
  // The cross or a callback may have closed it during this draw; then it takes up no place any
  // more.
  return Open ? gui.ToScreen(all) : Rect{};
}

void WeaponSetBox::DrawBody(engine::Gui& gui) {
  constexpr float Margin = 16, Gap = 12, ButtonHeight = 38;
  // Asked once, so the text, both slots and the save button agree within a draw.
  const WeaponSet held = InHands();
  const float middle = Size.x / 2;
  DrawText(gui, {Margin, 40, Size.x - 2 * Margin, 24},
           held.Empty() ? skin_.TextOr("TVM_WEAPONSET_EMPTY_HANDS", "You are not holding a weapon.")
                        : skin_.TextOr("TVM_WEAPONSET_IN_HAND", "In your hands"),
           {.Ink = held.Empty() ? ink::Second : ink::Rare,
            .At = engine::Align::MiddleCenter,
            .LeastSize = text_size::Count});
  constexpr float Slots = 72;
  DrawSlot(gui, skin_, {middle - Gap / 2 - SlotSide, Slots, SlotSide, SlotSide},
           {.RefId = held.Weapon});
  DrawSlot(gui, skin_, {middle + Gap / 2, Slots, SlotSide, SlotSide}, {.RefId = held.Shield});
  const float width = (Size.x - 2 * Margin - Gap) / 2, top = Size.y - Margin - ButtonHeight;
  // Both buttons are drawn before either acts. A shield alone can't be saved: it takes a weapon.
  const bool saves = DrawButton(gui, skin_, "save", {Margin, top, width, ButtonHeight},
                                skin_.TextOr("TVM_WEAPONSET_SAVE", "Save"),
                                {.Main = Dye::Madder, .Enabled = held.Weapon != 0});
  const bool clears =
      DrawButton(gui, skin_, "clear", {Margin + width + Gap, top, width, ButtonHeight},
                 skin_.TextOr("TVM_WEAPONSET_CLEAR", "Clear"), {.Enabled = HoldsAnything(set_)});
  if (saves) Save(set_);
  if (clears) Clear(set_);
}

}  // namespace hud
