#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "hud/panels/quests/tracked_quests.h"
#include "hud/windows/quest/quest_window.h"

namespace engine {
class Preferences;
}
namespace gamedata {
class GameDataContext;
struct QuestRow;
}  // namespace gamedata
namespace hud {
class GameHud;
}
namespace net {
struct OwnCharacterState;
struct QuestChanged;
struct QuestEntry;
struct QuestTalk;
struct QuestText;
class GameSession;
}  // namespace net

namespace features {

class GameMessages;
class NpcMenu;
class OwnCharacterSource;

// The quests of the own character, in their window and beside the minimap. What has been done for
// them only the server counts. Which ones are tracked is kept for each character. Owned by the app;
// main thread only.
class QuestBook {
 public:
  static constexpr bool RunsInBackground = true;

  struct Services {
    hud::HudKit& Kit;
    const gamedata::GameDataContext& Data;
    OwnCharacterSource& Own;
    GameMessages& Messages;
    NpcMenu& Menu;
    engine::Preferences& Stored;
  };
  explicit QuestBook(const Services& services);

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void Tick(double now);
  void Check() const;
  void OnOtherCharacter();

  const std::vector<std::uint32_t>& Tracked() const { return tracked_; }
  std::uint32_t OnMap() const { return onMap_; }  // whose place was shown there last; 0: none
  bool IsTracked(std::uint32_t quest) const;
  void Track(std::uint32_t quest, bool on);
  void ShowQuestOnMap(std::uint32_t quest);
  void AskGiveUp(std::uint32_t quest);
  hud::QuestWindow& Window() { return window_; }

 private:
  void FillWindow();
  void HearChange(const net::QuestChanged& change);
  void HearTalk(const net::QuestTalk& talk);
  void HearText(const net::QuestText& text);
  void Refresh();
  std::vector<hud::QuestWindow::Quest> List() const;
  hud::QuestLines LinesOf(const net::QuestEntry& entry, const gamedata::QuestRow* row) const;
  hud::QuestWindow::Quest PageOf(const net::QuestEntry& entry) const;
  void AddRewards(const gamedata::QuestRow& row, hud::QuestWindow::Quest& page) const;
  std::string StoredUnder() const;  // of the character who plays
  void ReadTracked();
  void SaveTracked() const;

  Services services_;
  hud::QuestWindow window_;
  hud::TrackedQuests tracker_;
  hud::GameHud* hud_ = nullptr;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::string whose_;
  std::vector<std::uint32_t> tracked_;
  std::uint32_t onMap_ = 0;
  std::uint32_t talkedAbout_ = 0;  // by the window's button; its page comes without a reward
  std::uint32_t generation_ = 0;
  bool changed_ = true;
  double now_ = 0, asked_ = 0;  // for the reward
};

}  // namespace features
