#pragma once

#include <charconv>
#include <concepts>
#include <optional>
#include <string_view>

#include "engine/platform/texts.h"

namespace engine {

// A number in hexadecimal digits, which may begin with "0x"; blanks around it are fine.
template <std::unsigned_integral Whole>
std::optional<Whole> ParseHex(std::string_view text) {
  text = Trim(text);
  if (text.starts_with("0x") || text.starts_with("0X")) text.remove_prefix(2);
  text = Trim(text);
  Whole value = 0;
  const char* const last = text.data() + text.size();
  const auto [end, error] = std::from_chars(text.data(), last, value, 16);
  return !text.empty() && error == std::errc() && end == last ? std::optional(value) : std::nullopt;
}

}  // namespace engine
