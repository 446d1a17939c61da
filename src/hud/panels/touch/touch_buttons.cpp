/*
 * Draws the round touch buttons and calls the action behind each. Draw handles them in two groups,
 * the pair on its plate and those around the thumb, and each group fades by itself when a window
 * covers it. While a group draws, its buttons report their rects through Cover; DrawGroup keeps
 * the sum for the next pass and adds it to the area that Draw answers.
 */
#include "hud/panels/touch/touch_buttons.h"

#include <fmt/format.h>

#include "gamedata/store/game_data_context.h"
#include "hud/hud_kit.h"
#include "hud/kit/colors.h"
#include "hud/kit/press.h"
#include "hud/layout/cover_fade.h"
#include "hud/layout/hud_layout.h"
#include "hud/layout/rects.h"
#include "hud/layout/touch_places.h"

namespace hud {

using engine::Color;
using engine::Rect;

namespace {

constexpr Color PressedTint{0.72f, 0.72f, 0.72f, 1};
constexpr float PressedDown = 0.02f;  // of its size

}  // namespace

void TouchButtons::Cover(Rect part) {
  covered_ = covered_.width > 0 ? UnionRect(covered_, part) : part;
}

engine::Handle<engine::Texture> TouchButtons::Picture(std::string_view name) {
  return art_.Find(name, !skin_.Data().Textures().DecodesAside());
}

void TouchButtons::DrawSign(engine::Gui& gui, Rect at, std::string_view sign, float share,
                            Color ink) {
  // The sign's name is also the picture's name. If there is no picture, the button stays without a
  // sign.
  const auto picture = Picture(fmt::format("Hud/{}", sign));
  if (picture) gui.Draw(picture, ScaleRectAboutCenter(at, share), {.Color = ink});
}

void TouchButtons::DrawFace(engine::Gui& gui, Rect at, std::string_view sign, bool lit,
                            bool pressed) {
  if (!gui.Repainting()) return;
  const auto dark = gui.Tint(pressed ? PressedTint : Color{1, 1, 1, 1});
  // `at` is a copy, so only the picture sinks, by 2 units for a height of 100, and the area that
  // hears stays where it was.
  if (pressed) at.y += at.height * PressedDown;
  if (const auto disc = Picture(lit ? "Hud/touch_on" : "Hud/touch"))
    gui.Draw(disc, at);
  else
    gui.Box(at, {.Fill = Color::Rgb(0x1B140F).WithAlpha(0.72f),
                 .Line = lit ? ink::Saffron : ink::Linen,
                 .LineWidth = 2,
                 .Radius = at.width / 2});
  DrawSign(gui, at, sign, 0.5f, lit ? ink::Saffron : ink::Linen);
}

// The element's name serves as layout key, touch id and sign at once. Without an action the button
// is still drawn, but greyed.
void TouchButtons::DrawRoundIconButton(engine::Gui& gui, std::string_view element,
                                       const engine::Callback<void()>& action, bool lit,
                                       const engine::Callback<void()>* held) {
  if (kit_.Layout.IsHidden(element)) return;
  const auto grey = gui.Enabled(static_cast<bool>(action));
  const auto placed = kit_.Layout.In(gui, element);
  const Rect at = kit_.Layout.DefaultRect(element);
  Cover(kit_.Layout.RectOf(element));
  // The last argument says whether a hold means anything here. The call through `held` below
  // relies on Press::Hold coming back only when that is true.
  const Press press = PressOn(gui, element, at, held && *held);
  DrawFace(gui, at, element, lit, gui.HoldOf(element).Pressed);
  if (press == Press::Tap) action();
  if (press == Press::Hold) (*held)();
}

void TouchButtons::DrawAttack(engine::Gui& gui) {
  constexpr std::string_view Name = "attack";
  if (!Attack || kit_.Layout.IsHidden(Name)) return;
  const auto placed = kit_.Layout.In(gui, Name);
  Rect at = kit_.Layout.DefaultRect(Name);
  Cover(kit_.Layout.RectOf(Name));
  // Attacks at the moment the finger comes down, without waiting for a release as a tap would.
  if (gui.Hears(Name, at) && gui.Event().Kind == engine::GuiEventKind::Press) Attack();
  if (!gui.Repainting()) return;
  const bool pressed = gui.HoldOf(Name).Pressed;
  const auto dark = gui.Tint(pressed ? PressedTint : Color{1, 1, 1, 1});
  if (pressed) at.y += at.height * PressedDown;
  if (const auto picture = Picture("Hud/attack")) return gui.Draw(picture, at);
  gui.Box(
      at,
      {.Fill = ColorOf(Dye::Madder), .Line = ink::Linen, .LineWidth = 5, .Radius = at.width / 2});
}

void TouchButtons::DrawSwitchTarget(engine::Gui& gui, const HudScreen& screen) {
  constexpr std::string_view Name = "switch target";
  if (!SwitchTarget) return;
  // This place is computed from the screen and isn't an element of the layout, so there is no
  // check for hidden and no scope that moves it.
  const Rect at = TargetChangeRect(screen);
  Cover(at);
  const Press press = PressOn(gui, Name, at, static_cast<bool>(SwitchTargetMode));
  DrawFace(gui, at, "swap", false, gui.HoldOf(Name).Pressed);
  if (press == Press::Tap) SwitchTarget();
  if (press == Press::Hold) SwitchTargetMode();
}

// Power save and "only the party" stand on one dark plate, unless the player has moved them.
void TouchButtons::DrawPair(engine::Gui& gui, const HudScreen& screen) {
  // One changed button is enough to drop the plate; both are then drawn as round buttons of their
  // own.
  const bool together = !kit_.Layout.FindChange("moon") && !kit_.Layout.FindChange("party");
  if (together && gui.Repainting()) {
    const float unit = screen.TouchUnit();
    const Rect plate = UnionRect(kit_.Layout.DefaultRect("party"), kit_.Layout.DefaultRect("moon"));
    gui.Box(plate.Grown(2.5f * unit), {.Fill = ink::Window.WithAlpha(0.72f), .Radius = 8 * unit});
  }
  // On the plate neither button has been moved, so the default rect is the true place for drawing,
  // hearing and covering.
  const auto button = [&](std::string_view element, const engine::Callback<void()>& action,
                          bool lit) {
    if (!together) return DrawRoundIconButton(gui, element, action, lit);
    if (kit_.Layout.IsHidden(element)) return;
    const auto grey = gui.Enabled(static_cast<bool>(action));
    const Rect at = kit_.Layout.DefaultRect(element);
    Cover(at);
    const bool tapped = gui.HitButton(element, at);
    if (gui.Repainting()) DrawSign(gui, at, element, 0.56f, lit ? ink::Saffron : ink::Linen);
    if (tapped) action();
  };
  button("moon", EnterPowerSave, false);
  button("party", ToggleHideOthers, OthersHidden());
}

// Whether a window lies over the group is judged by the place it took in the last pass, as the new
// one is known only after drawing. Once faded out it returns before Place is overwritten, so the
// old place remains to tell when the window is gone. While covered it is left out of the area
// answered, even if it is still fading.
template <class Buttons>
void TouchButtons::DrawGroup(engine::Gui& gui, Group& group, const Buttons& buttons) {
  const bool covered = IsCovered(group.Place);
  const float shown = FadeUnderWindows(group.Shown, covered, gui);
  if (shown <= 0) return;
  const auto faint = gui.Opacity(shown);
  covered_ = {};
  buttons();
  group.Place = covered_;
  if (covered || covered_.width <= 0) return;
  drawn_ = drawn_.width > 0 ? UnionRect(drawn_, covered_) : covered_;
}

Rect TouchButtons::Draw(engine::Gui& gui, const HudScreen& screen, Rect) {
  drawn_ = {};
  const auto faint = gui.Opacity(Sight.Of(gui, DrawnAt));
  DrawGroup(gui, plate_, [&] { DrawPair(gui, screen); });
  DrawGroup(gui, thumb_, [&] {
    DrawRoundIconButton(gui, "clock", ToggleHuntMenu);
    // Without ToggleHunt a tap opens the same menu as the clock does; a hold goes to the options.
    if (!HuntIsOff())
      DrawRoundIconButton(gui, "auto", ToggleHunt ? ToggleHunt : ToggleHuntMenu, IsHunting(),
                          &OpenHuntOptions);
    DrawSwitchTarget(gui, screen);
    DrawAttack(gui);
  });
  return drawn_;
}

}  // namespace hud
