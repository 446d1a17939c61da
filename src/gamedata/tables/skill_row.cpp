/*
 * Turns one line of a skill table into a SkillRow and answers questions about its parameters.
 * ReadSkillRow fills the fixed columns and moves the texts into the arena but leaves Parameters
 * empty; TakeParameters adds them once their numbers have a lasting place in memory. Parameters
 * are one flat run in which IsTag tells tags from values, and Has, Values and Value search it from
 * the front at each call.
 */
#include "gamedata/tables/skill_row.h"

#include <algorithm>
#include <fmt/format.h>

#include "gamedata/tables/icon_path.h"
#include "gamedata/tables/text_table_reader.h"

namespace gamedata {
namespace {

using Column = SkillColumn;

constexpr std::int32_t AnyWeapon = 255;

// Three or four letters, of which the later ones may be digits. Plain numbers that look like this
// are too high for anything a skill says.
bool IsTag(std::int32_t number) {
  // 0x616130 spells "aa0", the first letter in the highest byte. Negative numbers end here too, so
  // the shifts below see only positive ones.
  if (number < 0x616130) return false;
  const auto byte = [number](int place) { return number >> place * 8 & 0xff; };
  const auto isLetter = [](int c) { return c >= 'a' && c <= 'z'; };
  // The first letter sits in the fourth byte if that is used, else in the third: 1701213281 is
  // 0x65667461 and spells "efta".
  const int highest = byte(3) ? 3 : 2;
  for (int place = highest; place >= 0; --place) {
    const int c = byte(place);
    if (!isLetter(c) && (place == highest || c < '0' || c > '9')) return false;
  }
  return true;
}

// Takes as many neighbouring columns as the array has places, from `column` on; a field that the
// type can't hold becomes 0.
template <class Number, std::size_t Count>
void ReadNumbers(const TextTableReader& table, int column, std::array<Number, Count>& into) {
  for (Number& number : into) number = table.NumberField<Number>(column++).value_or(0);
}

}  // namespace

SkillRow ReadSkillRow(const TextTableReader& table, std::uint32_t id, TextArena& texts) {
  SkillRow row;
  row.Id = id;
  row.Service = table.InService();
  row.Group = table.UintField(Column::Group);
  // Mostly the keys are the code name with something around it.
  row.DescriptionKey = texts.Keep(table.TextField(Column::DescriptionKey));
  // Each of these is looked for in the text kept just before it, so the three have to be read in
  // this order. One that isn't found there gets a copy of its own.
  row.NameKey = texts.KeepWithin(row.DescriptionKey, table.TextField(Column::NameKey));
  row.CodeName = texts.KeepWithin(row.NameKey, table.Field(Column::CodeName));
  row.SoundKind = texts.KeepShared(table.TextField(Column::SoundKind));
  row.GroupCode = texts.KeepShared(table.TextField(Column::GroupCode));
  row.RootSkill = table.UintField(Column::RootSkill);
  row.Level = table.IntField(Column::Level);
  row.Passive = table.FlagField(Column::Passive);
  row.NextInChain = table.UintField(Column::NextInChain);
  row.PreparationTime = table.IntField(Column::PreparationTime);
  row.CastTime = table.IntField(Column::CastTime);
  row.ActionTime = table.IntField(Column::ActionTime);
  row.Cooldown = table.IntField(Column::Cooldown);
  row.Reach = table.IntField(Column::Reach);
  row.Hits = table.IntField(Column::Hits);
  row.BuffCode = table.UintField(Column::BuffCode);
  // A code of 0x03000005 gives the kind 3.
  row.BuffKind = static_cast<std::uint8_t>(row.BuffCode >> 24);
  row.GroundRadius = table.IntField(Column::GroundRadius);
  row.NeedsTarget = table.FlagField(Column::NeedsTarget);
  row.OnSelf = table.FlagField(Column::OnSelf);
  row.OnAlly = table.FlagField(Column::OnAlly);
  row.OnMonster = table.FlagField(Column::OnMonster);
  row.OnEnemyPlayer = table.FlagField(Column::OnEnemyPlayer);
  row.GroundTarget = table.FlagField(Column::GroundTarget);
  row.TimedBuff = table.FlagField(Column::TimedBuff);
  row.Freezes = table.FlagField(Column::Freezes);
  ReadNumbers(table, Column::Mastery1, row.Masteries);
  ReadNumbers(table, Column::MasteryLevel1, row.MasteryLevels);
  row.Strength = table.IntField(Column::Strength);
  row.Intellect = table.IntField(Column::Intellect);
  ReadNumbers(table, Column::RequiredGroups, row.RequiredGroups);
  ReadNumbers(table, Column::RequiredGroupLevels, row.RequiredGroupLevels);
  row.SkillPoints = table.IntField(Column::SkillPoints);
  row.Weapon1 = table.IntField(Column::Weapon1);
  row.Weapon2 = table.IntField(Column::Weapon2);
  row.MpPercent = table.IntField(Column::MpPercent);
  row.Mp = table.IntField(Column::Mp);
  row.HpPercent = table.IntField(Column::HpPercent);
  row.Hp = table.IntField(Column::Hp);
  row.Hidden = table.FlagField(Column::Hidden);
  row.IconPath = KeepIconPath(table.TextField(Column::Icon), texts);
  return row;
}

void TakeParameters(SkillRow& row, std::span<const std::int32_t> numbers) {
  row.Parameters = SkillParameters(numbers);
  const std::int32_t length = row.Parameters.Value(SkillTag("dura"));
  // Value answers 0 for a missing tag as well as for a real 0, so Has decides whether there is a
  // length. Lengths beyond 31 bits arrive negative and the cast restores them: -1294967296 becomes
  // 3000000000. A stored -1 leaves Duration at its default.
  if (row.Parameters.Has(SkillTag("dura")) && length != -1)
    row.Duration = static_cast<std::uint32_t>(length);
}

bool SkillParameters::Has(std::uint32_t tag) const {
  return std::find(numbers_.begin(), numbers_.end(), static_cast<std::int32_t>(tag)) !=
         numbers_.end();
}

// A view of the row's numbers, not a copy. In "dura", 5000, "efta", 3 the values of "dura" are
// just 5000. An absent tag and one without numbers both give an empty span.
std::span<const std::int32_t> SkillParameters::Values(std::uint32_t tag) const {
  auto first = std::find(numbers_.begin(), numbers_.end(), static_cast<std::int32_t>(tag));
  if (first == numbers_.end()) return {};
  ++first;
  return {first, std::find_if(first, numbers_.end(), IsTag)};
}

std::int32_t SkillParameters::Value(std::uint32_t tag, std::size_t index) const {
  const auto values = Values(tag);
  return index < values.size() ? values[index] : 0;
}

// Either wanted kind will do, and a 255 in one of them fits whatever is asked. A field without a
// number was read as 0, which matches kind 0 alone.
bool SkillRow::FitsWeapon(std::int32_t kind) const {
  const auto fits = [kind](std::int32_t wanted) { return wanted == kind || wanted == AnyWeapon; };
  return fits(Weapon1) || fits(Weapon2);
}

std::string ToText(const SkillRow& row) {
  return fmt::format("{} {} lv{}", row.Id, row.CodeName, row.Level);
}

}  // namespace gamedata
