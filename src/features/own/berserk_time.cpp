#include "features/own/berserk_time.h"

#include "features/own/own_character.h"
#include "hud/game_hud.h"
#include "net/guard/guard_values.h"

namespace features {

void BerserkTime::OnHud(hud::GameHud& hud) const {
  hud.BerserkFilterSeconds = [this] { return BerserkFilterSeconds(); };
}

int BerserkTime::BerserkFilterSeconds() const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!own || !own_.IsInWorld() || values_.Empty()) return -1;
  const auto level =
      static_cast<std::uint32_t>(net::GuardFeature::BerserkSeconds) + own->BerserkLevel;
  return values_.GuardValueOf(static_cast<net::GuardFeature>(level)).value_or(0);
}

}  // namespace features
