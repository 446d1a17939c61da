/*
 * Keeps a list of timed works, shows the latest as a bar and runs each one's callback when its
 * time is up. Show adds, Step alone moves time on, and Draw only reads what Step has left.
 */
#include "hud/panels/casting/casting_bar.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "hud/kit/bars.h"
#include "hud/kit/buttons.h"
#include "hud/kit/short_text.h"
#include "hud/layout/rects.h"

namespace hud {

using engine::Rect;

void CastingBar::Show(const void* whose, std::string caption, std::chrono::milliseconds length,
                      std::function<void()> done) {
  // An owner has one work at most: showing again drops its old one without calling its Done, and
  // the new one goes last. The minimum of 0.001 seconds keeps Draw from dividing by zero.
  End(whose);
  works_.push_back({whose, std::move(caption), std::move(done),
                    std::max(0.001, static_cast<double>(length.count()) / 1000)});
}

void CastingBar::End(const void* whose) {
  std::erase_if(works_, [whose](const Work& one) { return one.Whose == whose; });
}

bool CastingBar::Shows(const void* whose) const {
  return std::ranges::count(works_, whose, &Work::Whose) > 0;
}

void CastingBar::Step(double now) {
  // Callbacks run after the loop and the erasing, because a Show inside them changes works_, which
  // would invalidate the loop's iterators.
  std::vector<std::function<void()>> done;  // may show the next one
  for (Work& one : works_) {
    if (one.Since < 0) one.Since = now;
    one.Passed = now - one.Since;
    if (one.Passed >= one.Seconds && one.Done) done.push_back(std::move(one.Done));
  }
  std::erase_if(works_, [](const Work& one) { return one.Passed >= one.Seconds; });
  for (const auto& act : done) act();
}

Rect CastingBar::Draw(engine::Gui& gui, const HudScreen& screen, Rect) {
  constexpr float Width = 300, Height = 28, Top = 380, Cross = 48, Gap = 8;
  if (!IsShowing()) return {};
  const Work& last = works_.back();
  const float unit = screen.WindowUnit();
  const auto front = gui.Depth(-5);
  const auto corner = gui.Move({screen.Size.x / 2 - Width / 2 * unit, Top * unit});
  const auto units = gui.Scale(unit);
  const Rect bar{0, 0, Width, Height};
  DrawBar(gui, bar, BarKind::Work, static_cast<float>(last.Passed / last.Seconds),
          ShortText("{}  {:.0f}", last.Caption, std::ceil(last.Seconds - last.Passed)), 15);
  Rect all = bar;
  if (MayCancel()) {
    // On the left: buttons for the right thumb stand on the other side.
    const Rect cross{-Gap - Cross, (Height - Cross) / 2, Cross, Cross};
    all = UnionRect(all, cross);
    // Cancel may end the work that last refers to, so nothing below reads it.
    if (DrawButton(gui, skin_, "cancel", cross, "×", {.TextSize = 24})) Cancel();
  }
  return {screen.Size.x / 2 + (all.x - Width / 2) * unit, (Top + all.y) * unit, all.width * unit,
          all.height * unit};
}

}  // namespace hud
