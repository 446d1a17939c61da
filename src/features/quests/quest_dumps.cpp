/*
 * Turns typed text into a quest row, and quests into lines of text. FindQuest looks in the quest
 * table by number, code or part of a name. DumpCharacterQuests puts the held quests in order and
 * has DumpQuestState write each of them, which joins what the entry says about a goal with the
 * step that StepOf finds for it in the walk table. The quest data and the character are only read.
 */
#include "features/quests/quest_dumps.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "rules/quests/quests.h"

namespace features {
namespace {

// The names have to stand in the order of the enum's values, as the value is the index. One past
// the end reads as None.
std::string_view NameOf(gamedata::QuestWalkStepKind kind) {
  constexpr std::string_view Names[] = {"None",    "Kill",  "Collect", "Talk",
                                        "Deliver", "Fetch", "Reach"};
  const auto number = static_cast<std::size_t>(kind);
  return number < std::size(Names) ? Names[number] : "None";
}

// Null: nobody has written down how one gets there.
const gamedata::QuestWalkStep* StepOf(const gamedata::QuestWalkTable& walks, std::string_view quest,
                                      const net::QuestGoal& goal) {
  // Both lookups demand the same quest, so an equal step number in another quest doesn't count.
  const auto find = [&](auto fits) {
    const auto steps = walks.Steps();
    const auto found = std::ranges::find_if(steps, [&](const gamedata::QuestWalkStep& step) {
      return step.Quest == quest && fits(step);
    });
    return found == steps.end() ? nullptr : &*found;
  };
  // The text key decides first. The step number is asked only if no step of the quest has that
  // key.
  if (const auto* step = find([&](const auto& one) { return one.TextKey == goal.TextKey; }))
    return step;
  return find([&](const auto& one) { return one.Number == goal.Step; });
}

}  // namespace

const gamedata::QuestRow* FindQuest(const gamedata::GameDataContext& data,
                                    const net::OwnCharacterState* own, std::string_view text) {
  const gamedata::QuestTable& quests = data.Data().QuestWalks->Quests();
  text = engine::Trim(text);
  if (text.empty()) return nullptr;
  // A text that reads as a number is settled here: 12 gives quest 12 or null, and isn't looked for
  // in codes or names.
  if (const auto number = engine::ParseInteger<std::uint32_t>(text)) return quests.Find(*number);
  if (const auto* row = quests.FindByCode(text)) return row;
  if (const auto* row = quests.FindByCode(engine::ToUpper(text))) return row;
  // A name without a text counts as empty and can't contain what is sought, which isn't empty by
  // now. The row is null for a held quest that the table doesn't know.
  const auto named = [&](const gamedata::QuestRow* row) {
    return row && engine::ContainsIgnoringCase(data.LookUpTextOr(row->NameKey, ""), text);
  };
  if (own)
    for (const net::QuestEntry& entry : own->Quests)
      if (const auto* row = quests.Find(entry.QuestId); named(row)) return row;
  for (const gamedata::QuestRow& row : quests.All())
    if (named(&row)) return &row;
  return nullptr;
}

std::vector<std::string> DumpQuestState(const gamedata::GameDataContext& data,
                                        const net::QuestEntry& entry) {
  const gamedata::QuestWalkTable& walks = *data.Data().QuestWalks;
  const gamedata::QuestRow* row = walks.Quests().Find(entry.QuestId);
  // Without a row the line is still written, with code and name empty, and the goals come without
  // a step.
  const std::string_view code = row ? row->CodeName : "",
                         name = row ? data.LookUpTextOr(row->NameKey, "") : "";
  std::vector<std::string> lines{fmt::format(
      "quest {} {} \"{}\" state {} {}/{}{}{}", entry.QuestId, code, name, entry.State,
      entry.DoneGoals, entry.GoalCount, rules::IsFinished(entry) ? " COMPLETE" : "",
      entry.TurnInNpcs.empty() ? "" : fmt::format(" npcs {}", fmt::join(entry.TurnInNpcs, ",")))};
  for (const net::QuestGoal& goal : entry.Goals) {
    const auto* step = row ? StepOf(walks, code, goal) : nullptr;
    // Counts of 3 with a step that wants 10 give [3/10]. Without a step, or with a count of 0 in
    // it, that is [3].
    lines.push_back(fmt::format(
        "  goal {} {} [{}{}] {}{}", goal.Step, goal.Open ? "open" : "done",
        fmt::join(goal.Counts, ","), step && step->Count > 0 ? fmt::format("/{}", step->Count) : "",
        step ? fmt::format("{} {} ", NameOf(step->Kind), fmt::join(step->Codes, "/")) : "",
        data.LookUpTextOr(goal.TextKey, goal.TextKey)));
  }
  return lines;
}

std::vector<std::string> DumpCharacterQuests(const gamedata::GameDataContext& data,
                                             const net::OwnCharacterState* own) {
  if (!own) return {"no character"};
  // Sorted as a copy, since the character's own list keeps its order.
  std::vector<net::QuestEntry> held = own->Quests;
  std::ranges::sort(held, {}, &net::QuestEntry::QuestId);
  std::vector<std::string> lines;
  for (const net::QuestEntry& entry : held)
    for (std::string& line : DumpQuestState(data, entry)) lines.push_back(std::move(line));
  const auto& finished = own->FinishedQuests;
  lines.push_back(
      fmt::format("completed {}{}", finished.size(),
                  finished.empty() ? "" : fmt::format(": {}", fmt::join(finished, ","))));
  return lines;
}

}  // namespace features
