#pragma once

#include <chrono>
#include <cstdint>
#include <optional>

#include "hud/kit/short_text.h"

// How the dark screen writes numbers and times, in each language.
namespace automation {

hud::ShortText SignedNumber(std::int64_t number);            // "+1,284", "-7"
std::int64_t WholeGold(std::uint64_t gold);                  // at most as much as has a sign
hud::ShortText SignedPercent(double percent);                // "+12.47 %"
hud::ShortText ClockText(double seconds);                    // "03:12:40"
hud::ShortText DurationText(std::optional<double> seconds);  // "59m", "3h 05m", "2d 1h"; none: "--"
hud::ShortText ExactDurationText(double seconds);  // "45s", "9m 05s", and so on; below 0: "--"

hud::ShortText TimeOfDay(std::chrono::system_clock::time_point time);  // "02:47", here

}  // namespace automation
