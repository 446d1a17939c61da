#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/npc/npc_window.h"
#include "net/records/quest_talks.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
}

namespace features {

class NpcMenu;
class NpcTalk;
class OwnCharacterSource;

// What somebody of the town says about his quests, page by page, in the window of the talk. Owned
// by the app; main thread only.
class QuestTalks {
 public:
  QuestTalks(const gamedata::GameDataContext& data, OwnCharacterSource& own, NpcTalk& talk,
             NpcMenu& menu);

  static constexpr bool RunsInBackground = false;
  void OnSession(net::GameSession& session);
  void Tick(double now);

  // The answers to the page that shows, by the keys of their texts; null: nobody has said anything,
  // or he has been answered.
  struct Answers {
    std::vector<std::string> Keys;
    std::vector<std::uint8_t> Numbers;
  };
  const Answers* Page() const;
  bool IsAsked() const { return asked_ != 0; }  // for a page
  engine::Event<> Heard;                        // a page, or what comes in place of one

  void ShowNpcTalkPage(const net::TalkPage& page);
  void AnswerNpcTalkPage(std::uint8_t answer);

 private:
  void AskFirstPage();
  void AwaitPage();
  void Hear();
  void AwaitAnswer();
  hud::NpcWindow::Row RowFor(std::string_view key, std::uint8_t answer);

  const gamedata::GameDataContext& data_;
  OwnCharacterSource& own_;
  NpcTalk& talk_;
  NpcMenu& menu_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::uint32_t asked_ = 0;  // who owes a page; 0: nobody
  double talkedAt_ = 0;      // to him
  Answers answers_;
  std::uint32_t speaker_ = 0;  // who has said the page; 0: nobody waits for an answer
  double now_ = 0;
};

}  // namespace features
