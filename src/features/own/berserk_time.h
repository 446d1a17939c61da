#pragma once

namespace hud {
class GameHud;
}
namespace net {
class GuardValueTable;
}

namespace features {

class OwnCharacterSource;

// Tells each new HUD how long the own character stays berserk, which the guard decides by its
// level. Owned by the app.
class BerserkTime {
 public:
  BerserkTime(const net::GuardValueTable& values, OwnCharacterSource& own)
      : values_(values), own_(own) {}

  void OnHud(hud::GameHud& hud) const;

 private:
  int BerserkFilterSeconds() const;

  const net::GuardValueTable& values_;
  OwnCharacterSource& own_;
};

}  // namespace features
