#pragma once

#include <vector>

#include "engine/core/event.h"

namespace gamedata {
class GameDataContext;
}
namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}

namespace features {

class OwnCharacterSource;
class SkillInfo;

// Hands the windows of the character and its skills to each new HUD, and carries what the player
// raises there to the server. Owned by the app; main thread only.
class CharacterSheet {
 public:
  CharacterSheet(gamedata::GameDataContext& data, OwnCharacterSource& own, SkillInfo& skills)
      : data_(data), own_(own), skills_(skills) {}

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);

 private:
  void MakeCharacterInfo(hud::GameHud& hud);
  void MakeSkills(hud::GameHud& hud);

  gamedata::GameDataContext& data_;
  OwnCharacterSource& own_;
  SkillInfo& skills_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
