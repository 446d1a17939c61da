/*
 * Turns a single value into text and back, with the conversion chosen at compile time from the
 * value's type. Both directions ask for enumerators and `bool` before integers, since `bool` is an
 * integral type too and would otherwise go out as 0 or 1.
 */
#pragma once

#include <concepts>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/platform/enumerators.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

// Single values as texts and back: truth values, numbers, enumerators and texts.
namespace engine {

template <class Value>
concept ReadableText = std::is_arithmetic_v<Value> || std::is_enum_v<Value> ||
                       std::same_as<std::remove_const_t<Value>, std::string>;

template <ReadableText Value>
std::string TextOfValue(const Value& value) {
  if constexpr (std::is_enum_v<Value>) {
    // An enumerator without a name goes out as its number: 7 over an `int` gives "7".
    const std::string_view name = EnumeratorName(value);
    return name.empty() ? TextOfValue(static_cast<std::underlying_type_t<Value>>(value))
                        : std::string(name);
  } else if constexpr (std::same_as<Value, bool>) {
    return TruthText(value);
  } else if constexpr (std::integral<Value>) {
    return std::to_string(value);
  } else if constexpr (std::floating_point<Value>) {
    return ShortestText(value);
  } else {
    return value;
  }
}

// Throws when the text is no such value.
template <ReadableText Value>
Value ValueOfText(std::string_view text) {
  // The parsers give an optional; an empty one becomes an exception that quotes the text.
  const auto orThrow = [&](auto value, const char* what) {
    if (!value) throw std::invalid_argument("\"" + std::string(text) + "\" is no " + what);
    return static_cast<Value>(*value);
  };
  if constexpr (std::is_enum_v<Value>) {
    return orThrow(ReadEnumerator<Value>(text), "choice here");
  } else if constexpr (std::same_as<Value, bool>) {
    return orThrow(ParseTruth(text), "truth value");
  } else if constexpr (std::integral<Value>) {
    // Out of range is refused, not wrapped: 300 is no `std::uint8_t`.
    return orThrow(ParseInteger<Value>(text), "whole number that fits");
  } else if constexpr (std::floating_point<Value>) {
    // Read as a double; the cast in `orThrow` narrows it for a `float`.
    return orThrow(ParseNumber(text), "number");
  } else {
    return std::string(text);
  }
}

}  // namespace engine
