#pragma once

#include <cstdint>
#include <functional>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/character/character_info_window.h"
#include "hud/windows/skills/skills_window.h"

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

// Shows who the character is and what it has learned, and carries what the player
// raises there to the server. Owned by the app; main thread only.
class CharacterSheet {
 public:
  CharacterSheet(hud::HudKit& kit, gamedata::GameDataContext& data, OwnCharacterSource& own,
                 SkillInfo& skills);

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);

 private:
  void FillCharacterInfo();
  void FillSkills();
  // What the next level costs, before it is paid for.
  void AskToLearn(const gamedata::SkillRow& skill);
  void AskToMaster(std::uint32_t mastery);
  void Ask(std::string_view nameKey, int level, std::int64_t points, std::function<void()> yes);
  void Refuse(const net::Result& answer);

  hud::HudKit& kit_;
  gamedata::GameDataContext& data_;
  OwnCharacterSource& own_;
  SkillInfo& skills_;
  net::GameSession* session_ = nullptr;
  hud::CharacterInfoWindow character_;
  hud::SkillsWindow known_;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
