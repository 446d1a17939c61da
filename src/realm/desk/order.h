#pragma once

#include <string_view>
#include <vector>

#include "engine/platform/numbers.h"

namespace realm {

// What a player tells the server by saying it: "!give 61401 20".
class Order {
 public:
  explicit Order(std::string_view said);

  std::string_view Name;                // "give"; empty: nothing was ordered
  std::string_view Text;                // all behind it
  std::vector<std::string_view> Words;  // of the text

  template <std::integral Whole = std::uint32_t>
  Whole Number(std::size_t word, Whole otherwise = 0) const {
    return word < Words.size() ? engine::ParseInteger<Whole>(Words[word]).value_or(otherwise)
                               : otherwise;
  }
  float Measure(std::size_t word) const;  // 0 when there is none
};

}  // namespace realm
