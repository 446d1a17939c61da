#pragma once

#include <chrono>
#include <cstdint>

namespace gamedata {

struct ObjectRow;

// How long one must wait after using an item, and which others wait with it.
struct ReuseRule {
  std::uint32_t Group = 0;
  std::chrono::milliseconds Delay{0};  // 0: none
};
ReuseRule ReuseRuleOf(const ObjectRow& item);

}  // namespace gamedata
