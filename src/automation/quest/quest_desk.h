#pragma once

#include <cstdint>
#include <string>

#include "engine/core/event.h"
#include "hud/windows/quest/auto_quest_panel.h"

namespace engine {
class Preferences;
}
namespace features {
class GameMessages;
class OwnCharacterSource;
class QuestBook;
}  // namespace features
namespace gamedata {
class GameDataContext;
}
namespace hud {
class GameHud;
class HudKit;
}  // namespace hud
namespace net {
class GameSession;
}

namespace automation {

class AutoHunt;
class AutoQuest;
class MapWalker;

// What the player says and sees of quests that go on by themselves: the buttons of their windows,
// and what he has chosen on this device. Owned by the app; main thread only.
class QuestDesk {
 public:
  static constexpr bool RunsInBackground = false;

  struct Services {
    AutoQuest& Run;
    AutoHunt& Hunt;
    MapWalker& Walker;
    hud::HudKit& Kit;
    const gamedata::GameDataContext& Data;
    features::OwnCharacterSource& Own;
    features::GameMessages& Messages;
    features::QuestBook& Book;
    engine::Preferences& Stored;
  };
  explicit QuestDesk(const Services& services) : services_(services) {}

  // The walk button: asks before he goes, or says why he can't.
  void QuestWalkAction(std::uint32_t quest);
  enum class Way : std::uint8_t { OnFoot, ByScroll, Ask };
  void DrawQuestInfoGo(std::uint32_t quest, Way way);
  // To a place that one of its goals names. False: there is none, which is said.
  bool WalkToQuestPlace(std::uint32_t quest, int goal);

  using Choice = hud::AutoQuestPanel::Choice;
  bool Has(Choice choice) const;
  void Choose(Choice choice, bool on, std::uint32_t quest = 0);  // and begins with that one, if any

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void Tick();

 private:
  void Go(std::uint32_t quest, bool hunts);
  hud::AutoQuestPanel::State Now() const;
  std::string Doing() const;
  void Start(std::uint32_t quest);  // 0: with any that he has

  Services services_;
  engine::Subscription heard_;
};

}  // namespace automation
