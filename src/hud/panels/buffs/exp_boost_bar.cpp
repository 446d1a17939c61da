/*
 * Draws a bar that shrinks as the experience boost runs out, and opens a tooltip with both
 * percentages and the time left when it is tapped or ShowTip has asked for it.
 */
#include "hud/panels/buffs/exp_boost_bar.h"

#include <fmt/format.h>
#include <string>
#include <utility>

#include "hud/hud_kit.h"
#include "hud/kit/bars.h"
#include "hud/kit/short_text.h"
#include "hud/windows/tooltip/tooltip_window.h"

namespace hud {

float ExpBoostBar::Draw(engine::Gui& gui, engine::Vec2 at) {
  constexpr float Width = 146, Height = 16, Gap = 3;
  const double left = Until - gui.RealTime();
  // A height of 0 lets BuffsPanel move the icons up into its place.
  if (left <= 0) return 0;
  const SkinPainter& skin = kit_.Skin();
  const ShortText time = CountdownText(left);
  const engine::Rect bar{at.x, at.y, Width, Height};
  // With 900 of 3600 seconds left a quarter is filled; without a known Length the bar stays full.
  DrawBar(gui, bar, BarKind::Experience, Length > 0 ? static_cast<float>(left / Length) : 1,
          ShortText("{} +{} %  {}", skin.Word("EXP"), Experience, std::string_view(time)), 10.5f);
  // The exchange clears the request as it reads it, so one ShowTip doesn't reopen the tooltip at
  // every Draw.
  if (gui.HitButton("boost", bar) || std::exchange(asked_, false)) {
    using enum InfoLine::Kind;
    const auto more = [](int percent) { return fmt::format("+{} %", percent); };
    kit_.Tooltip->Show(
        gui, bar,
        {{.Is = Name, .Text = std::string(skin.Word("You learn faster"))},
         {.Is = Pair, .Text = std::string(skin.Word("EXP")), .Value = more(Experience)},
         {.Is = Pair, .Text = std::string(skin.Word("Skill EXP")), .Value = more(SkillExperience)},
         {.Is = Pair,
          .Text = std::string(skin.TextOr("TVM_SLEEP_TIME_LEFT", "Time left")),
          .Value = std::string(std::string_view(time))}},
        {});
  }
  return Height + Gap;
}

}  // namespace hud
