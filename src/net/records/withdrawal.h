#pragma once

#include <cstdint>

#include "net/records/growth.h"
#include "net/records/result.h"

// Levels of skills and masteries that are taken back, for their points.
namespace net {

struct WithdrawSkill {
  std::uint32_t Potion = 0, Skill = 0;
  std::uint8_t Level = 0;  // that is to be left; 0: none
  void Fields(auto& f) {
    f("Potion", Potion);
    f("Skill", Skill);
    f("Level", Level);
  }
};

struct WithdrawMastery {
  std::uint32_t Potion = 0, Mastery = 0;
  std::uint8_t Level = 0;
  void Fields(auto& f) {
    f("Potion", Potion);
    f("Mastery", Mastery);
    f("Level", Level);
  }
};

struct SkillWithdrawn {
  net::Result Result;
  std::uint32_t Skill = 0;
  std::uint8_t Level = 0;
  void Fields(auto& f) {
    f("Result", Result);
    if (!Result.Done()) return;
    f("Skill", Skill);
    f("Level", Level);
  }
};

struct MasteryWithdrawn : MasteryAnswer {};

// Whoever one talks to does it.
struct WithdrawalOffered : Empty {};

// Whether the skills are shown to be taken back.
struct SkillsWindowFlags {
  std::uint8_t Skills = 0, Masteries = 0;
  void Fields(auto& f) {
    f("Skills", Skills);
    f("Masteries", Masteries);
  }
};

}  // namespace net
