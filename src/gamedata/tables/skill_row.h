#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "gamedata/file_layouts.h"
#include "gamedata/text_arena.h"

namespace gamedata {

class TextTableReader;

// What a skill does, as its table tells it: tags, each followed by its numbers. A tag is written as
// `SkillTag("dura")`.
class SkillParameters {
 public:
  SkillParameters() = default;
  explicit SkillParameters(std::span<const std::int32_t> numbers) : numbers_(numbers) {}

  bool Has(std::uint32_t tag) const;
  std::span<const std::int32_t> Values(std::uint32_t tag) const;  // up to the next tag
  // 0 for what the skill doesn't say.
  std::int32_t Value(std::uint32_t tag, std::size_t index = 0) const;
  std::span<const std::int32_t> All() const { return numbers_; }

 private:
  std::span<const std::int32_t> numbers_;
};

// One level of a skill. Its texts live as long as the loaded game data.
struct SkillRow {
  std::uint32_t Id = 0;
  std::uint32_t Group = 0;
  std::string_view CodeName;
  std::string_view SoundKind;
  std::string_view GroupCode;  // shared by all levels of a skill
  std::string_view IconPath;   // in Media, with its "icon/"; empty: none
  std::string_view NameKey, DescriptionKey;
  SkillParameters Parameters;
  std::int64_t Duration = -1;  // ms; -1: the skill says none
  std::uint32_t RootSkill = 0, NextInChain = 0;
  std::int32_t PreparationTime = 0, CastTime = 0, ActionTime = 0, Cooldown = 0;  // ms
  std::int32_t Reach = 0, Hits = 0;
  std::uint32_t BuffCode = 0;
  std::int32_t GroundRadius = 0;
  std::array<std::uint32_t, 2> Masteries{};
  std::array<std::int32_t, 3> RequiredGroups{};
  std::array<std::int32_t, 3> RequiredGroupLevels{};
  std::array<std::int32_t, 2> MasteryLevels{};
  std::int32_t Level = 0;
  std::int32_t Strength = 0, Intellect = 0;
  std::int32_t SkillPoints = 0;
  std::int32_t Weapon1 = 0, Weapon2 = 0;  // kinds
  std::int32_t MpPercent = 0, Mp = 0, HpPercent = 0, Hp = 0;
  std::uint8_t BuffKind = 0;  // the highest byte of the code
  bool Service = false, Passive = false, Hidden = false;
  bool NeedsTarget = false, OnSelf = false, OnAlly = false, OnMonster = false;
  bool OnEnemyPlayer = false, GroundTarget = false, TimedBuff = false, Freezes = false;

  bool FitsWeapon(std::int32_t kind) const;
  bool Strikes() const { return OnMonster || OnEnemyPlayer; }  // meant to do harm
};

// "1253 SKILL_CH_SWORD_SMASH_A_01 lv1"
std::string ToText(const SkillRow& row);

// The row that the reader stands at, without its parameters; its texts move into `texts`.
SkillRow ReadSkillRow(const TextTableReader& table, std::uint32_t id, TextArena& texts);
// `numbers` have to live as long as the row.
void TakeParameters(SkillRow& row, std::span<const std::int32_t> numbers);

}  // namespace gamedata
