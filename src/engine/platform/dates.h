#pragma once

#include <chrono>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A moment as a calendar shows it.
struct Date {
  int Year = 1970, Month = 1, Day = 1;
  int Hour = 0, Minute = 0, Second = 0, Millisecond = 0;
  friend auto operator<=>(const Date&, const Date&) = default;
};

using Moment = std::chrono::system_clock::time_point;

Date UtcDate(Moment moment);
Date LocalDate(Moment moment);
Moment FromUtcDate(const Date& date);

// "yyyy-MM-dd HH:mm:ss.fff"; M, d, H, m, s alone leave the leading 0 out, all other letters stand
// for themselves.
std::string FormatDate(const Date& date, std::string_view pattern);
// None unless the whole text fits and the calendar has such a date.
std::optional<Date> ParseDate(std::string_view text, std::string_view pattern);

}  // namespace engine
