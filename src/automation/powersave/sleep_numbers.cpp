/*
 * Turns amounts, percentages, durations and times of day into short texts. Durations go through
 * Whole, which drops the fraction and bounds the value, and are then split by integer division
 * into days, hours, minutes and seconds. A duration below 0 becomes "--" before that, except in
 * ClockText, where it reads as zero.
 */
#include "automation/powersave/sleep_numbers.h"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <limits>

#include "engine/core/clock.h"

namespace automation {
namespace {

using hud::ShortText;

constexpr std::int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

// Clamped before the cast, since a double outside the range of the integer has no defined result.
std::int64_t Whole(double seconds) {
  constexpr double Longest = 1e12;
  return static_cast<std::int64_t>(std::clamp(seconds, 0.0, Longest));
}

}  // namespace

ShortText SignedNumber(std::int64_t number) {
  return ShortText("{}{}", number < 0 ? "" : "+", std::string_view(hud::GroupedNumber(number)));
}

std::int64_t WholeGold(std::uint64_t gold) {
  // A larger amount would turn negative in the cast.
  constexpr std::uint64_t Most = std::numeric_limits<std::int64_t>::max();
  return static_cast<std::int64_t>(std::min(gold, Most));
}

// In hundredths, so that what is shown as nothing has no minus.
ShortText SignedPercent(double percent) {
  constexpr double Most = 1e15;
  // 12.47 becomes 1247, split again into 12 and 47. -0.004 rounds to 0 and reads "+0.00 %". The
  // bound keeps the product within 64 bits.
  const auto hundredths =
      static_cast<std::int64_t>(std::llround(std::clamp(percent, -Most, Most) * 100));
  const std::int64_t size = std::abs(hundredths);
  return ShortText("{}{}.{:02} %", hundredths < 0 ? '-' : '+',
                   std::string_view(hud::GroupedNumber(size / 100)), size % 100);
}

ShortText ClockText(double seconds) {
  const std::int64_t whole = Whole(seconds);
  return ShortText("{:02}:{:02}:{:02}", whole / Hour, whole / Minute % 60, whole % 60);
}

ShortText DurationText(std::optional<double> seconds) {
  if (!seconds || *seconds < 0) return ShortText("--");
  const std::int64_t whole = Whole(*seconds);
  if (whole < Hour) return ShortText("{}m", whole / Minute);
  // Hours run on to 47: 90000 seconds read "25h 00m", and 176400 read "2d 1h".
  if (whole < 2 * Day) return ShortText("{}h {:02}m", whole / Hour, whole / Minute % 60);
  return ShortText("{}d {}h", whole / Day, whole / Hour % 24);
}

ShortText ExactDurationText(double seconds) {
  if (seconds < 0) return ShortText("--");
  const std::int64_t whole = Whole(seconds);
  if (whole >= Day) return ShortText("{}d {:02}h", whole / Day, whole / Hour % 24);
  if (whole >= Hour) return ShortText("{}h {:02}m", whole / Hour, whole / Minute % 60);
  if (whole >= Minute) return ShortText("{}m {:02}s", whole / Minute, whole % 60);
  return ShortText("{}s", whole);
}

ShortText TimeOfDay(std::chrono::system_clock::time_point time) {
  const std::tm at = engine::LocalTime(std::chrono::system_clock::to_time_t(time));
  return ShortText("{:02}:{:02}", at.tm_hour, at.tm_min);
}

}  // namespace automation
