/*
 * Builds the quests from two tables and a list of walking steps. Goals are gathered by the quest's
 * code first, so that each quest row can pick up its own when it is read. The steps add who gives
 * and takes a quest, whom to hunt and what remains at the end. Codes taken from the steps stay
 * views into text that the caller keeps, so that text must outlive this table.
 */
#include "gamedata/tables/quest_table.h"

#include <algorithm>
#include <unordered_map>

#include "gamedata/tables/text_table_reader.h"

namespace gamedata {
namespace {

using Codes = std::vector<std::string_view>;

// Quests of one family differ in their last number only.
std::string_view FamilyOf(std::string_view quest) {
  // "SMITH_12" gives "SMITH_"; a name of digits only gives an empty family, as npos + 1 is 0.
  return quest.substr(0, quest.find_last_not_of("0123456789") + 1);
}

void AddMissing(Codes& to, const Codes& codes) {
  for (const std::string_view code : codes)
    if (std::ranges::find(to, code) == to.end()) to.push_back(code);
}

// Where a table doesn't say who gives a quest, it is whoever gives others of its family.
Codes PeopleOf(std::string_view quest, int step, std::span<const QuestWalkStep> steps) {
  // Both take and turn-in steps of the family count, the quest's own included: with a take step
  // but no turn-in step, its givers can serve as takers too. `family` matters only while `own` is
  // empty.
  Codes own, family;
  for (const QuestWalkStep& one : steps) {
    if (one.Quest == quest && one.Number == step)
      AddMissing(own, one.Codes);
    else if (one.Number < 0 && FamilyOf(one.Quest) == FamilyOf(quest))
      AddMissing(family, one.Codes);
  }
  return own.empty() ? family : own;
}

}  // namespace

const QuestGoalRow* QuestRow::Goal(int number) const {
  const auto found = std::ranges::find(Goals, number, &QuestGoalRow::Number);
  return found == Goals.end() ? nullptr : &*found;
}

QuestTable::QuestTable(TextTableReader& quests, TextTableReader* goals,
                       std::span<const QuestWalkStep> steps) {
  std::unordered_map<std::string_view, std::vector<QuestGoalRow>> goalsOf;
  while (goals && goals->Next()) {
    if (!goals->InService()) continue;
    QuestGoalRow goal;
    goal.Quest = texts_.Keep(goals->TextField(1));
    goal.Number = goals->ByteField(2);
    goal.TextKey = texts_.Keep(goals->TextField(3));
    goal.Kind = static_cast<QuestWalkStepKind>(goals->ByteField(4));
    for (const std::string_view code : SplitList(goals->TextField(5), ','))
      goal.Codes.push_back(texts_.Keep(code));
    goal.Count = goals->IntField(6);
    goal.Scene = texts_.Keep(goals->TextField(7));
    const auto step = std::ranges::find_if(steps, [&](const QuestWalkStep& one) {
      return one.Quest == goal.Quest && one.Number == goal.Number;
    });
    // The walking step of the same quest and number says who has the wanted things; without such a
    // step the goal's own codes do.
    goal.Hunted = step != steps.end() ? step->Codes : goal.Codes;
    goalsOf[goal.Quest].push_back(std::move(goal));
  }
  CodedRows<QuestRow>::ById rows;
  while (quests.Next()) {
    if (!quests.InService()) continue;
    QuestRow row;
    row.Id = quests.UintField(1);
    row.CodeName = texts_.Keep(quests.TextField(2));
    row.NameKey = texts_.Keep(quests.TextField(3));
    row.OfferKey = texts_.Keep(quests.TextField(4));
    row.LevelFrom = quests.IntField(5);
    row.LevelTo = quests.IntField(6);
    row.Country = quests.IntField(7, -1);
    row.Before = quests.UintField(8);
    if (const auto found = goalsOf.find(row.CodeName); found != goalsOf.end())
      row.Goals = found->second;
    row.Givers = PeopleOf(row.CodeName, QuestWalkStep::Take, steps);
    row.Takers = PeopleOf(row.CodeName, QuestWalkStep::TurnIn, steps);
    for (const QuestWalkStep& step : steps)
      if (step.Quest == row.CodeName && step.Number == QuestWalkStep::TurnIn)
        row.TurnInKey = step.TextKey;
    rows.Add(std::move(row));
  }
  rows_ = CodedRows<QuestRow>(std::move(rows));
}

}  // namespace gamedata
