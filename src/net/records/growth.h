#pragma once

#include <cstdint>

#include "net/records/result.h"

// How a character grows by the player's choice.
namespace net {

enum class RaisedStat : std::uint8_t { Strength = 1, Intelligence = 2 };

struct RaiseStat {
  RaisedStat Stat = RaisedStat::Strength;
  void Fields(auto& f) { f("Stat", Stat); }
};

struct LearnSkill {
  std::uint32_t Skill = 0;  // the level that is wanted
  void Fields(auto& f) { f("Skill", Skill); }
};

struct SkillLearned {
  net::Result Result;
  std::uint32_t Skill = 0;
  void Fields(auto& f) {
    f("Result", Result);
    if (Result.Done()) f("Skill", Skill);
  }
};

struct RaiseMastery {
  std::uint32_t Mastery = 0;
  void Fields(auto& f) { f("Mastery", Mastery); }
};

struct MasteryRaised {
  net::Result Result;
  std::uint32_t Mastery = 0;
  std::uint8_t Level = 0;
  void Fields(auto& f) {
    f("Result", Result);
    if (!Result.Done()) return;
    f("Mastery", Mastery);
    f("Level", Level);
  }
};

}  // namespace net
