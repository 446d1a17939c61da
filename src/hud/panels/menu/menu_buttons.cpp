/*
 * Draws three buttons that each have an element of the layout, and so a place, a fade and a test
 * for cover of their own. The panel's answer is put together in drawn_ during the pass.
 */
#include "hud/panels/menu/menu_buttons.h"

#include <algorithm>

#include "hud/hud_kit.h"
#include "hud/kit/colors.h"
#include "hud/kit/new_mark.h"
#include "hud/kit/picture_buttons.h"
#include "hud/layout/cover_fade.h"
#include "hud/layout/rects.h"

namespace hud {

using engine::Rect;

bool MenuButtons::DrawElement(engine::Gui& gui, Button& button, bool marked) {
  if (kit_.Layout.IsHidden(button.Element)) return false;
  const auto placed = kit_.Layout.In(gui, button.Element);
  const Rect at = kit_.Layout.DefaultRect(button.Element);
  // Must come after the placement above, whose matrix it goes through.
  const Rect shown = gui.ToScreen(at);
  const bool covered = IsCovered(shown);
  const float opacity = FadeUnderWindows(button.Shown, covered, gui);
  if (opacity <= 0) return false;
  const auto faint = gui.Opacity(opacity);
  const bool pressed = DrawImageButton(gui, skin_, button.Element, at, button.Picture);
  if (marked) DrawNewMark(gui, at);
  // A covered button may still be seen fading, but no longer counts toward the area that the panel
  // answers.
  if (!covered) drawn_ = drawn_.width > 0 ? UnionRect(drawn_, shown) : shown;
  return pressed;
}

Rect MenuButtons::Draw(engine::Gui& gui, const HudScreen&, Rect) {
  drawn_ = {};
  if (DrawElement(gui, skills_)) ToggleSkills();
  if (DrawElement(gui, bag_)) ToggleBag();
  if (DrawElement(gui, menu_, HasNews())) ToggleMenu();
  return drawn_;
}

}  // namespace hud
