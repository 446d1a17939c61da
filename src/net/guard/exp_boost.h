#pragma once

#include <cstdint>

namespace net {

// All that a character learns counts more for a while.
struct BoostRecord {
  std::int32_t Experience = 0, SkillExperience = 0;  // % on top
  std::int32_t SecondsLeft = 0, TotalSeconds = 0;    // none left: it is over
  void Fields(auto& f) {
    f("Experience", Experience);
    f("SkillExperience", SkillExperience);
    f("SecondsLeft", SecondsLeft);
    f("TotalSeconds", TotalSeconds);
  }
};

}  // namespace net
