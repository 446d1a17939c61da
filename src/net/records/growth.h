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

// What has become of a wish about a mastery.
struct MasteryAnswer {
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
struct MasteryRaised : MasteryAnswer {};

// What the own character has learned, or lost by dying.
struct ExpChangeRecord {
  std::uint32_t SourceId = 0;  // who gave it; 0: nobody in view
  std::int64_t Experience = 0, SkillExperience = 0;
  std::uint8_t Level = 0;
  bool TellsLevel = false;  // `Level` is news to the player
  void Fields(auto& f) {
    f("SourceId", SourceId);
    f("Experience", Experience);
    f("SkillExperience", SkillExperience);
    f("Level", Level);
    f("TellsLevel", TellsLevel);
  }
};

struct ExpChanged : ExpChangeRecord {};

struct OwnCharacterState;
struct RecordTables;
// Experience counts within the level: what is too much for it goes on into the next one, and what
// is missing comes from the one before. Answers by how many levels it went.
int MoveExperience(std::uint8_t& level, std::uint64_t& exp, std::int64_t change,
                   const RecordTables& tables);
void ApplyMastery(OwnCharacterState& own, const MasteryAnswer& answer);
void ApplyExperience(OwnCharacterState& own, const ExpChangeRecord& change,
                     const RecordTables& tables);

}  // namespace net
