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

void CastingBar::Show(std::string caption, std::chrono::milliseconds length,
                      std::function<void()> done) {
  caption_ = std::move(caption);
  done_ = std::move(done);
  seconds_ = std::max(0.001, static_cast<double>(length.count()) / 1000);
  since_ = -1;
  passed_ = 0;
}

void CastingBar::Step(double now) {
  if (!IsShowing()) return;
  if (since_ < 0) since_ = now;
  passed_ = now - since_;
  if (passed_ < seconds_) return;
  Hide();
  if (const auto done = std::exchange(done_, {})) done();
}

Rect CastingBar::Draw(engine::Gui& gui, const HudScreen& screen, Rect) {
  constexpr float Width = 300, Height = 28, Top = 380, Cross = 48, Gap = 8;
  if (!IsShowing()) return {};
  const float unit = screen.WindowUnit();
  const auto front = gui.Depth(-5);
  const auto corner = gui.Move({screen.Size.x / 2 - Width / 2 * unit, Top * unit});
  const auto units = gui.Scale(unit);
  const Rect bar{0, 0, Width, Height};
  DrawBar(gui, bar, BarKind::Work, static_cast<float>(passed_ / seconds_),
          ShortText("{}  {:.0f}", caption_, std::ceil(seconds_ - passed_)), 15);
  Rect all = bar;
  if (MayCancel()) {
    // On the left: buttons for the right thumb stand on the other side.
    const Rect cross{-Gap - Cross, (Height - Cross) / 2, Cross, Cross};
    all = UnionRect(all, cross);
    if (DrawButton(gui, skin_, "cancel", cross, "×", {.TextSize = 24})) Cancel();
  }
  return {screen.Size.x / 2 + (all.x - Width / 2) * unit, (Top + all.y) * unit, all.width * unit,
          all.height * unit};
}

}  // namespace hud
