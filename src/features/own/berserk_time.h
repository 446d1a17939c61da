#pragma once

#include "hud/panels/berserk/berserk_panel.h"

namespace net {
class GuardValueTable;
}

namespace features {

class OwnCharacterSource;

// Shows how much rage the own character has gathered, and how it burns: for how long the guard
// decides by its level. Owned by the app.
class BerserkTime {
 public:
  BerserkTime(hud::HudKit& kit, const net::GuardValueTable& values, OwnCharacterSource& own);

 private:
  int BerserkFilterSeconds() const;

  const net::GuardValueTable& values_;
  OwnCharacterSource& own_;
  hud::BerserkPanel panel_;
};

}  // namespace features
