#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/quests.h"
#include "net/records/result.h"

// How quests are talked about, taken, counted and ended.
namespace net {

struct OwnCharacterState;

// What somebody of the town says about quests, and what one can answer.
struct TalkPage {
  enum class Shape : std::uint8_t { Text = 1, Question = 3, List = 4 };
  Shape Kind = Shape::Text;
  std::string TextKey;
  std::vector<std::string> AnswerKeys;  // of a list
  void Fields(auto& f) {
    f("Kind", Kind);
    f("TextKey", TextKey);
    if (Kind == Shape::List) f("AnswerKeys", AnswerKeys);
  }
};

struct AnswerTalkPage {
  static constexpr std::uint8_t Closed = 0, Ok = 1, Accept = 2, Refuse = 3, FirstOfList = 5;
  std::uint8_t Answer = Closed;
  void Fields(auto& f) { f("Answer", Answer); }
};

struct QuestChanged {
  enum class What : std::uint8_t { Added = 1, Updated = 2, Removed = 3, Finished = 4 };
  What Change = What::Added;
  QuestEntry Quest;  // only its number, once it is gone
  bool IsGone() const { return Change == What::Removed || Change == What::Finished; }
  void Fields(auto& f) {
    f("Change", Change);
    if (IsGone())
      f("QuestId", Quest.QuestId);
    else
      f("Quest", Quest);
  }
};
void ApplyQuestChange(OwnCharacterState& own, const QuestChanged& change);

struct ChooseQuestReward {
  std::uint32_t QuestId = 0;
  std::vector<std::uint32_t> Items;  // of those to choose from
  void Fields(auto& f) {
    f("QuestId", QuestId);
    f("Items", Items);
  }
};
struct GiveUpQuest {
  std::uint32_t QuestId = 0;
  void Fields(auto& f) { f("QuestId", QuestId); }
};
struct TalkAboutQuest {
  std::uint32_t QuestId = 0;
  void Fields(auto& f) { f("QuestId", QuestId); }
};
// Opens the page of that quest, with its reward when it is complete.
struct QuestTalk {
  std::uint32_t QuestId = 0;
  std::string TextKey;
  void Fields(auto& f) {
    f("QuestId", QuestId);
    f("TextKey", TextKey);
  }
};

struct QuestText {
  enum class What : std::uint8_t { Dialogue = 1, Notice = 2, Scene = 3 };
  What Kind = What::Dialogue;
  std::string TextKey;  // of a scene its name
  void Fields(auto& f) {
    f("Kind", Kind);
    f("TextKey", TextKey);
  }
};
struct QuestSound : Empty {};

// The place that one returns to, by scrolls and after a fall.
struct SetRevivalPoint {
  std::uint32_t NpcId = 0;
  void Fields(auto& f) { f("NpcId", NpcId); }
};
struct RevivalPointSet {
  net::Result Result;
  void Fields(auto& f) { f("Result", Result); }
};
// There, at once, by whoever takes people along.
struct TeleportService {
  std::uint32_t NpcId = 0;
  void Fields(auto& f) { f("NpcId", NpcId); }
};

}  // namespace net
