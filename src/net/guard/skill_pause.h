#pragma once

#include <cstdint>

namespace net {

// Right after a fight nobody learns: a wish to do so was refused.
struct SkillUpPaused {
  std::uint16_t Seconds = 0;  // that are left
  void Fields(auto& f) { f("Seconds", Seconds); }
};

}  // namespace net
