/*
 * Follows how far a character has come with the goals of a quest, and words each step as messages
 * without touching the character's own record. Goals that want a thing are counted afresh from the
 * bag, while kills and deeds move on through Advance with a new total. Either way the count is set
 * on a copy of the entry, Settle derives state and takers from its goals, and TellUpdated sends
 * the whole entry. The caller has to apply the messages before it asks again, or the next count
 * starts from the old entry.
 */
#include "rules/quests/quest_goals.h"

#include <algorithm>
#include <utility>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "net/records/bag_rules.h"
#include "rules/tables.h"

namespace rules {

using gamedata::QuestGoalRow;
using gamedata::QuestRow;
using net::OwnCharacterState;
using net::QuestEntry;

namespace {

// True when that is news.
bool SetCount(net::QuestGoal& goal, int count, int wanted) {
  // The stored count stops at what is wanted, but the goal closes by the raw count: 7 of 5 is kept
  // as 5 and closed, 3 of 5 stays open.
  const auto now = static_cast<std::uint32_t>(std::clamp(count, 0, wanted));
  const bool open = count < wanted;
  // A goal without any count yet is news even at 0.
  if (!goal.Counts.empty() && goal.Counts[0] == now && goal.Open == open) return false;
  goal.Counts = {now};
  goal.Open = open;
  return true;
}

// Sets only the goals that want a thing; the others keep their counts. It works in both
// directions, so a closed goal opens again when the bag holds too few. A thing other than 0 also
// means that row isn't null.
bool CountThings(QuestEntry& entry, const QuestRow& quest, const OwnCharacterState& own,
                 const Tables& tables) {
  bool changed = false;
  for (net::QuestGoal& goal : entry.Goals) {
    const QuestGoalRow* row = quest.Goal(goal.Step);
    const std::uint32_t thing = row ? WantedThing(tables, *row) : 0;
    if (thing != 0) changed |= SetCount(goal, net::CountBagItems(own, thing), row->Wanted());
  }
  return changed;
}

// Whether it is complete, and who waits for it then.
void Settle(QuestEntry& entry, const QuestRow& quest, const Tables& tables) {
  // Counts the goals that are closed. An entry without goals has 0 of 0 done and is complete at
  // once.
  entry.DoneGoals =
      static_cast<std::uint8_t>(std::ranges::count(entry.Goals, false, &net::QuestGoal::Open));
  entry.State = entry.DoneGoals == entry.Goals.size() ? QuestComplete : QuestRuns;
  // Cleared first, because a complete entry may have fallen back to running and nobody waits for
  // it then.
  entry.TurnInNpcs.clear();
  if (entry.State != QuestComplete) return;
  for (const std::string_view npc : quest.Takers)
    if (const gamedata::ObjectRow* row = tables.Data().ObjectByCodeName(npc))
      entry.TurnInNpcs.push_back(row->Id);
}

void TellUpdated(QuestMessages& messages, QuestEntry entry, const QuestRow& quest,
                 const Tables& tables) {
  // Has to be read before Settle writes the state anew. The sound belongs to the step from
  // unfinished to finished alone, not to later updates of a finished quest.
  const bool was = IsFinished(entry);
  Settle(entry, quest, tables);
  const bool news = !was && IsFinished(entry);
  messages.emplace_back(net::QuestChanged{net::QuestChanged::What::Updated, std::move(entry)});
  if (news) messages.emplace_back(net::QuestSound{});
}

}  // namespace

// Only the first code decides. No code, an unknown one or one that isn't an item's gives 0, and
// the goal is then counted by deeds.
std::uint32_t WantedThing(const Tables& tables, const QuestGoalRow& goal) {
  const gamedata::ObjectRow* row =
      goal.Codes.empty() ? nullptr : tables.Data().ObjectByCodeName(goal.Codes.front());
  return row && row->AsItem() ? row->Id : 0;
}

// Things that are in the bag already count from the start, so a quest may be complete in the very
// moment it is taken.
QuestEntry BeginQuest(const OwnCharacterState& own, const Tables& tables, const QuestRow& quest) {
  QuestEntry entry;
  entry.QuestId = quest.Id;
  for (const QuestGoalRow& goal : quest.Goals)
    entry.Goals.push_back({.Step = static_cast<std::uint8_t>(goal.Number),
                           .Open = true,
                           .TextKey = std::string(goal.TextKey),
                           .Counts = {0}});
  entry.GoalCount = static_cast<std::uint8_t>(entry.Goals.size());
  CountThings(entry, quest, own, tables);
  Settle(entry, quest, tables);
  return entry;
}

// The count is the new total, not what is added. A goal that the entry doesn't hold gives no
// messages; otherwise the update is sent even if the count stays the same.
QuestMessages Advance(const QuestEntry& held, const Tables& tables, const QuestRow& quest,
                      const QuestGoalRow& goal, int count) {
  QuestMessages messages;
  QuestEntry entry = held;
  const auto one = std::ranges::find(entry.Goals, goal.Number, &net::QuestGoal::Step);
  if (one == entry.Goals.end()) return messages;
  SetCount(*one, count, goal.Wanted());
  // Read before the entry is moved away, since the iterator points into its goals.
  const bool done = !one->Open;
  TellUpdated(messages, std::move(entry), quest, tables);
  if (done && !goal.Scene.empty())
    messages.emplace_back(net::QuestText{net::QuestText::What::Scene, std::string(goal.Scene)});
  return messages;
}

const gamedata::QuestGoalRow* OpenHunt(const Tables& tables, const net::QuestEntry& held) {
  const gamedata::QuestRow* quest = tables.Data().QuestWalks->Quests().Find(held.QuestId);
  for (const net::QuestGoal& goal : held.Goals) {
    const gamedata::QuestGoalRow* row = quest && goal.Open ? quest->Goal(goal.Step) : nullptr;
    if (row && row->IsHunt() && !row->Hunted.empty()) return row;
  }
  return nullptr;
}

QuestMessages CountKill(const OwnCharacterState& own, const Tables& tables,
                        std::string_view monster) {
  QuestMessages messages;
  for (const QuestEntry& held : own.Quests) {
    const QuestRow* quest = tables.Data().QuestWalks->Quests().Find(held.QuestId);
    if (!quest || IsFinished(held)) continue;
    // One goal for each quest.
    for (const net::QuestGoal& goal : held.Goals) {
      const QuestGoalRow* row = goal.Open ? quest->Goal(goal.Step) : nullptr;
      // Hunts for a thing are left out: the kill itself counts nothing there, and CountFinds sees
      // to it once the thing is in the bag.
      if (!row || !row->IsHunt() || WantedThing(tables, *row) != 0 || !Names(row->Codes, monster))
        continue;
      // With 4 of 5 done Advance is given 5, which closes the goal.
      const int before = goal.Counts.empty() ? 0 : static_cast<int>(goal.Counts[0]);
      std::ranges::move(Advance(held, tables, *quest, *row, before + 1),
                        std::back_inserter(messages));
      // Advance starts from the held entry each time, so a second goal moved on by the same kill
      // would be worked out without the first.
      break;
    }
  }
  return messages;
}

// Finished quests are counted too: whoever parts with a thing he needs sees his quest run again.
QuestMessages CountFinds(const OwnCharacterState& own, const Tables& tables) {
  QuestMessages messages;
  for (const QuestEntry& held : own.Quests) {
    const QuestRow* quest = tables.Data().QuestWalks->Quests().Find(held.QuestId);
    if (!quest || std::ranges::none_of(quest->Goals, [&](const QuestGoalRow& goal) {
          return WantedThing(tables, goal) != 0;
        }))
      continue;
    QuestEntry entry = held;
    if (CountThings(entry, *quest, own, tables))
      TellUpdated(messages, std::move(entry), *quest, tables);
  }
  return messages;
}

// Only goals that are still open give something. A thing that two quests want is listed twice.
// front() is there, because WantedThing gives 0 for a goal without codes.
std::vector<std::string_view> FindsOf(const OwnCharacterState& own, const Tables& tables,
                                      std::string_view monster) {
  std::vector<std::string_view> finds;
  for (const QuestEntry& held : own.Quests) {
    const QuestRow* quest = tables.Data().QuestWalks->Quests().Find(held.QuestId);
    if (!quest) continue;
    for (const net::QuestGoal& goal : held.Goals) {
      const QuestGoalRow* row = goal.Open ? quest->Goal(goal.Step) : nullptr;
      if (row && WantedThing(tables, *row) != 0 && Names(row->Hunted, monster))
        finds.push_back(row->Codes.front());
    }
  }
  return finds;
}

}  // namespace rules
