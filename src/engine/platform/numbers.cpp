/*
 * Writes numbers by pattern and reads them back, independent of the locale. A pattern becomes a
 * `Format`, `std::to_chars` makes the digits, and `Arrange` trims, pads, groups and signs them;
 * hexadecimal skips that last step. Reading takes off blanks and one plus, then demands that
 * `std::from_chars` uses up the whole text.
 */
#include "engine/platform/numbers.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <stdexcept>

#include "engine/platform/texts.h"

namespace engine {
namespace {

struct Format {
  bool Hexadecimal = false;
  std::size_t Whole = 1;  // digits before the point, at least
  int Decimals = 0;       // at most
  int Always = 0;         // decimals that stay even when they are 0
  bool Commas = false;
  bool Upper = true;
};

[[noreturn]] void Refuse(std::string_view pattern) {
  throw std::invalid_argument("no number format: " + std::string(pattern));
}

Format ReadFormat(std::string_view pattern) {
  Format format;
  if (pattern.empty()) Refuse(pattern);
  const char letter = pattern[0];
  if (letter == 'N' || letter == 'F' || letter == 'D' || letter == 'X' || letter == 'x') {
    // Sizes when the pattern gives none: "N" is "N2", "D" is "D1".
    int size = letter == 'N' || letter == 'F' ? 2 : 1;
    const char* end = pattern.data() + pattern.size();
    if (pattern.size() > 1) {
      // `from_chars` stops at the first character that doesn't belong, so "N2x" is caught by
      // comparing `ptr` with the end. It also reads a minus, hence the check for a negative size.
      const auto read = std::from_chars(pattern.data() + 1, end, size);
      if (read.ec != std::errc() || read.ptr != end || size < 0 || size > 99) Refuse(pattern);
    }
    if (letter == 'N' || letter == 'F') {
      format.Decimals = format.Always = size;
      format.Commas = letter == 'N';
    } else {
      format.Whole = static_cast<std::size_t>(std::max(size, 1));
      if (letter != 'D') format.Hexadecimal = true;
      format.Upper = letter != 'x';
    }
    return format;
  }
  const auto point = pattern.find('.');
  const auto whole = pattern.substr(0, point);
  if (whole.find_first_not_of('0') != whole.npos) Refuse(pattern);
  format.Whole = whole.size();
  if (point != pattern.npos) {
    const auto decimals = pattern.substr(point + 1);
    // Zeros have to come before hashes: "0.0##" gives `Always` 1 and `Decimals` 3, while "0.#0" is
    // refused.
    const auto always = std::min(decimals.find('#'), decimals.size());
    if (decimals.find_first_not_of('0') < always ||
        decimals.find_first_not_of('#', always) != decimals.npos)
      Refuse(pattern);
    format.Decimals = static_cast<int>(decimals.size());
    format.Always = static_cast<int>(always);
  }
  return format;
}

// `digits` has a point only when decimals follow.
std::string Arrange(std::string digits, bool negative, const Format& format) {
  // Without a point this is the length, so `point` counts the whole digits either way.
  auto point = std::min(digits.find('.'), digits.size());
  if (point < digits.size()) {
    // With "0.##", "2.50" shrinks to "2.5", and "2.00" to "2." and then "2".
    const auto least = point + 1 + static_cast<std::size_t>(format.Always);
    while (digits.size() > least && digits.back() == '0') digits.pop_back();
    if (digits.back() == '.') digits.pop_back();
  }
  // With "000.0", "7.5" has one whole digit and gets two zeros: "007.5".
  if (point < format.Whole) {
    digits.insert(0, format.Whole - point, '0');
    point = format.Whole;
  }
  // Goes from right to left, so that the places still to come don't shift: 1234567 gets commas at
  // 4 and 1 and reads "1,234,567".
  if (format.Commas)
    for (std::size_t at = point; at > 3; at -= 3) digits.insert(at - 3, 1, ',');
  // Looks at the rounded digits, not at the value: -0.004 with "0.00" stays "0.00". The sign comes
  // last, as padding and commas count from the front.
  if (negative && digits.find_first_of("123456789") != digits.npos) digits.insert(0, 1, '-');
  return digits;
}

template <class Number>
std::string Shortest(Number value) {
  // Catches negative zero too, which `to_chars` would write as "-0".
  if (value == 0) return "0";
  std::array<char, 64> text;
  const auto end = std::to_chars(text.data(), text.data() + text.size(), value).ptr;
  return {text.data(), end};
}

std::string_view WithoutPlus(std::string_view text) {
  text = Trim(text);
  // `from_chars` takes a minus but no plus. "+-5" keeps its plus and so is refused later.
  if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
  return text;
}

}  // namespace

std::string FormatNumber(double value, std::string_view pattern) {
  const Format format = ReadFormat(pattern);
  // The pattern has been read by now, so a bad one throws even for these values.
  if (!std::isfinite(value))
    return std::isnan(value) ? "NaN" : value < 0 ? "-Infinity" : "Infinity";
  // Goes on as a 64-bit integer, whose negative values show their two's complement: -1 becomes
  // sixteen F's.
  if (format.Hexadecimal) return FormatNumber(ToInteger<std::int64_t>(RoundToEven(value)), pattern);
  std::array<char, 512> text;
  const auto end = std::to_chars(text.data(), text.data() + text.size(), std::fabs(value),
                                 std::chars_format::fixed, format.Decimals)
                       .ptr;
  return Arrange({text.data(), end}, value < 0, format);
}

std::string FormatWhole(bool negative, std::uint64_t size, std::string_view pattern) {
  const Format format = ReadFormat(pattern);
  const int base = format.Hexadecimal ? 16 : 10;
  std::array<char, 32> text;
  std::string digits(text.data(),
                     std::to_chars(text.data(), text.data() + text.size(), size, base).ptr);
  if (base == 16) {
    if (format.Upper) digits = ToUpper(digits);
    if (digits.size() < format.Whole) digits.insert(0, format.Whole - digits.size(), '0');
    return digits;
  }
  // A whole number has no decimals of its own, so it only gets those that must stay: 5 is "5.00"
  // with "0.00", but "5" with "0.##".
  if (format.Always > 0) digits.append(".").append(static_cast<std::size_t>(format.Always), '0');
  return Arrange(std::move(digits), negative, format);
}

std::string ShortestText(double value) {
  return Shortest(value);
}
std::string ShortestText(float value) {
  return Shortest(value);
}

std::optional<bool> ParseTruth(std::string_view text) {
  text = Trim(text);
  for (const bool value : {false, true})
    if (EqualIgnoringCase(text, TruthText(value))) return value;
  return std::nullopt;
}

std::optional<double> ParseNumber(std::string_view text) {
  text = WithoutPlus(text);
  double value = 0;
  const char* end = text.data() + text.size();
  const auto read = std::from_chars(text.data(), end, value);
  // `from_chars` also reads "inf" and "nan"; the last check turns them away.
  if (read.ec != std::errc() || read.ptr != end || !std::isfinite(value)) return std::nullopt;
  return value;
}

std::optional<std::int64_t> ParseWhole(std::string_view text) {
  text = WithoutPlus(text);
  std::int64_t value = 0;
  const char* end = text.data() + text.size();
  const auto read = std::from_chars(text.data(), end, value);
  // "12.5" stops at the point and gives none, as does a number beyond 64 bits.
  if (read.ec != std::errc() || read.ptr != end) return std::nullopt;
  return value;
}

}  // namespace engine
