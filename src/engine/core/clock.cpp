/*
 * Turns real seconds into game time. BeginFrame caps the step of a frame; BackgroundStep only
 * notes its time in owed_, which PassGameTime pays out in pieces.
 */
#include "engine/core/clock.h"

#include <algorithm>
#include <chrono>
#include <utility>

namespace engine {

void Clocks::TakeRealTime(double now) {
  // A `now` that lies behind gives a step of 0, so time never runs back.
  realStep_ = std::max(0.0, now - real_);
  real_ += realStep_;
  scale_ = nextScale_;
}

void Clocks::BeginFrame(double now) {
  TakeRealTime(now);
  if (captureRate_ <= 0 && realStep_ > LongestFrame && CatchesUp) {
    // At scale 1, a frame of 1.333 seconds owes 1 and steps 0.333.
    owed_ += (realStep_ - LongestFrame) * scale_;
    CatchesUp();
  }
  gameStep_ = captureRate_ > 0 ? scale_ / captureRate_ : std::min(realStep_, LongestFrame) * scale_;
  // What nobody has passed by now is added whole, without showing in FrameTime.
  game_ += gameStep_ + std::exchange(owed_, 0);
  ++frame_;
}

void Clocks::BackgroundStep(double now) {
  TakeRealTime(now);
  owed_ += realStep_ * scale_;
  gameStep_ = 0;
}

std::chrono::steady_clock::time_point Clocks::Moment() const {
  return MomentAt(Present());
}

bool Clocks::PassGameTime(double most) {
  if (owed_ <= 0) return false;
  gameStep_ = std::min(owed_, most);
  owed_ -= gameStep_;
  game_ += gameStep_;
  return true;
}

std::chrono::steady_clock::time_point MomentAt(double seconds) {
  using Moment = std::chrono::steady_clock::time_point;
  return Moment(
      std::chrono::duration_cast<Moment::duration>(std::chrono::duration<double>(seconds)));
}

std::int64_t UtcTicks() {
  using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
  constexpr std::int64_t FromYearOneTo1970 = 621'355'968'000'000'000;
  const auto since1970 = std::chrono::system_clock::now().time_since_epoch();
  return FromYearOneTo1970 + std::chrono::duration_cast<Ticks>(since1970).count();
}

std::tm LocalTime(std::time_t at) {
  std::tm parts{};
  // Fills a struct of our own, where std::localtime would share one between threads.
  localtime_r(&at, &parts);
  return parts;
}

}  // namespace engine
