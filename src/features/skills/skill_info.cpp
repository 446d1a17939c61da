/*
 * Turns skill rows into lines for tips, and finds rows by group and level. The tip is built up in
 * sections: name, description and effects first, then figures, then needs inked by whether the
 * character meets them. LevelLines and NeedLines give some of these sections alone. Lookups by
 * group use levels_, a cache of row pointers that is refilled when the generation of the game data
 * changes; methods that reach it are therefore not const.
 */
#include "features/skills/skill_info.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>

#include "features/items/item_info.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/mastery_table.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_table.h"
#include "gamedata/texts/format_game_text.h"
#include "gamedata/texts/game_text.h"
#include "hud/kit/short_text.h"
#include "hud/kit/skin_painter.h"
#include "net/records/own_character.h"
#include "rules/skill_use.h"

namespace features {

using gamedata::SkillRow;
using hud::InfoLine;
using enum hud::InfoLine::Kind;

namespace {

// Soldiers that are called have a rank in place of a level.
bool IsSoldier(std::string_view nameKey) {
  // A beginning covers every key that continues it, while the names below must match in full.
  constexpr std::array<std::string_view, 4> Beginnings{
      "SN_SKILL_ASSAULTING_SOILDER", "SN_SKILL_ELITE_ASSAULTING_SOILDER", "SN_SKILL_CENTURION",
      "SN_SKILL_ASSAULTING_LEADER"};
  constexpr std::array<std::string_view, 8> Names{
      "SN_SKILL_ELITE_IMPERIAL_GUARD",     "SN_SKILL_COMBAT_COMMANDER",
      "SN_SKILL_MALL_PET_SKILL_COLD",      "SN_SKILL_MALL_PET_SKILL_FIRE",
      "SN_SKILL_MALL_PET_SKILL_LIGHTNING", "SN_SKILL_MALL_PET_WATCH_CHULHYEN",
      "SN_SKILL_MALL_PET_WATCH_AGOL",      "SN_SKILL_MALL_PET_GROWTH_POTION"};
  return std::ranges::any_of(Beginnings, [&](auto begin) { return nameKey.starts_with(begin); }) ||
         std::ranges::find(Names, nameKey) != Names.end();
}

// The kinds of weapons that a skill is for, in the language of the game; empty: any will do.
std::string WeaponsOf(const gamedata::GameDataContext& data, const SkillRow& skill) {
  // A row that fits even kind -1 asks for no weapon, so there is nothing to list.
  if (skill.FitsWeapon(-1)) return {};
  std::string names;
  std::string_view before;
  for (const std::int32_t kind : {skill.Weapon1, skill.Weapon2}) {
    const std::string_view name = WeaponKindName(kind);
    // Kinds without a name are skipped, and two kinds that share a name are listed once.
    if (name.empty() || name == before) continue;
    names += (names.empty() ? "" : ", ") + std::string(hud::WordOf(data, name));
    before = name;
  }
  return names;
}

// The format drops needless zeros: 1500 gives 1.5 and 2000 gives 2, each followed by the word for
// seconds.
std::string Seconds(const gamedata::GameDataContext& data, std::int64_t milliseconds) {
  return fmt::format("{:g} {}", static_cast<double>(milliseconds) / 1000,
                     data.LookUpTextOr("PARAM_SECOND", "s"));
}

// The letters that the number stands for; empty: it is a value.
std::string TagOf(std::uint32_t number) {
  std::string letters;
  // Reads the four bytes from the highest down. 0x0000667A skips its two leading zeros and gives
  // "fz". A zero after the first letter, or a byte that is neither a small letter nor a digit,
  // makes the whole number a value.
  for (int shift = 24; shift >= 0; shift -= 8) {
    const auto letter = static_cast<char>(number >> shift & 0xFF);
    if (letter == 0 && letters.empty()) continue;
    if ((letter < 'a' || letter > 'z') && (letter < '0' || letter > '9')) return {};
    letters += letter;
  }
  // A small number can look like a single letter, as 53 is the code of '5'. So one letter alone
  // counts as a value.
  return letters.size() > 1 ? letters : std::string();
}

// The group fills the upper 32 bits and the level the lower ones, so no two pairs share a key:
// group 2 at level 3 gives 0x200000003. The cast keeps a negative level from spilling into the
// group's half.
constexpr std::uint64_t KeyOf(std::uint32_t group, int level) {
  return std::uint64_t{group} << 32 | static_cast<std::uint32_t>(level);
}

}  // namespace

// The cached pointers lead into the skill table, so the generation must be compared before any
// lookup, or they could outlive their rows. If two rows share group and level, the first one
// stays.
const SkillRow* SkillInfo::SkillByIdAndLevel(std::uint32_t group, int level) {
  if (generation_ != data_.Generation()) {
    generation_ = data_.Generation();
    levels_.clear();
    for (const SkillRow& row : data_.Data().Skills->All())
      levels_.try_emplace(KeyOf(row.Group, row.Level), &row);
  }
  const auto found = levels_.find(KeyOf(group, level));
  return found == levels_.end() ? nullptr : found->second;
}

// Takes the level already reached, not the row's own: 3 asks for level 4, and the last level gives
// null. Rows with group 0 have no group number to look up, so they are matched by GroupCode in a
// walk through the whole table.
const SkillRow* SkillInfo::NextSkillLevelRow(const Skill& skill, int level) {
  if (skill.Group != 0) return SkillByIdAndLevel(skill.Group, level + 1);
  for (const SkillRow& row : data_.Data().Skills->All())
    if (row.GroupCode == skill.GroupCode && row.Level == level + 1) return &row;
  return nullptr;
}

std::vector<InfoLine> SkillInfo::SkillTipLines(const Skill& skill) const {
  std::string name(data_.LookUpTextOr(skill.NameKey, ""));
  if (!IsSoldier(skill.NameKey))
    name += fmt::format(" {} {}", hud::WordOf(data_, "Lv"), skill.Level);
  std::vector<InfoLine> lines{{.Is = Name, .Text = std::move(name)}, {.Is = Rule}};
  const std::string_view about = data_.LookUpTextOr(skill.DescriptionKey, "");
  if (!about.empty()) {
    lines.push_back({.Text = gamedata::ParseGameText(about).Text, .Ink = hud::ink::Second});
    lines.push_back({.Is = Rule});
  }
  AddEffects(lines, skill);
  // Each section closes with a rule, which is left dangling when no effects follow. The name line
  // is always there, so back() has something to read.
  if (lines.back().Is == Rule) lines.pop_back();
  return lines;
}

namespace {

// Its number says for how long.
bool BringsState(std::string_view tag) {
  // For these tags AddEffects writes the values as seconds: 5000 under "stun" is shown as 5, not
  // as 5000.
  constexpr std::array<std::string_view, 6> States{"fz", "bu", "ps", "es", "slow", "stun"};
  return std::ranges::find(States, tag) != States.end();
}

}  // namespace

void SkillInfo::AddEffects(std::vector<InfoLine>& lines, const Skill& skill) const {
  const auto add = [&](std::string_view word, std::string value) {
    lines.push_back(
        {.Is = Pair, .Text = std::string(hud::WordOf(data_, word)), .Value = std::move(value)});
  };
  if (skill.Duration > 0)
    add("Lasts", std::string(std::string_view(
                     hud::CountdownText(static_cast<double>(skill.Duration) / 1000))));
  // Whatever the row says, as far as the game has words for it.
  const auto numbers = skill.Parameters.All();
  // Tags and their values stand in one list. A number gives a line only if it reads as a tag and
  // the game has a text for that tag, so a value that happens to look like letters is mostly
  // passed over here.
  for (const std::int32_t number : numbers) {
    const std::string tag = TagOf(static_cast<std::uint32_t>(number));
    if (tag.empty()) continue;
    const std::string_view text = data_.LookUpTextOr("PARAM_" + tag, "");
    if (text.empty()) continue;
    std::vector<gamedata::TextValue> values;
    // Fetches the values that belong to the tag, to be filled into its text in their order.
    for (const std::int32_t value : skill.Parameters.Values(static_cast<std::uint32_t>(number)))
      values.emplace_back(BringsState(tag) ? Seconds(data_, value) : std::to_string(value));
    lines.push_back({.Text = gamedata::FormatGameText(text, values), .Ink = hud::ink::Fine});
  }
}

// Figures of 0 or less are left out, and so is a single hit, so a skill may add no line at all.
// Callers that put a rule before the figures must allow for that.
void SkillInfo::AddFigures(std::vector<InfoLine>& lines, const Skill& skill) const {
  const auto add = [&](std::string_view word, std::string value) {
    lines.push_back(
        {.Is = Pair, .Text = std::string(hud::WordOf(data_, word)), .Value = std::move(value)});
  };
  if (skill.Mp > 0) add("Mana", fmt::format("{}", skill.Mp));
  if (skill.CastTime > 0) add("Cast", Seconds(data_, skill.CastTime));
  if (skill.Cooldown > 0) add("Cooldown", Seconds(data_, skill.Cooldown));
  if (skill.Hits > 1) add("Hits", fmt::format("{}", skill.Hits));
  if (skill.Reach > 0) add("Range", fmt::format("{}", skill.Reach));
  if (skill.GroundRadius > 0) add("Radius", fmt::format("{}", skill.GroundRadius));
}

std::vector<InfoLine> SkillInfo::LevelLines(const Skill& skill) const {
  std::vector<InfoLine> lines;
  AddEffects(lines, skill);
  AddFigures(lines, skill);
  return lines;
}

std::vector<InfoLine> SkillInfo::NeedLines(const Skill& skill, const net::OwnCharacterState& own) {
  std::vector<InfoLine> lines;
  AddNeeds(lines, skill, own);
  return lines;
}

void SkillInfo::AddNeeds(std::vector<InfoLine>& lines, const Skill& skill,
                         const net::OwnCharacterState& own) {
  const auto need = [&](std::string text, bool met) {
    lines.push_back(
        {.Is = Note, .Text = std::move(text), .Ink = met ? hud::ink::Good : hud::ink::Bad});
  };
  // Masteries and MasteryLevels belong together by index. A mastery that isn't in the table, or
  // that asks for no level, adds no line; one that the character doesn't have counts as not met.
  for (std::size_t i = 0; i < skill.Masteries.size(); ++i) {
    const auto* mastery = data_.Data().Masteries->Find(skill.Masteries[i]);
    if (!mastery || skill.MasteryLevels[i] <= 0) continue;
    const auto known = std::ranges::find(own.Masteries, mastery->Id, &net::MasteryLevel::Mastery);
    need(fmt::format("{} {}", data_.LookUpText(mastery->NameKey), skill.MasteryLevels[i]),
         known != own.Masteries.end() && known->Level >= skill.MasteryLevels[i]);
  }
  for (std::size_t i = 0; i < skill.RequiredGroups.size(); ++i) {
    const auto group = static_cast<std::uint32_t>(skill.RequiredGroups[i]);
    // A required level below 1 is read as 1. Group 0 and a level without a row add no line.
    const int level = std::max(1, skill.RequiredGroupLevels[i]);
    const Skill* wanted = group == 0 ? nullptr : SkillByIdAndLevel(group, level);
    if (!wanted) continue;
    need(fmt::format("{} {}", data_.LookUpText(wanted->NameKey), level),
         std::ranges::any_of(own.Skills, [&](std::uint32_t id) {
           // The character's skills are ids, so each is looked up for its group and level. A
           // higher level will do as well: level 5 meets a need for level 3.
           const Skill* known = data_.Data().SkillById(id);
           return known && known->Group == group && known->Level >= level;
         }));
  }
  // All the fitting kinds share one line, which is good as soon as the worn weapon fits the row.
  if (const std::string weapons = WeaponsOf(data_, skill); !weapons.empty())
    need(weapons, skill.FitsWeapon(rules::WornWeaponKind(own, data_.Data())));
  // What is learned already costs nothing any more.
  const bool learned = std::ranges::find(own.Skills, skill.Id) != own.Skills.end();
  // The test for more than 0 must come before the cast below, which would turn a negative cost
  // into a huge one.
  if (!learned && skill.SkillPoints > 0)
    need(fmt::format("{} {}", hud::WordOf(data_, "Skill points"), skill.SkillPoints),
         own.SkillPoints >= static_cast<std::uint32_t>(skill.SkillPoints));
}

std::vector<InfoLine> SkillInfo::SkillInfoLines(const Skill& skill,
                                                const net::OwnCharacterState* own) {
  std::vector<InfoLine> lines = SkillTipLines(skill);
  // The rule goes in first and is taken back if nothing follows it. With 4 lines before, 5
  // afterwards means that only the rule was added. The needs below are handled in the same way.
  const std::size_t before = lines.size();
  lines.push_back({.Is = Rule});
  AddFigures(lines, skill);
  if (lines.size() == before + 1) lines.pop_back();
  if (own) {
    const std::size_t end = lines.size();
    lines.push_back({.Is = Rule});
    AddNeeds(lines, skill, *own);
    if (lines.size() == end + 1) lines.pop_back();
  }
  return lines;
}

}  // namespace features
