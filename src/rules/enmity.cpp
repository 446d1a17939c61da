/*
 * Judges whether one side may strike another. SideOf brings a spawn record or the own character
 * into the same form, RelationRule says whether the two are enemies, and MayAttack adds the party
 * and the least level.
 */
#include "rules/enmity.h"

#include "net/records/own_character.h"

namespace rules {
namespace {

constexpr std::uint8_t Trader = 1, Thief = 2, Hunter = 3;
constexpr std::uint8_t FightsFromLevel = 20;  // other players, without a cape

bool AreJobsAtOdds(std::uint8_t own, std::uint8_t other) {
  const auto guards = [](std::uint8_t job) { return job == Trader || job == Hunter; };
  return (own == Thief && guards(other)) || (guards(own) && other == Thief);
}

}  // namespace

Side SideOf(const net::SpawnRecord& one) {
  return {one.Level, one.Team, one.Cape, one.JobSuit, one.Kind};
}

Side SideOf(const net::OwnCharacterState& player) {
  // Kind keeps its default, a character.
  return {player.Level, player.Team, player.CapeKind, player.JobKind};
}

bool RelationRule(const Side& own, const Side& other, const Enmity& between) {
  if (other.Kind == net::EntityKind::Monster) return true;
  if (other.Kind != net::EntityKind::Character) return false;
  const bool teams = own.Team != NoTeam && other.Team != NoTeam;
  // The same team outweighs whatever follows, even Force; with two different teams they are
  // enemies at once.
  if (teams && own.Team == other.Team) return false;
  return teams || CapeConflict(own.Cape, other.Cape) || AreJobsAtOdds(own.JobSuit, other.JobSuit) ||
         between.GuildWar || between.EnemyFortressSide || between.RecentOpponent || between.Force;
}

Verdict MayAttack(const Side& own, const Side& other, const Enmity& between) {
  if (between.Party || !RelationRule(own, other, between)) return Verdict::No;
  // Just the striker's level counts: at 19 without a cape he may hit monsters but gets TooYoung
  // against an enemy player.
  const bool grown = CapeIsValid(own.Cape) || own.Level >= FightsFromLevel;
  return other.Kind == net::EntityKind::Monster || grown ? Verdict::Yes : Verdict::TooYoung;
}

}  // namespace rules
