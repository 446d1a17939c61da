/*
 * Holds the basic questions about quests that the goals, marks, rewards and talks share, and the
 * step that makes their messages real. The questions only read the character; Apply alone changes
 * him.
 */
#include "rules/quests/quests.h"

#include <algorithm>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "net/records/bag_rules.h"
#include "rules/tables.h"

namespace rules {

using net::OwnCharacterState;
using net::QuestEntry;

// Goes in the order of the list, since later moves are planned on the bag as earlier ones leave
// it. Messages of other kinds change nothing here. Skill points are set, not added, so the value
// has to be the total.
void Apply(OwnCharacterState& own, const QuestMessages& messages) {
  for (const QuestMessage& message : messages) {
    if (const auto* change = std::get_if<net::QuestChanged>(&message))
      net::ApplyQuestChange(own, *change);
    else if (const auto* move = std::get_if<net::ItemMoved>(&message))
      net::ApplyMove(own, *move);
    else if (const auto* points = std::get_if<net::OwnValue>(&message))
      own.SkillPoints = static_cast<std::uint32_t>(points->Value);
  }
}

// Points into the character's own list, so it doesn't outlast a change of that list.
const QuestEntry* HeldQuest(const OwnCharacterState& own, std::uint32_t quest) {
  const auto found = std::ranges::find(own.Quests, quest, &QuestEntry::QuestId);
  return found == own.Quests.end() ? nullptr : &*found;
}

bool IsFinished(const QuestEntry& entry) {
  return entry.State == QuestEnded || entry.State == QuestComplete;
}

// Both level bounds are included, and an upper bound of 0 means none: from 10 to 20 lets 20 in and
// 21 not. A finished quest can't be taken twice, and the one before it has to be finished, not
// just held.
bool CanTakeQuest(const OwnCharacterState& own, const gamedata::QuestRow& quest) {
  const auto finished = [&own](std::uint32_t id) {
    return std::ranges::find(own.FinishedQuests, id) != own.FinishedQuests.end();
  };
  return own.Level >= quest.LevelFrom && (quest.LevelTo == 0 || own.Level <= quest.LevelTo) &&
         !HeldQuest(own, quest.Id) && !finished(quest.Id) &&
         (quest.Before == 0 || finished(quest.Before));
}

// A character whose body has no row passes for any country.
bool IsOfCountry(const OwnCharacterState& own, const Tables& tables, int country) {
  const gamedata::ObjectRow* body = tables.Data().ObjectById(own.RefObjId);
  return country < 0 || !body || static_cast<int>(body->Country) == country;
}

bool Names(const std::vector<std::string_view>& codes, std::string_view code) {
  return std::ranges::find(codes, code) != codes.end();
}

}  // namespace rules
