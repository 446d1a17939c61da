/*
 * Decides from two spawn records and the known enmities whether one may attack the other; monsters
 * always, other than characters never.
 */
#include "world/entities/attack_rules.h"

namespace world {

namespace {

constexpr std::uint8_t Trader = 1, Thief = 2, Hunter = 3;

bool AreJobsAtOdds(std::uint8_t own, std::uint8_t other) {
  const auto guards = [](std::uint8_t job) { return job == Trader || job == Hunter; };
  return (own == Thief && guards(other)) || (guards(own) && other == Thief);
}

}  // namespace

bool RelationRule(const net::SpawnRecord& own, const net::SpawnRecord& other,
                  const Enmity& enmity) {
  if (other.Kind == net::EntityKind::Monster) return true;
  if (other.Kind != net::EntityKind::Character) return false;
  const bool teams = own.Team != NoTeam && other.Team != NoTeam;
  // Comes before the enmities, so even Force doesn't open an attack on the own team. Different
  // teams are enough by themselves.
  if (teams && own.Team == other.Team) return false;
  return teams || CapeConflict(own.Cape, other.Cape) || AreJobsAtOdds(own.JobSuit, other.JobSuit) ||
         enmity.GuildWar || enmity.EnemyFortressSide || enmity.RecentOpponent || enmity.Force;
}

}  // namespace world
