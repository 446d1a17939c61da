/*
 * Feeds the berserk panel with the seconds that the guard allows at the own character's berserk
 * level.
 */
#include "features/own/berserk_time.h"

#include "features/own/own_character.h"
#include "hud/hud_kit.h"
#include "net/guard/guard_values.h"
#include "net/session/game_session.h"

namespace features {

BerserkTime::BerserkTime(hud::HudKit& kit, const net::GuardValueTable& values,
                         OwnCharacterSource& own)
    : values_(values), own_(own), panel_(kit) {
  panel_.BerserkFilterSeconds = [this] { return BerserkFilterSeconds(); };
  kit.Show(panel_);
}

int BerserkTime::BerserkFilterSeconds() const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  // Here -1 means that nothing can be said yet, unlike the 0 for a level without a value.
  if (!own || !own_.Session().IsOnline() || values_.Empty()) return -1;
  // The features must follow each other by level: level 2 reads the one two after BerserkSeconds.
  const auto level =
      static_cast<std::uint32_t>(net::GuardFeature::BerserkSeconds) + own->BerserkLevel;
  return values_.GuardValueOf(static_cast<net::GuardFeature>(level)).value_or(0);
}

}  // namespace features
