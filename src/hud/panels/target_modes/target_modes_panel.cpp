/*
 * Draws the three target mode buttons, hands a tapped one to SetTargetMode and answers the area
 * they cover. Without that callback nothing is drawn and the area is empty.
 */
#include "hud/panels/target_modes/target_modes_panel.h"

#include <string_view>

#include "hud/hud_kit.h"
#include "hud/kit/picture_buttons.h"
#include "hud/kit/touch_button.h"
#include "hud/layout/rects.h"

namespace hud {

using engine::Rect;
using engine::Vec2;

namespace {

// The position is the mode's number, both for SetTargetMode and in the comparison with
// TargetModeNow.
constexpr struct {
  std::string_view Element, Letter;
} Modes[] = {{"chipa", "A"}, {"chipm", "M"}, {"chipp", "P"}};

}  // namespace

Rect TargetModesPanel::Draw(engine::Gui& gui, const HudScreen& screen, Rect) {
  constexpr Vec2 Thumb{60, 48};  // touch units: as far as the neighbours leave room
  const Vec2 heard = Thumb * screen.TouchUnit();
  Rect covered;
  if (!kit_.SetTargetMode) return covered;
  const int now = kit_.TargetModeNow();
  for (int mode = 0; mode < 3; ++mode) {
    const auto& [element, letter] = Modes[mode];
    if (kit_.Layout.IsHidden(element)) continue;
    const Rect seen = kit_.Layout.RectOf(element);
    covered = covered.width > 0 ? UnionRect(covered, seen) : seen;
    const auto placed = kit_.Layout.In(gui, element);
    const Rect at = kit_.Layout.DefaultRect(element);
    // Only the area that hears is widened, around the same middle: 120 by 96 pixels at a unit of
    // 2. The letter keeps the size the layout gives it.
    if (gui.HitButton(element, CenteredRect(at, heard.x, heard.y))) kit_.SetTargetMode(mode);
    DrawTouchLetter(gui, at, letter, mode == now);
  }
  return covered;
}

}  // namespace hud
