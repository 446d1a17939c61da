#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/quest/quest_info_panel.h"

namespace gamedata {
class GameDataContext;
struct QuestRow;
}  // namespace gamedata
namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}

namespace features {

class GameMessages;
class OwnCharacterSource;
class QuestBook;

// Tells of the quests that have become possible, by a new level or by the one before them. Owned by
// the app; main thread only.
class NewQuests {
 public:
  static constexpr bool RunsInBackground = false;

  NewQuests(hud::HudKit& kit, const gamedata::GameDataContext& data, OwnCharacterSource& own,
            GameMessages& messages, QuestBook& book);

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void Tick();
  void OnOtherCharacter();

  // Those that begin at that level.
  void ShowQuestInfoForLevel(int level);

 private:
  void Tell(const std::vector<const gamedata::QuestRow*>& quests);
  void ForgetTaken();
  std::vector<hud::QuestInfoPanel::Row> Rows() const;

  const gamedata::GameDataContext& data_;
  OwnCharacterSource& own_;
  GameMessages& messages_;
  hud::QuestInfoPanel window_;
  hud::GameHud* hud_ = nullptr;
  engine::Subscription heard_;
  std::vector<std::uint32_t> news_;
  int level_ = 0;  // when he was last looked at; 0: not yet
};

}  // namespace features
