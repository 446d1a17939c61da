#pragma once

#include <string>

#include "hud/kit/short_text.h"

namespace hud {

// "1,284,560" without a sign, where the words tell whether it was won or lost.
inline std::string GroupedAmount(std::int64_t number) {
  const ShortText text = GroupedNumber(number);
  const std::string_view letters = text;
  return std::string(letters.substr(number < 0 ? 1 : 0));
}

}  // namespace hud
