#pragma once

#include <cstdint>
#include <functional>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "rules/quests/quest_talks.h"
#include "world/player/surroundings.h"

namespace net {
struct EntityStateChanged;
class GameSession;
struct Schedule;
}  // namespace net

namespace features {

class NpcAnswers;

net::Schedule MadeUpDay();  // as a busy server has it

// The quests' side of a server, where there is none. Owned by the app; main thread only.
class QuestAnswers {
 public:
  static constexpr bool RunsInBackground = true;

  QuestAnswers(const rules::Tables& tables, NpcAnswers& town);

  // For whoever stages something.
  bool AnyKillCounts = false;  // for every hunt
  bool GivesGuides = false;
  std::vector<net::QuestMapMark> Marks;  // beside those of the quests
  // In place of what he would say, and of what an answer would bring; false: he says it himself.
  std::function<bool(std::string_view npc)> Talks;
  std::function<bool(std::uint8_t answer)> Hears;

  // Somebody of the town, by his code name, in any quest.
  bool HasPartIn(std::string_view npc) const { return rules::TalksAboutQuests(tables_, npc); }

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) {
    around_ = around;
    looked_ = 0;
  }
  void OnOtherCharacter() { dialog_ = {}; }
  void Tick(double now);

 private:
  void Tell(const rules::QuestMessages& messages);
  void Count(const net::EntityStateChanged& change);
  std::vector<std::string_view> CountedAs(std::string_view monster) const;  // code names
  void Reward(const net::ChooseQuestReward& wish);
  bool IsNear(const std::vector<std::uint32_t>& people) const;
  void ShowSigns();

  const rules::Tables& tables_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  world::Surroundings around_;
  rules::QuestDialog dialog_;
  double looked_ = 0;
};

}  // namespace features
