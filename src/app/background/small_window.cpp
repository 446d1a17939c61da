/*
 * Arms the phone's small window while the play state allows it, logs its opening and closing, and
 * pauses the app when frames stop without notice. The update compares each new state with the
 * stored one, and the watchdog compares frame numbers between its steps. The next drawn frame ends
 * only a pause that the watchdog itself began.
 */
#include "app/background/small_window.h"

#include <fmt/format.h>
#include <utility>

#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"

namespace app {

void SmallWindow::ReadFakePip(std::string_view value) {
  if (const auto staged = ReadStagedTime(value)) {
    fakeFrom_ = staged->From;
    fakeTo_ = staged->To;
  }
}

void SmallWindow::UpdatePictureInPicture(const PlayState& state, double now) {
  // The end is exclusive. Both bounds start at -1, an empty span, so nothing is staged until a
  // value has been read.
  const bool staged = state.InWorld && now >= fakeFrom_ && now < fakeTo_;
  const bool shown = phone_.IsInSmallWindow() || staged;
  const bool armed = phone_.HasSmallWindow() && state.PictureInPicture && state.InWorld;
  const engine::Vec2 size = phone_.ScreenSize();
  const int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
  phone_.ArmSmallWindow(armed, width, height);
  // The exchange stores the new state and yields the old, so only a change is logged. A new size
  // while armed reaches the phone but not the log.
  if (std::exchange(armed_, armed) != armed)
    engine::AppendLogLine("Picture in picture " +
                          (armed ? fmt::format("armed ({}x{})", width, height) : "off"));
  if (std::exchange(shown_, shown) != shown)
    engine::AppendLogLine(shown ? "Picture in picture: the game is in the small window"
                                : "Picture in picture: the small window closed");
}

void SmallWindow::PipWatchdogStep(bool serviceOn) {
  if (steps_.Wanted()) {
    if (!serviceOn) steps_.SetTimer(BackgroundSteps::Timer::None);
    return;
  }
  // Frames are compared on every second step, which gives the engine two timer gaps to draw one.
  if (++ticks_ < 2) return;
  ticks_ = 0;
  const std::int64_t frame = host_.Frame();
  if (std::exchange(lastFrame_, frame) != frame) return;
  engine::AppendLogLine("Picture in picture: the engine stopped drawing without a pause");
  pausedHere_ = true;
  host_.Pause(true);
  if (!serviceOn) steps_.SetTimer(BackgroundSteps::Timer::None);
}

void SmallWindow::FrameDrawn() {
  if (std::exchange(pausedHere_, false)) host_.Pause(false);
}

}  // namespace app
