/*
 * Works out a character's numbers from level, raised points and worn things, and turns attack and
 * defence into damage. StatsOf gathers everything into one record; AttackOf and DefenceOf pick the
 * physical or magical side of such a record. Those without a record get theirs from AttackOfLevel
 * and DefenceOfLevel, and DamageOf sets an attack against a defence.
 */
#include "rules/strength.h"

#include <algorithm>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/look_rows.h"
#include "gamedata/tables/mastery_table.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/bag_rules.h"
#include "rules/tables.h"
#include "rules/trade.h"

namespace rules {
namespace {

// Each plus makes it a twentieth better.
int WithPlus(int value, int plus) {
  // Whole numbers only, with at least 1 for each plus: 50 with +3 gives 50 + 3 * 2 = 56, and 10
  // with +3 gives 13. A value of 0 stays 0, so a plus can't give a thing an attack or defence that
  // it lacks.
  return value > 0 ? value + plus * std::max(1, value / 20) : 0;
}

// What alchemy, sockets and its makers have put into a worn thing.
void AddOptions(const net::InventoryItem& item, const gamedata::ReferenceData& data,
                net::OwnStats& stats) {
  const auto add = [&](std::uint32_t id, std::uint32_t value) {
    const auto* option = data.MagicOptions->Find(id);
    const std::string_view code = option ? option->Code : "";
    // Options with other codes, or with an unknown id, change nothing. The value is capped before
    // it is added, so the sum can't wrap, and the sum is capped again for the 16-bit field: 65530
    // and 10 give 65535.
    if (std::uint16_t* raised = code == "MATTR_STR"   ? &stats.Strength
                                : code == "MATTR_INT" ? &stats.Intelligence
                                : code == "MATTR_HR"  ? &stats.HitRatio
                                : code == "MATTR_ER"  ? &stats.ParryRatio
                                                      : nullptr)
      *raised = static_cast<std::uint16_t>(std::min(*raised + std::min(value, 0xFFFFu), 0xFFFFu));
  };
  for (const net::ItemOption& option : item.MagicOptions) add(option.Id, option.Value);
  for (const net::ItemOption& option : item.Blues) add(option.Id, option.Value);
  for (const net::ItemSocket& socket : item.Sockets) add(socket.Option, socket.Value);
}

}  // namespace

net::OwnStats StatsOf(const net::OwnCharacterState& own, const Tables& tables,
                      const RaisedStats& raised) {
  // At level 10 somebody is born with 30 of each and gets 40 for his attacks.
  const int level = own.Level, born = 20 + level, ofLevel = 4 * level;
  net::OwnStats stats;
  stats.Strength = static_cast<std::uint16_t>(born + raised.Strength);
  stats.Intelligence = static_cast<std::uint16_t>(born + raised.Intelligence);
  stats.HitRatio = stats.ParryRatio = static_cast<std::uint16_t>(20 + level);
  Attack physical, magical;
  int defence = DefenceOfLevel(level), magicalDefence = defence;
  for (const net::InventoryItem& item : own.Inventory) {
    const gamedata::ObjectRow* row =
        item.Slot < net::FirstBagSlot ? tables.Data().ObjectById(item.RefId) : nullptr;
    // A broken thing is left out as a whole: its attack, defence and options are all lost.
    if (!row || !row->AsItem() || (WearsOut(*row) && item.Durability == 0)) continue;
    const gamedata::ItemDetails& details = *row->AsItem();
    if (item.Slot == net::WeaponSlot) {
      const auto& steel = details.PhysicalAttack;
      // Few weapons are made for spells; the others help as much as they can.
      const auto& force = details.MagicalAttack.Max > 0 ? details.MagicalAttack : steel;
      physical = {WithPlus(steel.Min, item.PlusLevel), WithPlus(steel.Max, item.PlusLevel)};
      magical = {WithPlus(force.Min, item.PlusLevel), WithPlus(force.Max, item.PlusLevel)};
    }
    // Any worn thing may add defence, the weapon too; only the attack is tied to the weapon's
    // slot.
    defence += WithPlus(details.PhysicalDefence, item.PlusLevel);
    magicalDefence += WithPlus(details.MagicalDefence, item.PlusLevel);
    AddOptions(item, tables.Data(), stats);
  }
  constexpr int MostDefence = 0xFFFF;
  // Read only after the loop, because options of any worn thing may still raise them.
  const int strength = stats.Strength, wit = stats.Intelligence;
  // At level 10 with 5 raised points and a plain weapon of 20 to 30, without options, this is 40 +
  // 35 + 20 = 95, and 105 at most.
  stats.PhysicalAttackMin = static_cast<std::uint32_t>(ofLevel + strength + physical.Least);
  stats.PhysicalAttackMax = static_cast<std::uint32_t>(ofLevel + strength + physical.Most);
  stats.MagicalAttackMin = static_cast<std::uint32_t>(ofLevel + wit + magical.Least);
  stats.MagicalAttackMax = static_cast<std::uint32_t>(ofLevel + wit + magical.Most);
  // Summed as int and capped here, since the field holds 16 bits and a bare cast would wrap to a
  // small number.
  stats.PhysicalDefence = static_cast<std::uint16_t>(std::min(defence, MostDefence));
  stats.MagicalDefence = static_cast<std::uint16_t>(std::min(magicalDefence, MostDefence));
  stats.MaxHp = own.MaxHp;
  stats.MaxMp = own.MaxMp;
  stats.PhysicalBalance = stats.MagicalBalance = 80;
  return stats;
}

bool IsOfForce(const gamedata::SkillRow& skill, const Tables& tables) {
  // Only the first mastery of the skill decides; an unknown one makes the blow physical.
  const gamedata::MasteryRow* mastery = tables.Data().Masteries->Find(skill.Masteries[0]);
  return mastery && mastery->Tab == 1;
}

Attack AttackOf(const net::CharacterStats& stats, bool force) {
  return force ? Attack{static_cast<int>(stats.MagicalAttackMin),
                        static_cast<int>(stats.MagicalAttackMax)}
               : Attack{static_cast<int>(stats.PhysicalAttackMin),
                        static_cast<int>(stats.PhysicalAttackMax)};
}

int DefenceOf(const net::CharacterStats& stats, bool force) {
  return force ? stats.MagicalDefence : stats.PhysicalDefence;
}

Attack AttackOfLevel(int level, bool serves) {
  // At level 10 a servant strikes for 72 to 93, anybody else for 35 to 40.
  return serves ? Attack{22 + 5 * level, 33 + 6 * level} : Attack{5 + 3 * level, 10 + 3 * level};
}

int DefenceOfLevel(int level) {
  return 2 * level;
}

int DamageOf(int attack, int defence) {
  // The blow shrinks by the share that attack has in attack plus defence: 100 against 0 leaves
  // 100, against 100 leaves 50, against 300 leaves 25. The inner bound prevents a division by
  // zero, the outer one keeps at least 1.
  return std::max(1, attack * attack / std::max(1, attack + defence));
}

}  // namespace rules
