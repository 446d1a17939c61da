/*
 * Writes countdowns and grouped whole numbers into `ShortText` values, which hold their letters
 * themselves.
 */
#include "hud/kit/short_text.h"

#include <cmath>

namespace hud {

ShortText CountdownText(double seconds) {
  constexpr std::int64_t Hour = 3600, Day = 24 * Hour;
  constexpr double Longest = 1e12;
  // The cap keeps the cast within range; negative values and NaN give 0.
  const auto left =
      seconds > 0 ? static_cast<std::int64_t>(std::ceil(std::min(seconds, Longest))) : 0;
  // Exactly two days still read "48:00:00"; a second more reads "2 d".
  if (left > 2 * Day) return ShortText("{} d", left / Day);
  if (left >= Hour) return ShortText("{}:{:02}:{:02}", left / Hour, left / 60 % 60, left % 60);
  return ShortText("{}:{:02}", left / 60, left % 60);
}

ShortText GroupedNumber(std::int64_t number) {
  std::array<char, 32> reversed;
  std::size_t length = 0;
  // Negating as unsigned also works for the smallest number, whose positive twin doesn't fit.
  auto rest =
      number < 0 ? 0 - static_cast<std::uint64_t>(number) : static_cast<std::uint64_t>(number);
  // Runs once even for 0.
  for (int digits = 0; digits == 0 || rest > 0; ++digits, rest /= 10) {
    if (digits > 0 && digits % 3 == 0) reversed[length++] = ',';
    reversed[length++] = static_cast<char>('0' + rest % 10);
  }
  if (number < 0) reversed[length++] = '-';
  std::reverse(reversed.begin(), reversed.begin() + static_cast<std::ptrdiff_t>(length));
  return ShortText("{}", std::string_view(reversed.data(), length));
}

}  // namespace hud
