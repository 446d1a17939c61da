/*
 * Turns a key and a value, both given as text, into one change of the settings. ApplyMacroKey
 * finds the key in a table, whose row hands the matching field to a reader for that kind of value.
 * A reader writes its field only after the whole text has proved good, so a refused value leaves
 * the settings as they were. Names of skills and items go through the two functions that the
 * caller passes in.
 */
#include "automation/hunt/settings_keys.h"

#include <algorithm>
#include <fmt/format.h>
#include <iterator>
#include <span>

#include "automation/hunt/hunt_records.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace automation {

namespace {

using engine::EqualIgnoringCase;

// Refers to the caller's functions without owning them, so it must not outlive the call of
// ApplyMacroKey that builds it.
struct Value {
  std::string_view Text;
  const ResolveId& Skill;
  const ResolveId& Item;
};

// Each answers false for a value that it can't have.
bool Take(SkillCells& cells, const Value& value) {
  // Collected apart from `cells`, so that a bad name in the middle of the list doesn't leave half
  // of it behind. For "none" nothing is added, and the fresh list replaces the old one.
  SkillCells taken(SkillCellCount);
  if (!EqualIgnoringCase(value.Text, "none"))
    for (const std::string_view part : engine::Split(value.Text, ','))
      if (!AddToMacroList(taken, value.Skill(engine::Trim(part)))) return false;
  cells = std::move(taken);
  return true;
}

bool Take(bool& flag, const Value& value) {
  const bool on = EqualIgnoringCase(value.Text, "on") || EqualIgnoringCase(value.Text, "true") ||
                  value.Text == "1";
  const bool off = EqualIgnoringCase(value.Text, "off") || EqualIgnoringCase(value.Text, "false") ||
                   value.Text == "0";
  // Two tests rather than one, because a word that is neither on nor off must be refused instead
  // of counting as off.
  if (on || off) flag = on;
  return on || off;
}

bool TakePercent(int& percent, const Value& value) {
  const auto number = engine::ParseInteger<int>(value.Text);
  if (!number || *number < 1 || *number > 100) return false;
  percent = *number;
  return true;
}

bool TakeItem(std::uint32_t& item, const Value& value) {
  // 0 has two meanings here: the item that "none" stores, and the answer for a name that isn't
  // known. Hence the word is compared again before 0 is refused.
  const std::uint32_t found = EqualIgnoringCase(value.Text, "none") ? 0 : value.Item(value.Text);
  if (found == 0 && !EqualIgnoringCase(value.Text, "none")) return false;
  item = found;
  return true;
}

bool TakeLabel(int& index, std::span<const std::string_view> labels, const Value& value) {
  // A label goes before a number, which counts from 0. With three labels, "2" takes the last one
  // and "3" is refused.
  const auto found = std::ranges::find_if(
      labels, [&](std::string_view label) { return EqualIgnoringCase(label, value.Text); });
  const auto number = found != labels.end()
                          ? std::optional(static_cast<int>(found - labels.begin()))
                          : engine::ParseInteger<int>(value.Text);
  if (!number || *number < 0 || *number >= static_cast<int>(labels.size())) return false;
  index = *number;
  return true;
}

bool TakeRange(int& index, const Value& value) {
  // "20m", "20 m" and "20" all come out as 20; only a small m is cut off.
  std::string_view metres = value.Text;
  if (metres.ends_with('m')) metres = engine::Trim(metres.substr(0, metres.size() - 1));
  const auto number = engine::ParseInteger<int>(metres);
  // What is stored is the position in `HuntRanges`, not the metres. A distance that isn't in that
  // list is refused, not rounded to the next one.
  const auto found = std::ranges::find(HuntRanges, number.value_or(0));
  if (found == HuntRanges.end()) return false;
  index = static_cast<int>(found - HuntRanges.begin());
  return true;
}

// A plain function pointer suffices, since the lambdas in the table capture nothing; that also
// lets the table be constexpr.
struct Key {
  std::string_view Name;
  bool (*Take)(MacroSettings&, const Value&);
};
// A new setting needs only a row here, as lookup and the list of names both read this table. For
// `Take`, the type of the field decides which overload runs: a list of skills or a switch.
constexpr Key Keys[] = {
    {"attack", [](auto& one, auto& value) { return Take(one.AttackSkills, value); }},
    {"buffs", [](auto& one, auto& value) { return Take(one.BuffSkills, value); }},
    {"range", [](auto& one, auto& value) { return TakeRange(one.RangeIndex, value); }},
    {"berserk",
     [](auto& one, auto& value) { return TakeLabel(one.BerserkIndex, BerserkLabels, value); }},
    {"revive",
     [](auto& one, auto& value) { return TakeLabel(one.ReviveIndex, ReviveLabels, value); }},
    {"centre", [](auto& one, auto& value) { return Take(one.ReturnToCentre, value); }},
    {"fightback", [](auto& one, auto& value) { return Take(one.FightBack, value); }},
    {"loot", [](auto& one, auto& value) { return Take(one.PickLoot, value); }},
    {"sleep", [](auto& one, auto& value) { return Take(one.SleepMode, value); }},
    {"potion", [](auto& one, auto& value) { return Take(one.Potion.On, value); }},
    {"hp", [](auto& one, auto& value) { return TakePercent(one.Potion.HpPercent, value); }},
    {"mp", [](auto& one, auto& value) { return TakePercent(one.Potion.MpPercent, value); }},
    {"pethp", [](auto& one, auto& value) { return TakePercent(one.Potion.PetHpPercent, value); }},
    {"hpitem", [](auto& one, auto& value) { return TakeItem(one.Potion.HpItem, value); }},
    {"mpitem", [](auto& one, auto& value) { return TakeItem(one.Potion.MpItem, value); }},
};

}  // namespace

std::string MacroKeyNames() {
  std::string names;
  for (const Key& key : Keys) names.append(names.empty() ? "" : ", ").append(key.Name);
  return names;
}

std::optional<std::string> ApplyMacroKey(MacroSettings& settings, std::string_view name,
                                         std::string_view value, const ResolveId& skill,
                                         const ResolveId& item) {
  // The key is matched without regard to case, but the messages below repeat it as the caller
  // wrote it.
  const auto key = std::ranges::find_if(
      Keys, [name](const Key& known) { return EqualIgnoringCase(known.Name, name); });
  if (key == std::end(Keys)) return fmt::format("unknown key {}", name);
  if (!key->Take(settings, {value, skill, item}))
    return fmt::format("bad value {} for {}", value, name);
  return std::nullopt;
}

}  // namespace automation
