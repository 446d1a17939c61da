#pragma once

#include <cstdint>

#include "net/records/spawn_record.h"

// Who may be attacked, as far as the client knows: the server has the last word.
namespace world {

inline constexpr std::uint8_t NoTeam = 255, GreatestCape = 5;

constexpr bool CapeIsValid(std::uint8_t cape) {
  return cape >= 1 && cape <= GreatestCape;
}
constexpr bool CapeConflict(std::uint8_t own, std::uint8_t other) {
  return CapeIsValid(own) && CapeIsValid(other) && own != other;
}

// What only others know about the two sides.
struct Enmity {
  bool GuildWar = false, EnemyFortressSide = false, RecentOpponent = false;
  bool Force = false;  // whoever it is
};

// Both as everybody sees them.
bool RelationRule(const net::SpawnRecord& own, const net::SpawnRecord& other, const Enmity& enmity);

}  // namespace world
