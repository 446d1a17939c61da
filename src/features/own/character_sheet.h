#pragma once

#include <cstdint>
#include <functional>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/handle.h"

namespace gamedata {
class GameDataContext;
struct SkillRow;
}  // namespace gamedata
namespace hud {
class GameHud;
}
namespace net {
class GameSession;
struct Result;
}  // namespace net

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
  // What the next level costs, before it is paid for.
  void AskToLearn(const gamedata::SkillRow& skill);
  void AskToMaster(std::uint32_t mastery);
  void Ask(std::string_view nameKey, int level, std::int64_t points, std::function<void()> yes);
  void Refuse(const net::Result& answer);

  gamedata::GameDataContext& data_;
  OwnCharacterSource& own_;
  SkillInfo& skills_;
  net::GameSession* session_ = nullptr;
  engine::Handle<hud::GameHud> hud_;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
