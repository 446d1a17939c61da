#pragma once

#include <cstdint>

#include "net/records/spawn_record.h"
#include "rules/capes.h"

namespace net {
struct OwnCharacterState;
}

// Who may strike whom. The client asks before it sends anything, the realm before it lets him.
namespace rules {

inline constexpr std::uint8_t NoTeam = 255;

constexpr bool CapeIsValid(std::uint8_t cape) {
  return cape >= 1 && cape <= CapeColors;
}
constexpr bool CapeConflict(std::uint8_t own, std::uint8_t other) {
  return CapeIsValid(own) && CapeIsValid(other) && own != other;
}

// One of the two, as everybody sees him. A cart stands for its owner.
struct Side {
  std::uint8_t Level = 0, Team = NoTeam, Cape = 0, JobSuit = 4;
  net::EntityKind Kind = net::EntityKind::Character;
};
Side SideOf(const net::SpawnRecord& one);
Side SideOf(const net::OwnCharacterState& player);

// What is between them that nobody sees.
struct Enmity {
  bool Party = false;  // one and the same
  bool GuildWar = false, EnemyFortressSide = false, RecentOpponent = false;
  bool Force = false;  // whoever it is
};

// Whether they are enemies.
bool RelationRule(const Side& own, const Side& other, const Enmity& between);

enum class Verdict : std::uint8_t { No, TooYoung, Yes };
inline constexpr std::uint16_t TooYoungToFight = 12310;  // a game message
Verdict MayAttack(const Side& own, const Side& other, const Enmity& between);

}  // namespace rules
