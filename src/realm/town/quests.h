#pragma once

#include "realm/world/entities.h"
#include "rules/quests/quests.h"

namespace realm {

class Realm;

// Who gives quests, what has been done for them, and what they bring. They are kept with the
// character.
class Quests {
 public:
  explicit Quests(Realm& realm);

  // In place of what somebody would say, by his code name, and of what an answer would bring;
  // false: it is as usual.
  std::function<bool(Client& client, std::string_view npc)> TakesTalk;
  std::function<bool(Client& client, std::uint8_t answer)> TakesAnswer;

  // He has that quest at once, with so much of its hunts done.
  void Give(Client& client, std::uint32_t quest, int done = 0);
  // Signs beside those of his quests, in place of the ones before.
  void Point(Client& client, std::vector<net::QuestMapMark> signs);
  void BeginTalk(Client& client, const Entity& npc);
  void Answer(Client& client, std::uint8_t answer);
  void Reward(Client& client, const net::ChooseQuestReward& wish);
  void GiveUp(Client& client, std::uint32_t quest);
  void TalkAbout(Client& client, std::uint32_t quest);

 private:
  void Count(const Entity& dead, const Entity& by);
  // For which monsters of the hunts it counts, by their code names.
  std::vector<std::string_view> CountedAs(const net::OwnCharacterState& own,
                                          std::string_view monster) const;
  std::vector<net::QuestMapMark> SignsFor(Client& client);
  void ShowSigns(Client& client);
  bool IsNear(const Client& client, const std::vector<std::uint32_t>& people);
  static void Tell(Client& client, const rules::QuestMessages& messages);

  Realm& realm_;
};

}  // namespace realm
