#include "hud/panels/menu/menu_buttons.h"

#include <algorithm>

#include "hud/hud_kit.h"
#include "hud/kit/colors.h"
#include "hud/kit/new_mark.h"
#include "hud/kit/picture_buttons.h"
#include "hud/layout/rects.h"

namespace hud {

using engine::Rect;

bool MenuButtons::DrawElement(engine::Gui& gui, std::string_view element, std::string_view picture,
                              bool marked) {
  if (kit_.Layout.IsHidden(element)) return false;
  const auto placed = kit_.Layout.In(gui, element);
  const Rect at = kit_.Layout.DefaultRect(element);
  const bool pressed = DrawImageButton(gui, skin_, element, at, picture);
  if (marked) DrawNewMark(gui, at);
  const Rect shown = gui.ToScreen(at);
  covered_ = covered_.width > 0 ? UnionRect(covered_, shown) : shown;
  return pressed;
}

Rect MenuButtons::Draw(engine::Gui& gui, const HudScreen&, Rect) {
  covered_ = {};
  if (DrawElement(gui, "skillbtn", "interface/underbar/ub_new_skill")) ToggleSkills();
  if (DrawElement(gui, "bag", "interface/underbar/ub_new_inventory")) ToggleBag();
  if (DrawElement(gui, "burger", "interface/underbar/ub_new_menu", HasNews())) ToggleMenu();
  return covered_;
}

}  // namespace hud
