/*
 * Decides whether somebody may change his cape now, and turns a refusal into the key of the text
 * to show. Nothing is changed here.
 */
#include "rules/capes.h"

#include "net/records/own_character.h"

namespace rules {

bool WearsJobSuit(const net::OwnCharacterState& own) {
  constexpr std::uint8_t FirstSuit = 1, LastSuit = 3;
  // Job kinds 0 and 4 count as no suit.
  return own.JobKind >= FirstSuit && own.JobKind <= LastSuit;
}

CapeRefusal WhyNoCape(const net::OwnCharacterState& own, const CapeWish& wish) {
  constexpr std::uint8_t Dead = 2;
  // The first reason that holds is the one told. Cape 0 passes here, so taking a cape off meets
  // the same conditions.
  if (wish.Cape > CapeColors) return CapeRefusal::Unknown;
  if (own.LifeState == Dead) return CapeRefusal::Dead;
  if (WearsJobSuit(own)) return CapeRefusal::JobSuit;
  if (wish.Fights) return CapeRefusal::Fighting;
  return wish.Changes ? CapeRefusal::Changing : CapeRefusal::None;
}

std::string_view TextKeyOf(CapeRefusal refusal) {
  switch (refusal) {
    case CapeRefusal::Dead:
      return "TVM_CAPE_DEAD";
    case CapeRefusal::JobSuit:
      return "TVM_CAPE_JOB_SUIT";
    case CapeRefusal::Fighting:
      return "TVM_CAPE_FIGHTING";
    case CapeRefusal::Changing:
      return "TVM_CAPE_CHANGING";
    case CapeRefusal::Unknown:
      return "TVM_CAPE_UNKNOWN";
    default:
      return {};
  }
}

}  // namespace rules
