/*
 * Measures whether something that should move has stopped, and decides whether to make it anew.
 * The measuring works on a `Progress` that the caller keeps, so looks on bodies and the pets
 * watched here share one test, and both draw on the same counts in `MakesAnew`.
 */
#include "combat/looks/stall_watch.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/frame_pacing.h"
#include "engine/log/app_log.h"
#include "world/body/body_model.h"
#include "world/entities/entity_manager.h"

namespace combat {

// Still time adds up over the calls, and a changed value sets it back to 0. Looks at 20, 21 and 22
// s without change add 1 each; a gap of 60 s adds just 2.
bool StallWatch::StandsStill(Progress& last, double value, double clock) {
  constexpr double Most = 2;  // of one step: nothing moves while the app is in the background
  const double passed = std::min(clock - std::exchange(last.Clock, clock), Most);
  const bool moved = std::exchange(last.Value, value) != value;
  last.Still = moved ? 0 : last.Still + passed;
  return last.Still >= Longest;
}

// Due at 5.0, it is due once more on the next call, say at 5.02, and then not before 6.0.
bool StallWatch::Rhythm::IsDue(double now) {
  if (now < next_) return std::exchange(again_, false);
  next_ = now + 1;
  return again_ = true;
}

std::optional<double> StallWatch::ProgressOf(const world::BodyModel& body) {
  const engine::Body* const poser = body.Poser();
  if (!poser || poser->Clips.Speed <= 0 || body.IsCulled()) return std::nullopt;
  std::optional<double> sum;
  int place = 0;
  for (const engine::ClipPlayer::Playing& one : poser->Clips.All()) {
    // The place weighs each time, so two clips that trade times of 1 and 2 s give 5, then 4, and
    // not 3 twice.
    ++place;
    if (one.Enabled && one.Loops && one.Weight > 0 && one.Speed > 0 && one.Clip->Length() > 0)
      sum = sum.value_or(0) + one.Time * place;
  }
  return sum;
}

double StallWatch::Now() const {
  return engine_.Time().Time();
}

bool StallWatch::MakesAnew(const std::string& what, std::string_view part) {
  constexpr int MostTimes = 3, MostTold = 6;
  int& times = madeAnew_[what];
  // After three rebuilds the same thing is left as it is. After six log entries in all, rebuilding
  // goes on untold.
  if (times == MostTimes) return false;
  ++times;
  if (told_ == MostTold) return true;
  ++told_;
  const engine::Clocks& time = engine_.Time();
  engine::LogGame(
      fmt::format("FREEZEWATCH {}: {} held {} s | frame {}, fps cap {}, timeScale {}, "
                  "maxDelta {:.3f}, app clock {:.1f}, engine clock {:.1f} -> made again",
                  what, part, Longest, time.Frame(), engine_.Pacing().TargetRate(), time.Scale(),
                  engine::Clocks::LongestFrame, time.RealTime(), time.Time()));
  return true;
}

void StallWatch::LateShow(double now, float) {
  if (!rhythm_.IsDue(now)) return;
  registry_.Entities.Each([&](world::EntityRecord& one) {
    if (one.Kind() != net::EntityKind::Pet || !one.Body) return;
    const auto progress = ProgressOf(*one.Body);
    Progress& last = pets_[one.UniqueId()];
    if (!progress) {
      last = {};
    } else if (StandsStill(last, *progress, now)) {
      last = {};
      if (MakesAnew(fmt::format("pet {} {}", one.UniqueId(), one.Spawn.Name), one.Body->Path()))
        registry_.Bodies.Rebuild(one);
    }
  });
}

}  // namespace combat
