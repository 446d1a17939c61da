#pragma once

#include <cstdint>

namespace hud {

// What somebody asks for a thing in the currency of the mall.
struct SilkPrice {
  enum class Stage : std::uint8_t {
    None,     // it costs gold
    Pending,  // the server hasn't named it yet
    Set
  };
  Stage Is = Stage::None;
  std::uint32_t Amount = 0;  // for all of it
  std::uint32_t Tag = 0;     // another one with each new price
  bool operator==(const SilkPrice&) const = default;
};

}  // namespace hud
