/*
 * Applies one quest message to the own character's running and finished quests.
 */
#include "net/records/quest_talks.h"

#include <algorithm>

#include "net/records/own_character.h"

namespace net {

void ApplyQuestChange(OwnCharacterState& own, const QuestChanged& change) {
  const std::uint32_t quest = change.Quest.QuestId;
  const auto held = std::ranges::find(own.Quests, quest, &QuestEntry::QuestId);
  if (!change.IsGone()) {
    if (held == own.Quests.end())
      own.Quests.push_back(change.Quest);
    else
      *held = change.Quest;
    return;
  }
  if (held != own.Quests.end()) own.Quests.erase(held);
  // Reached even when the quest wasn't held. The search keeps its number from being listed twice
  // when it is finished again.
  if (change.Change == QuestChanged::What::Finished &&
      std::ranges::find(own.FinishedQuests, quest) == own.FinishedQuests.end())
    own.FinishedQuests.push_back(quest);
}

}  // namespace net
