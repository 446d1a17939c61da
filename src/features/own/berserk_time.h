#pragma once

namespace hud {
class HudKit;
}
namespace net {
class GuardValueTable;
}

namespace features {

class OwnCharacterSource;

// Tells the HUD how long the own character stays berserk, which the guard decides by its
// level. Owned by the app.
class BerserkTime {
 public:
  BerserkTime(hud::HudKit& kit, const net::GuardValueTable& values, OwnCharacterSource& own);

 private:
  int BerserkFilterSeconds() const;

  const net::GuardValueTable& values_;
  OwnCharacterSource& own_;
};

}  // namespace features
