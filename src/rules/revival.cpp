/*
 * Settles who counts as dead, where he may rise and what it costs him. Each way to rise ends in a
 * Rising with health and experience, and those that cost experience share PriceOfDeath. Nothing is
 * changed here: the caller has to carry the result out.
 */
#include "rules/revival.h"

#include <algorithm>

#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/own_character.h"
#include "net/records/revival.h"
#include "rules/tables.h"

namespace rules {

namespace {

constexpr std::uint8_t Dead = 2;
constexpr int LastBeginner = 10;  // level
constexpr int HealthHere = 15, HealthBySkill = 50;

// Never more than he has learned since his last level.
std::uint64_t PriceOfDeath(const net::OwnCharacterState& own, const Tables& tables) {
  // The price is a twentieth of the level's experience, rounded down. If that is 10,000 the price
  // is 500, but somebody who has only 300 loses 300.
  constexpr std::uint64_t Share = 20;
  return std::min(own.Exp, tables.ExperienceOf(own.Level) / Share);
}

}  // namespace

bool IsDead(const net::OwnCharacterState& own) {
  return own.LifeState == Dead;
}

// Up to and including level 10 the option doesn't matter.
bool MayRiseHere(const net::OwnCharacterState& own, std::uint8_t option) {
  return own.Level <= LastBeginner || option == net::ReviveOption::AlsoHere;
}

// Rising on the spot costs health instead of experience. Any other choice is treated alike and
// pays the price.
Rising RisingBy(std::uint8_t choice, const net::OwnCharacterState& own, const Tables& tables) {
  if (choice == net::ReviveChoice::Here) return {.Health = HealthHere};
  return {.Experience = PriceOfDeath(own, tables)};
}

// Help costs no experience; only the kind by skill leaves him short of 100 health.
Rising RisingByHelp(std::uint8_t kind) {
  return {.Health = kind == net::ResurrectionOffered::BySkill ? HealthBySkill : 100};
}

// The guild's own fortress goes before one of the union. The spans point to static arrays, so they
// stay valid after the return.
std::span<const FortressWay> FortressWays(bool guildOwnsIt, bool unionHoldsOne) {
  using enum FortressWay::Place;
  constexpr FortressWay Weak{"UIIT_MSG_FORT_REVIVE_PENALTY_TEXT_01", Here, HealthHere};
  constexpr FortressWay Dear{"UIIT_MSG_FORT_REVIVE_PENALTY_TEXT_02", Here, 100, true};
  // Each list names its own places first and ends with the same two ways to rise on the spot, so
  // an index means different things in different lists.
  static constexpr FortressWay Owners[] = {{"UIIT_MSG_FORT_REVIVE_TEXT_01", Gate},
                                           {"UIIT_MSG_FORT_REVIVE_TEXT_NEW_01", Courtyard},
                                           Weak,
                                           Dear},
                               Allies[] = {{"UIIT_MSG_FORT_REVIVE_TEXT_03", Post}, Weak, Dear},
                               Others[] = {{"UIIT_MSG_FORT_REVIVE_TEXT_04", Town}, Weak, Dear};
  if (guildOwnsIt) return Owners;
  if (unionHoldsOne) return Allies;
  return Others;
}

Rising RisingBy(const FortressWay& way, const net::OwnCharacterState& own, const Tables& tables) {
  return {way.Health, way.CostsExperience ? PriceOfDeath(own, tables) : 0};
}

bool CallsBack(const gamedata::SkillRow& skill) {
  constexpr std::uint32_t Calls = gamedata::SkillTag("resu");
  return skill.Parameters.Has(Calls);
}

// All three type numbers have to fit, and the row has to be an item.
bool CallsBack(const gamedata::ObjectRow& item) {
  constexpr int Stackable = 3, Scroll = 3, ToLife = 6;
  return item.AsItem() && item.TypeId2 == Stackable && item.TypeId3 == Scroll &&
         item.TypeId4 == ToLife;
}

}  // namespace rules
