#include "engine/core/clock.h"

#include <algorithm>
#include <chrono>

namespace engine {

namespace {

constexpr double LongestBackgroundStep = 1;

}  // namespace

void Clocks::Advance(double now, double longest) {
  realStep_ = std::max(0.0, now - real_);
  real_ += realStep_;
  scale_ = nextScale_;
  gameStep_ = std::min(realStep_, longest) * scale_;
}

void Clocks::BeginFrame(double now) {
  Advance(now, LongestFrame);
  if (captureRate_ > 0) gameStep_ = scale_ / captureRate_;
  game_ += gameStep_;
  ++frame_;
  background_ = false;
}

void Clocks::BackgroundStep(double now) {
  Advance(now, LongestBackgroundStep);
  game_ += gameStep_;
  background_ = true;
}

std::int64_t UtcTicks() {
  using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
  constexpr std::int64_t FromYearOneTo1970 = 621'355'968'000'000'000;
  const auto since1970 = std::chrono::system_clock::now().time_since_epoch();
  return FromYearOneTo1970 + std::chrono::duration_cast<Ticks>(since1970).count();
}

std::tm LocalTime(std::time_t at) {
  std::tm parts{};
  localtime_r(&at, &parts);
  return parts;
}

}  // namespace engine
