#pragma once

#include <chrono>
#include <cstdint>
#include <span>
#include <string_view>

namespace gamedata {
struct ObjectRow;
struct SkillRow;
}  // namespace gamedata
namespace net {
struct OwnCharacterState;
}

// Who has fallen, and what it costs to get up again. The practice server decides by it, and so does
// the client where there is no server.
namespace rules {

class Tables;

inline constexpr std::chrono::seconds OfferLasts{30};    // of somebody who calls another one back
inline constexpr std::chrono::seconds FortressWait{15};  // before one rises where war is
// Refusals, as the game messages of skills know them.
inline constexpr std::uint16_t CannotRiseHere = 0x3024, OfferIsOver = 0x3025, HelpRefused = 0x3026;

bool IsDead(const net::OwnCharacterState& own);
// `option`: of the server; beginners always may.
bool MayRiseHere(const net::OwnCharacterState& own, std::uint8_t option);

struct Rising {
  int Health = 100;              // %
  std::uint64_t Experience = 0;  // that is lost
};
// By one of the two ways that are open everywhere.
Rising RisingBy(std::uint8_t choice, const net::OwnCharacterState& own, const Tables& tables);
Rising RisingByHelp(std::uint8_t kind);

// One of the ways where a fortress is fought about.
struct FortressWay {
  enum class Place : std::uint8_t { Gate, Courtyard, Post, Town, Here };
  std::string_view TextKey;
  Place To;
  int Health = 100;
  bool CostsExperience = false;
};
std::span<const FortressWay> FortressWays(bool guildOwnsIt, bool unionHoldsOne);
Rising RisingBy(const FortressWay& way, const net::OwnCharacterState& own, const Tables& tables);

// Whoever has fallen is called back by it.
bool CallsBack(const gamedata::SkillRow& skill);
bool CallsBack(const gamedata::ObjectRow& item);

}  // namespace rules
