#include "rules/capes.h"

#include "net/records/own_character.h"

namespace rules {

CapeRefusal WhyNoCape(const net::OwnCharacterState& own, const CapeWish& wish) {
  constexpr std::uint8_t Dead = 2, FirstSuit = 1, LastSuit = 3;
  if (wish.Cape > CapeColors) return CapeRefusal::Unknown;
  if (own.LifeState == Dead) return CapeRefusal::Dead;
  if (own.JobKind >= FirstSuit && own.JobKind <= LastSuit) return CapeRefusal::JobSuit;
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
