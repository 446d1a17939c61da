#pragma once

#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

// Numbers as texts and back, the same in every country. Halves go to the even neighbour, and
// nothing reads "-0". Any thread.
namespace engine {

// Patterns: "0", "0.00", "0.##" (only digits that say something), "00000"; N0, N1 (commas), F1, D2,
// X4 (hexadecimal). Throws on any other.
std::string FormatNumber(double value, std::string_view pattern);
std::string FormatWhole(bool negative, std::uint64_t size, std::string_view pattern);
template <std::integral Whole>
std::string FormatNumber(Whole value, std::string_view pattern) {
  using Bits = std::make_unsigned_t<Whole>;
  const bool hexadecimal = pattern.starts_with('X') || pattern.starts_with('x');
  const bool negative = value < 0 && !hexadecimal;
  const Bits bits = static_cast<Bits>(value);
  return FormatWhole(negative, negative ? static_cast<Bits>(0 - bits) : bits, pattern);
}

// The shortest text that reads back as the same number.
std::string ShortestText(double value);
std::string ShortestText(float value);
inline const char* TruthText(bool value) {
  return value ? "True" : "False";
}
std::optional<bool> ParseTruth(std::string_view text);  // in any case, blanks around it are fine

// Blanks around it, a sign and an exponent are fine; none for anything else, and for what is
// infinite.
std::optional<double> ParseNumber(std::string_view text);
std::optional<std::int64_t> ParseWhole(std::string_view text);
template <std::integral Whole = int>
std::optional<Whole> ParseInteger(std::string_view text) {
  const auto value = ParseWhole(text);
  if (!value || !std::in_range<Whole>(*value)) return std::nullopt;
  return static_cast<Whole>(*value);
}

inline double RoundToEven(double value) {
  return std::nearbyint(value);
}

// Cuts the fraction off. What lies outside the range becomes its end, not-a-number 0.
template <std::integral Whole>
Whole ToInteger(double value) {
  using Limits = std::numeric_limits<Whole>;
  if (std::isnan(value)) return 0;
  if (value <= static_cast<double>(Limits::min())) return Limits::min();
  if (value >= static_cast<double>(Limits::max())) return Limits::max();
  return static_cast<Whole>(value);
}

}  // namespace engine
