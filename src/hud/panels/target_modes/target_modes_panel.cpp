#include "hud/panels/target_modes/target_modes_panel.h"

#include <string_view>

#include "hud/kit/picture_buttons.h"
#include "hud/kit/touch_button.h"
#include "hud/layout/rects.h"

namespace hud {

using engine::Rect;

namespace {

constexpr struct {
  std::string_view Element, Letter;
} Modes[] = {{"chipa", "A"}, {"chipm", "M"}, {"chipp", "P"}};

}  // namespace

Rect TargetModesPanel::Draw(engine::Gui& gui, const HudScreen&, Rect) {
  Rect covered;
  if (!hud_.SetTargetMode) return covered;
  const int now = hud_.TargetModeNow();
  for (int mode = 0; mode < 3; ++mode) {
    const auto& [element, letter] = Modes[mode];
    if (layout_.IsHidden(element)) continue;
    const Rect seen = layout_.RectOf(element);
    covered = covered.width > 0 ? UnionRect(covered, seen) : seen;
    const auto placed = layout_.In(gui, element);
    const Rect at = layout_.DefaultRect(element);
    if (gui.HitButton(element, at)) hud_.SetTargetMode(mode);
    DrawTouchLetter(gui, at, letter, mode == now);
  }
  return covered;
}

}  // namespace hud
