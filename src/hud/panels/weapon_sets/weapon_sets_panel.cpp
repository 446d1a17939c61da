/*
 * Draws a badge for each weapon set and turns touches on it into callbacks. Draw goes through the
 * sets on every event: painting waits for repaints, while HearSet listens in each pass. What is
 * carried lives in the kit's drag state, which the badges and the shield place share. The panel
 * changes no set itself, but hands the set's number, with the cargo if there is one, to whoever
 * answers the callback.
 */
#include "hud/panels/weapon_sets/weapon_sets_panel.h"

#include <array>

#include "gamedata/store/game_data_context.h"
#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/touch_button.h"
#include "hud/layout/hud_layout.h"
#include "hud/layout/rects.h"

namespace hud {

using engine::Rect;

namespace {

constexpr std::array<std::string_view, WeaponSetStore::Count> Elements{"set1", "set2", "set3"};
constexpr double RefusedFor = 1;  // seconds

// Drawing and hearing must use the same id, or the ring for a hovering thing would not belong to
// the badge that takes the drop.
engine::GuiId IdOf(int set) {
  return {"set", static_cast<std::uint64_t>(set)};
}

}  // namespace

// There is no clock at hand here, so the second begins with the next repaint. A new refusal
// replaces the last one, also that of another set.
void WeaponSetsPanel::FlashSetRefused(int set) {
  refused_ = set;
  refusedSince_ = -1;
}

Rect WeaponSetsPanel::Draw(engine::Gui& gui, const HudScreen& screen, Rect) {
  covered_ = {};
  if (!kit_.OwnCharacter()) return covered_;
  unit_ = screen.TouchUnit();
  // A refusal first painted at 10.0 goes with the first repaint at 11.0 or later.
  if (gui.Repainting() && refused_ >= 0) {
    if (refusedSince_ < 0) refusedSince_ = gui.RealTime();
    if (gui.RealTime() >= refusedSince_ + RefusedFor) refused_ = -1;
  }
  for (int set = 0; set < WeaponSetStore::Count; ++set) DrawWeaponSetButton(gui, set);
  return covered_;
}

void WeaponSetsPanel::DrawWeaponSetButton(engine::Gui& gui, int set) {
  const std::string_view element = Elements[static_cast<std::size_t>(set)];
  if (kit_.Layout.IsHidden(element)) return;
  const Rect seen = kit_.Layout.RectOf(element);
  // The first element shown gives the area as it is, and later ones widen it. Hidden ones have
  // returned above and add nothing.
  covered_ = covered_.width > 0 ? UnionRect(covered_, seen) : seen;
  const auto placed = kit_.Layout.In(gui, element);
  const auto units = gui.Scale(unit_);
  // The division undoes the scale above for the badge's own rectangle, while fixed sizes, such as
  // the 24 of the small shield, still grow with the touch unit.
  const Rect at = MapPanelRect({.Scale = 1 / unit_}, kit_.Layout.DefaultRect(element));
  const ItemDragState::Cargo* carried = kit_.Drag.Carried();
  // Before the badge, because the plate lies under both places and would cover it. It needs
  // something carried, as it reads the cargo without asking again.
  if (set == Sets.Active() && carried && IsForHands(*carried)) DrawSetDropPlate(gui, at, set);
  if (gui.Repainting()) DrawBadge(gui, at, set);
  HearSet(gui, at, set);
}

void WeaponSetsPanel::DrawPlace(engine::Gui& gui, Rect at, std::uint32_t item,
                                std::string_view sign, bool active) {
  constexpr float ThingShare = 0.72f, SignShare = 0.5f;
  // The sign stands only in an empty place. Where no picture is found for it, the disc stays bare.
  DrawTouchDisc(gui, at, active);
  if (item != 0)
    gui.Draw(skin_.Data().Textures().ItemIcon(item), ScaleRectAboutCenter(at, ThingShare));
  else if (const auto picture = art_.Find(sign, !skin_.Data().Textures().DecodesAside()))
    gui.Draw(picture, ScaleRectAboutCenter(at, SignShare),
             {.Color = (active ? ink::Saffron : ink::Second).WithAlpha(0.35f)});
}

void WeaponSetsPanel::DrawRefused(engine::Gui& gui, Rect at) {
  // For a badge 100 wide the stroke goes 34 to each side and 34 up and down, about 48 from the
  // middle, and so stays inside the ring of radius 50.
  const float reach = at.width * 0.34f;
  const engine::Vec2 middle = at.Center();
  gui.Box(at, {.Line = ink::Bad, .LineWidth = 3, .Radius = at.width / 2});
  gui.Line(middle + engine::Vec2(-reach, reach), middle + engine::Vec2(reach, -reach), 3, ink::Bad);
}

void WeaponSetsPanel::DrawBadge(engine::Gui& gui, Rect at, int set) {
  constexpr float Shield = 24, NumberWidth = 22, NumberHeight = 15;
  const bool active = set == Sets.Active();
  const WeaponSet held = Sets.At(set);
  DrawPlace(gui, at, held.Weapon, "Hud/fist", active);
  // This asks where the cargo comes from, not which set: while a set's shield is carried, no badge
  // shows its small one.
  if (held.Shield != 0 && !kit_.Drag.Carries(DragSource::SetShield)) {
    // Sticks out of the badge by 4 units at the top and the right.
    const Rect corner{at.Right() - Shield + 4, at.y - 4, Shield, Shield};
    gui.Box(corner, {.Fill = ink::Sunk.WithAlpha(0.8f),
                     .Line = ink::Second.WithAlpha(0.8f),
                     .LineWidth = 1.2f,
                     .Radius = Shield / 2});
    gui.Draw(skin_.Data().Textures().ItemIcon(held.Shield), corner.Grown(-3));
  }
  // Centred on the lower edge and hanging 5 units below it.
  const Rect number{at.Center().x - NumberWidth / 2, at.Bottom() - NumberHeight + 5, NumberWidth,
                    NumberHeight};
  gui.Box(number, {.Fill = active ? ink::Saffron : ink::Second, .Radius = NumberHeight / 2});
  // Sets count from 0 in the code and from 1 on the screen.
  DrawText(gui, number, ShortText("{}", set + 1),
           {.Size = text_size::Count,
            .Ink = ink::Sunk,
            .At = engine::Align::MiddleCenter,
            .Bold = true});
  if (refused_ == set) DrawRefused(gui, at);
  if (kit_.Drag.IsOver(gui, IdOf(set)))
    gui.Box(at.Grown(2), {.Line = ink::Linen, .LineWidth = 2.5f, .Radius = at.width / 2 + 2});
}

// The place of the shield, beside the badge, which is the weapon's.
void WeaponSetsPanel::DrawSetDropPlate(engine::Gui& gui, Rect badge, int set) {
  constexpr float Gap = 6;
  constexpr std::string_view Id = "shield place";
  const Rect shield{badge.x - badge.width - Gap, badge.y, badge.width, badge.height};
  // With a badge 60 wide the shield's place begins 66 to its left, both together are 126 wide, and
  // the plate is 138.
  const Rect plate = UnionRect(shield, badge).Grown(Gap);
  const ItemDragState::Cargo& carried = *kit_.Drag.Carried();
  // On every event, outside the repaint branch, since the drop below is asked for by the same id.
  gui.Hears(Id, shield);
  if (gui.Repainting()) {
    gui.Box(plate, {.Fill = ink::Window.WithAlpha(0.8f),
                    .Line = ink::Edge,
                    .LineWidth = 1.5f,
                    .Radius = plate.height / 2});
    DrawPlace(gui, shield, Sets.At(set).Shield, "Hud/shield", kit_.Drag.IsOver(gui, Id));
    if (!MayTake(set, carried)) DrawRefused(gui, shield);
  }
  // MayTake decides only about the sign above; the drop is handed on either way.
  if (const auto* dropped = kit_.Drag.Dropped(gui, Id)) StoreDroppedInSet(set, *dropped);
}

// A tap, a hold or a pull ends the pass here. Only without one of them is the badge asked for a
// drop.
void WeaponSetsPanel::HearSet(engine::Gui& gui, Rect at, int set) {
  const engine::GuiId id = IdOf(set);
  ItemDragState& drag = kit_.Drag;
  const std::uint32_t shield = Sets.At(set).Shield;
  switch (drag.Touch(gui, id, at)) {
    case SlotTouch::Tap:
      // The other thumb may hold a shield over the land.
      if (!drag.Carries(DragSource::SetShield)) return SwitchWeaponSet(set);
      // A tap counts as a drop here and doesn't switch sets. The cargo is handed on before Drop
      // ends the carrying.
      StoreDroppedInSet(set, *drag.Carried());
      return drag.Drop();
    case SlotTouch::Hold:
      gui.LetGo(id);
      return OpenWeaponSetWindow(set);
    case SlotTouch::Pull:
      // Only the shield can be pulled off a badge; a set without one gives nothing.
      if (shield != 0)
        drag.Take({.From = DragSource::SetShield,
                   .Id = shield,
                   .Slot = set,
                   .Icon = skin_.Data().Textures().ItemIcon(shield)});
      return;
    default:
      break;
  }
  if (const auto* dropped = drag.Dropped(gui, id)) StoreDroppedInSet(set, *dropped);
}

}  // namespace hud
