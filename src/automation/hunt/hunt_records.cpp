/*
 * Brings hunting settings into their valid ranges, picks skill lists and berserk choices by sort
 * of monster, and turns settings and lists of ids into text. The Normalize methods come first in
 * use: labels, ranges and berserk choices are looked up by index without a check, so settings must
 * have been normalized before. In skill lists 0 marks an empty cell, which the list functions here
 * rely on.
 */
#include "automation/hunt/hunt_records.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "world/entities/monster_rarity.h"

namespace automation {

namespace {

// The array gives only its length: with the 11 berserk labels the index ends up within 0 to 10.
template <std::size_t Count, class Label>
void Choose(int& index, const std::array<Label, Count>&) {
  index = std::clamp(index, 0, static_cast<int>(Count) - 1);
}

}  // namespace

MonsterSort MonsterSort::Of(std::uint8_t rarity) {
  using enum MonsterType;
  // The low four bits alone pick the type, and values without a case count as General. The party
  // flag is read from the whole byte.
  const auto type = [rarity] {
    switch (rarity & 0xF) {
      case 1:
        return Champion;
      case 3:
        return Unique;
      case 4:
        return Giant;
      case 5:
      case 6:
        return Elite;
      case 7:
        return Strong;
      default:
        return General;
    }
  };
  return {type(), world::IsPartyMonster(rarity)};
}

std::string HuntRangeLabel(int index) {
  return fmt::format("{} m", HuntRanges[static_cast<std::size_t>(index)]);
}

bool BerserkIsFor(int choice, MonsterSort monster) {
  using enum MonsterType;
  constexpr int None = 0;
  constexpr MonsterSort Choices[] = {{General},     {Champion},      {Giant},
                                     {Unique},      {General, true}, {Champion, true},
                                     {Giant, true}, {Elite},         {Strong}};
  if (choice <= None) return false;
  if (choice == BerserkForAll) return true;
  // None and All have no entry, hence the 2: choice 7, "Champion (Party)", reads Choices[5], a
  // Champion of a party. The order must match BerserkLabels, and the choice must not exceed 10.
  const MonsterSort& wanted = Choices[choice - 2];
  // These come in parties too, and have no choice of their own there.
  const bool either = wanted.Type == Unique || wanted.Type == Elite || wanted.Type == Strong;
  return wanted.Type == monster.Type && (either || wanted.OfParty == monster.OfParty);
}

void PotionSettings::Normalize() {
  for (int* percent : {&HpPercent, &MpPercent, &PetHpPercent})
    *percent = std::clamp(*percent, 1, 100);
}

std::string PotionSettings::ToText() const {
  return fmt::format("on {} hp {} mp {} pet {}", engine::TruthText(On), HpPercent, MpPercent,
                     PetHpPercent);
}

void MacroSettings::Normalize() {
  AttackSkills.resize(SkillCellCount);
  BuffSkills.resize(SkillCellCount);
  // Six plain lists, then six for party variants: a party Giant has list 3 + 6 = 9. Lists without
  // cells stay so, and AttackList then falls back to AttackSkills.
  TypeSkills.resize(2 * MonsterTypes);
  for (SkillCells& list : TypeSkills)
    if (!list.empty()) list.resize(SkillCellCount);
  if (Scrolls.size() > MostBuffScrolls) Scrolls.resize(MostBuffScrolls);
  OrderIndex = std::clamp(OrderIndex, 0, 1);
  Choose(RangeIndex, HuntRanges);
  Choose(ReviveIndex, ReviveLabels);
  Choose(BerserkIndex, BerserkLabels);
  SleepMinutes = std::max(1, SleepMinutes);
  Potion.Normalize();
}

bool IsEmpty(const SkillCells& skills) {
  // Also true for a list without any cells, so an unset list and one full of zeros count alike.
  return std::ranges::all_of(skills, [](std::uint32_t skill) { return skill == 0; });
}

bool MacroSettings::HasListFor(MonsterSort monster) const {
  const std::size_t list = monster.List();
  // The size is checked because TypeSkills has no lists until Normalize has run.
  return list < TypeSkills.size() && !IsEmpty(TypeSkills[list]);
}

// Returns a reference into these settings, so it holds only while they live and their lists are
// not resized.
const SkillCells& MacroSettings::AttackList(MonsterSort monster) const {
  return HasListFor(monster) ? TypeSkills[monster.List()] : AttackSkills;
}

std::string MacroSettings::ToText() const {
  return fmt::format("range {} berserk {} revive {} attack {} buffs {}", HuntRangeLabel(RangeIndex),
                     BerserkLabels[static_cast<std::size_t>(BerserkIndex)],
                     ReviveLabels[static_cast<std::size_t>(ReviveIndex)], JoinIds(AttackSkills),
                     JoinIds(BuffSkills));
}

void PartyBuffSettings::Normalize() {
  if (Rows.size() > SkillCellCount) Rows.resize(SkillCellCount);
}

void AutoPartySettings::Normalize() {
  constexpr std::size_t Most = 16;
  if (Names.size() > Most) Names.resize(Most);
  AcceptFrom = std::clamp(AcceptFrom, 0, 2);
}

void MacroExtras::Normalize() {
  constexpr int LeastWindow = 1, LongestWindow = 3600;
  Lure.Count = std::clamp(Lure.Count, 1, 10);
  // Following wins: if both are switched on, luring is switched off.
  Lure.On = Lure.On && !Follow.On;  // he can't lead and be led
  KillSteal.Window = std::clamp(KillSteal.Window, LeastWindow, LongestWindow);
  Alerts.Actions.resize(6);
  for (int& action : Alerts.Actions) action = std::clamp(action, 0, 3);
  Stats.Plan = std::clamp(Stats.Plan, 0, 2);
  Stats.Strength = std::clamp(Stats.Strength, 0, 10);
  Stats.Intellect = std::clamp(Stats.Intellect, 0, 10);
}

void TownLoopSettings::Normalize() {
  constexpr std::size_t Rows = 6;
  FreeSlots = std::max(0, FreeSlots);
  // Short lists are filled up with rows of kind 0, which buy nothing; rows past the sixth are
  // dropped.
  Buys.resize(Rows);
  for (Purchase& row : Buys) row.Kind = std::clamp(row.Kind, 0, 6);
  // Cuts off the end, that is the points nearest the field.
  if (Path.size() > MostPoints) Path.resize(MostPoints);
  Choose(AreaRangeIndex, HuntRanges);
}

bool AddToMacroList(std::span<std::uint32_t> list, std::uint32_t id) {
  // 0 must be refused first, since as the mark of an empty cell it would use up no cell and yet
  // report success.
  if (id == 0 || std::ranges::find(list, id) != list.end()) return false;
  const auto empty = std::ranges::find(list, 0u);
  if (empty == list.end()) return false;
  *empty = id;
  return true;
}

void FillUintsFromText(std::vector<std::uint32_t>& list, std::optional<std::string_view> text) {
  // Numbers are added behind what the list holds already, so a caller who wants to replace it
  // clears it first.
  if (!text) return;
  for (const std::string_view part : engine::Split(*text, ','))
    if (const auto number = engine::ParseInteger<std::uint32_t>(engine::Trim(part)))
      list.push_back(*number);
}

std::string JoinIds(std::span<const std::uint32_t> list) {
  std::string text;
  // The comma depends on the text so far, not on the position: 0, 12, 0, 5 gives "12,5". Where the
  // empty cells were is lost.
  for (const std::uint32_t id : list)
    if (id != 0) text += (text.empty() ? "" : ",") + std::to_string(id);
  return text;
}

}  // namespace automation
