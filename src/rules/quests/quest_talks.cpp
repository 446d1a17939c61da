/*
 * Leads the talk with somebody about quests, as pages and answers. BeginTalk fills the dialog with
 * the quests on the page, AnswerTalk reads an answer against that same dialog, and Pick turns a
 * chosen quest into an offer, a turn-in or a step of a goal. The dialog remembers only ids, so
 * what they allow is looked up anew with each answer. Texts are found by keys built from the
 * quest's code name, with a common farewell where there is none.
 */
#include "rules/quests/quest_talks.h"

#include <algorithm>
#include <fmt/format.h>
#include <iterator>
#include <utility>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "rules/quests/quest_goals.h"
#include "rules/tables.h"

namespace rules {

using gamedata::QuestGoalRow;
using gamedata::QuestRow;
using net::OwnCharacterState;
using net::QuestEntry;

namespace {

// Holds back new quests only; those the character has are listed even beyond it.
constexpr std::size_t MostListed = 6;

// The number has at least two digits: code name A and number 3 give SN_TALK_A_03.
std::string SpeechKey(const QuestRow& quest, int number) {
  return fmt::format("SN_TALK_{}_{:02}", quest.CodeName, number);
}

// What is said once all is done: the last of the quest's texts.
std::string LastSpeech(const Tables& tables, const QuestRow& quest) {
  // Tries 09 down to 02, and the first key that has a text wins.
  for (int number = 9; number > 1; --number)
    if (std::string key = SpeechKey(quest, number); !tables.Data().Text(key).empty()) return key;
  return std::string(Farewell);
}

// Null: he has no part in what is still to do.
const QuestGoalRow* OpenGoalAt(const QuestEntry& entry, const QuestRow& quest,
                               std::string_view npc) {
  // The first open goal that names him counts. The kinds are compared as a range, so this depends
  // on their order from Talk to Fetch.
  for (const net::QuestGoal& goal : entry.Goals) {
    const QuestGoalRow* row = goal.Open ? quest.Goal(goal.Step) : nullptr;
    if (row && row->Kind >= gamedata::QuestWalkStepKind::Talk &&
        row->Kind <= gamedata::QuestWalkStepKind::Fetch && Names(row->Codes, npc))
      return row;
  }
  return nullptr;
}

// The page may be older than the character's state, so each case is checked again: a quest to
// offer, one to turn in, then a goal to move on.
QuestMessages Pick(QuestDialog& dialog, const OwnCharacterState& own, const Tables& tables,
                   std::uint32_t id) {
  const QuestRow* quest = tables.Data().QuestWalks->Quests().Find(id);
  const QuestEntry* held = HeldQuest(own, id);
  if (quest && !held && Names(quest->Givers, dialog.Npc) && CanTakeQuest(own, *quest)) {
    // Kept for the next answer, which says only yes or no and not to which quest.
    dialog.Offered = id;
    const std::string_view key = quest->OfferKey.empty() ? quest->NameKey : quest->OfferKey;
    return {net::TalkPage{net::TalkPage::Shape::Question, std::string(key), {}}};
  }
  if (quest && held && IsFinished(*held) && Names(quest->Takers, dialog.Npc))
    return {net::QuestTalk{id, LastSpeech(tables, *quest)}};
  const QuestGoalRow* goal = quest && held ? OpenGoalAt(*held, *quest, dialog.Npc) : nullptr;
  // BeginTalk overwrites the dialog while it still reads the name, so it needs a copy and not a
  // view into the dialog.
  if (!goal) return BeginTalk(dialog, own, tables, std::string(dialog.Npc));  // that has passed
  // Number 0 heads the list, and goals speak one number later than their own: goal 1 uses 02.
  std::string key = SpeechKey(*quest, goal->Number + 1);
  if (tables.Data().Text(key).empty()) key = Farewell;
  QuestMessages messages = {net::TalkPage{net::TalkPage::Shape::Text, std::move(key), {}}};
  // The talk itself fulfils the goal, so the full count is set at once.
  std::ranges::move(Advance(*held, tables, *quest, *goal, goal->Wanted()),
                    std::back_inserter(messages));
  return messages;
}

}  // namespace

bool TalksAboutQuests(const Tables& tables, std::string_view npc) {
  return std::ranges::any_of(tables.Data().QuestWalks->Quests().All(), [&](const QuestRow& quest) {
    return Names(quest.Givers, npc) || Names(quest.Takers, npc) ||
           std::ranges::any_of(quest.Goals,
                               [&](const QuestGoalRow& goal) { return Names(goal.Codes, npc); });
  });
}

QuestMessages BeginTalk(QuestDialog& dialog, const OwnCharacterState& own, const Tables& tables,
                        std::string_view npc) {
  // Starts afresh, which also drops an offer that is still open.
  dialog = {.Npc = std::string(npc), .Listed = {}};
  net::TalkPage page{net::TalkPage::Shape::List, "", {}};
  // Ids and answer keys grow together, so an answer's place on the page is its place in Listed.
  // The first quest with a text numbered 0 heads the page.
  const auto list = [&](const QuestRow& quest) {
    dialog.Listed.push_back(quest.Id);
    page.AnswerKeys.emplace_back(quest.NameKey);
    if (const std::string key = SpeechKey(quest, 0);
        page.TextKey.empty() && !tables.Data().Text(key).empty())
      page.TextKey = key;
  };
  for (const QuestEntry& entry : own.Quests) {
    const QuestRow* quest = tables.Data().QuestWalks->Quests().Find(entry.QuestId);
    // A finished quest is listed only by those who take it, a running one only by those whom an
    // open goal names.
    if (quest &&
        (IsFinished(entry) ? Names(quest->Takers, npc) : OpenGoalAt(entry, *quest, npc) != nullptr))
      list(*quest);
  }
  // With 2 held quests on the page, up to 4 new ones follow.
  for (const QuestRow& quest : tables.Data().QuestWalks->Quests().All())
    if (dialog.Listed.size() < MostListed && Names(quest.Givers, npc) &&
        IsOfCountry(own, tables, quest.Country) && CanTakeQuest(own, quest))
      list(quest);
  if (page.TextKey.empty()) page.TextKey = Farewell;
  return {page};
}

QuestMessages AnswerTalk(QuestDialog& dialog, const OwnCharacterState& own, const Tables& tables,
                         std::uint8_t answer) {
  // An offer holds for one answer alone, whatever that answer is.
  const std::uint32_t offered = std::exchange(dialog.Offered, 0);
  if (answer >= net::AnswerTalkPage::FirstOfList) {
    // Counts from 0. A place beyond the list picks nothing, and the talk ends below.
    const auto place = static_cast<std::size_t>(answer - net::AnswerTalkPage::FirstOfList);
    if (place < dialog.Listed.size()) return Pick(dialog, own, tables, dialog.Listed[place]);
  }
  QuestMessages messages;
  const QuestRow* quest = answer == net::AnswerTalkPage::Accept
                              ? tables.Data().QuestWalks->Quests().Find(offered)
                              : nullptr;
  // Checked again, as he may have taken or finished it since it was offered.
  if (quest && CanTakeQuest(own, *quest)) {
    messages.emplace_back(
        net::QuestChanged{net::QuestChanged::What::Added, BeginQuest(own, tables, *quest)});
    messages.emplace_back(net::QuestSound{});
  }
  // Sent for a yes, a no and an answer that fits nothing.
  messages.emplace_back(net::TalkBroken{});
  return messages;
}

// What whoever comes next wants of him; the offer stands on the quest's page anyway.
QuestMessages TalkAbout(const OwnCharacterState& own, const Tables& tables, std::uint32_t quest) {
  constexpr int FirstGoal = 10;
  const QuestEntry* held = HeldQuest(own, quest);
  const QuestRow* row = held ? tables.Data().QuestWalks->Quests().Find(quest) : nullptr;
  if (!row) return {};
  // The first open goal speaks for the quest; a finished one keeps the turn-in text set next.
  const auto open = std::ranges::find(held->Goals, true, &net::QuestGoal::Open);
  std::string key(row->TurnInKey);
  if (!IsFinished(*held) && open != held->Goals.end()) {
    // Goal 2 looks for number 12. Without such a text the goal's own key is used, and if that has
    // none either, the offer or the farewell.
    key = SpeechKey(*row, FirstGoal + open->Step);
    if (tables.Data().Text(key).empty()) key = open->TextKey;
  }
  if (tables.Data().Text(key).empty()) key = row->OfferKey.empty() ? Farewell : row->OfferKey;
  return {net::QuestTalk{quest, std::move(key)}};
}

}  // namespace rules
