#include "engine/platform/dates.h"

#include <algorithm>
#include <ctime>

#include "engine/platform/numbers.h"

namespace engine {
namespace {

using namespace std::chrono;

int Date::*FieldOf(char letter) {
  switch (letter) {
    case 'y':
      return &Date::Year;
    case 'M':
      return &Date::Month;
    case 'd':
      return &Date::Day;
    case 'H':
      return &Date::Hour;
    case 'm':
      return &Date::Minute;
    case 's':
      return &Date::Second;
    case 'f':
      return &Date::Millisecond;
    default:
      return nullptr;
  }
}

std::size_t RunLength(std::string_view pattern) {
  return std::min(pattern.find_first_not_of(pattern[0]), pattern.size());
}

bool Exists(const Date& date) {
  const year_month_day day{year(date.Year), month(static_cast<unsigned>(date.Month)),
                           std::chrono::day(static_cast<unsigned>(date.Day))};
  return day.ok() && date.Hour < 24 && date.Minute < 60 && date.Second < 60;
}

}  // namespace

Date UtcDate(Moment moment) {
  const auto day = floor<days>(moment);
  const year_month_day date(day);
  const hh_mm_ss time(floor<milliseconds>(moment - day));
  return {int(date.year()),
          int(unsigned(date.month())),
          int(unsigned(date.day())),
          int(time.hours().count()),
          int(time.minutes().count()),
          int(time.seconds().count()),
          int(time.subseconds().count())};
}

Date LocalDate(Moment moment) {
  const auto second = floor<seconds>(moment);
  const std::time_t time = system_clock::to_time_t(second);
  std::tm local{};
  localtime_r(&time, &local);
  return {local.tm_year + 1900,
          local.tm_mon + 1,
          local.tm_mday,
          local.tm_hour,
          local.tm_min,
          local.tm_sec,
          int(floor<milliseconds>(moment - second).count())};
}

Moment FromUtcDate(const Date& date) {
  const sys_days day = year_month_day{year(date.Year), month(static_cast<unsigned>(date.Month)),
                                      std::chrono::day(static_cast<unsigned>(date.Day))};
  return day + hours(date.Hour) + minutes(date.Minute) + seconds(date.Second) +
         milliseconds(date.Millisecond);
}

std::string FormatDate(const Date& date, std::string_view pattern) {
  std::string text;
  while (!pattern.empty()) {
    const auto length = RunLength(pattern);
    if (const auto field = FieldOf(pattern[0]))
      text += FormatNumber(date.*field, std::string(length, '0'));
    else
      text += pattern.substr(0, length);
    pattern.remove_prefix(length);
  }
  return text;
}

std::optional<Date> ParseDate(std::string_view text, std::string_view pattern) {
  Date date;
  while (!pattern.empty()) {
    const auto length = RunLength(pattern);
    if (const auto field = FieldOf(pattern[0])) {
      // A single letter takes one digit or two, a run exactly its length.
      const auto digits = std::min(text.find_first_not_of("0123456789"), text.size());
      const auto used = length == 1 ? std::min<std::size_t>(digits, 2) : length;
      if (used == 0 || used > digits) return std::nullopt;
      const auto number = ParseInteger(text.substr(0, used));
      if (!number) return std::nullopt;
      date.*field = *number;
      text.remove_prefix(used);
    } else {
      if (!text.starts_with(pattern.substr(0, length))) return std::nullopt;
      text.remove_prefix(length);
    }
    pattern.remove_prefix(length);
  }
  if (!text.empty() || !Exists(date)) return std::nullopt;
  return date;
}

}  // namespace engine
