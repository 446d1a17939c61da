/*
 * Runs the game from a timer of the phone while no frames are drawn. SetBackgroundSteps notes the
 * number of the last frame when the steps become wanted, and a higher number later means that
 * drawing has begun again. Every change of the timer goes through SetTimer, which also sets how
 * long packets may wait. RunBackgroundSteps and CatchUp share busy_, so that neither starts inside
 * the other.
 */
#include "app/background/background_steps.h"

#include <chrono>
#include <fmt/format.h>
#include <utility>

#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace app {

std::optional<StagedTime> ReadStagedTime(std::string_view value) {
  const auto parts = engine::Split(value, ',');
  if (parts.size() != 2) return std::nullopt;
  const auto from = engine::ParseNumber(parts[0]), duration = engine::ParseNumber(parts[1]);
  if (!from || !duration) return std::nullopt;
  // The second number is a length and not an end: "10,5" gives 10 to 15.
  return StagedTime{*from, *from + *duration};
}

int BackgroundSteps::Gap() const {
  const PlayState state = host_.State();
  // Ten steps a second for a hunt or a walk, two for merely staying online.
  return state.Hunts || state.OnTheWay ? 100 : 500;
}

void BackgroundSteps::SetTimer(Timer timer, std::function<void()> watchdog) {
  const int gap = timer == Timer::Steps ? Gap() : timer == Timer::Watchdog ? 1000 : 0;
  // The same timer with the same gap is left running, since BackgroundPlay asks for it at each of
  // its checks. A watchdog handed in again is dropped then, and the first one stays.
  if (std::exchange(timer_, timer) == timer && gap_ == gap) return;
  gap_ = gap;
  if (timer == Timer::Steps) watchdog = [this] { RunBackgroundSteps(); };
  // Half a gap: 50 ms for steps of 100 ms, 250 ms for 500 ms, and no waiting without steps.
  host_.Gather(std::chrono::milliseconds(timer == Timer::Steps ? gap / 2 : 0));
  phone_.SetStepTimer(std::move(watchdog), std::chrono::milliseconds(gap));
}

void BackgroundSteps::SetBackgroundSteps(bool on, bool serviceOn) {
  // Taken only when the steps become wanted, so the later call from StartService doesn't move it.
  if (!std::exchange(wanted_, on) && on) startFrame_ = host_.Frame();
  if (on && serviceOn && !counts_) {
    counts_ = true;
    count_ = countLogged_ = 0;
    SetTimer(Timer::Steps);
    engine::AppendLogLine(std::string("Background steps on (") +
                          (host_.State().Hunts ? "macro" : "session") + ")");
  } else if (!on) {
    SetTimer(Timer::None);
    if (std::exchange(counts_, false) && count_ > 0)
      engine::AppendLogLine(fmt::format("Background steps off after {} steps", count_));
  }
}

void BackgroundSteps::RunBackgroundSteps() {
  // One line a minute at 100 ms a step, one in five minutes at 500 ms.
  constexpr int StepsBetweenLines = 600;
  if (host_.Frame() > startFrame_) return SetBackgroundSteps(false, false);
  if (std::exchange(busy_, true)) return;
  ++count_;
  failures_.Guard([this] { host_.Step(); });
  if (count_ - countLogged_ >= StepsBetweenLines) {
    countLogged_ = count_;
    engine::AppendLogLine(
        fmt::format("Background: {} steps, {} s", count_, engine::FormatNumber(host_.Now(), "0")));
  }
  busy_ = false;
  // The step itself may have ended the timer, which must not be started again here.
  if (timer_ == Timer::Steps) SetTimer(Timer::Steps);  // a hunt or a walk may have begun or ended
}

void BackgroundSteps::CatchUp() {
  // The exchange stands last, because an early return after it would leave busy_ set and block all
  // later steps.
  if (!wanted_ || host_.Frame() > startFrame_ || std::exchange(busy_, true)) return;
  failures_.Guard([this] { host_.CatchUp(!counts_); });
  busy_ = false;
}

void BackgroundSteps::ReadFakeBackground(std::string_view value) {
  const auto staged = ReadStagedTime(value);
  if (!staged) return;
  host_.StagePause(staged->From, true, [] { engine::AppendLogLine("FAKE background on"); });
  host_.StagePause(staged->To, false, [this] {
    engine::AppendLogLine(fmt::format("FAKE background off after {} steps", count_));
  });
}

}  // namespace app
