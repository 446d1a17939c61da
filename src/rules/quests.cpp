/*
 * Works out how quests go for a character and answers with messages instead of changing his
 * record, which reaches these functions as const; Apply is the step that writes messages into a
 * record. A talk goes from BeginTalk to AnswerTalk, and the QuestDialog handed to both remembers
 * what was listed and offered between them. Kills, finds and talks change a copy of a quest entry,
 * settle its state anew and send the copy. Rewards and giving up are planned on a copy of the
 * character, so that later moves see the bag as earlier ones left it. Signs on the map are derived
 * afresh from the same entries and quest tables.
 */
#include "rules/quests.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <utility>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_reward_rows.h"
#include "gamedata/tables/quest_walk_table.h"
#include "net/records/bag_rules.h"
#include "rules/passages.h"
#include "rules/tables.h"
#include "rules/things.h"

namespace rules {

using gamedata::QuestGoalRow;
using gamedata::QuestRow;
using net::OwnCharacterState;
using net::QuestEntry;
using Change = net::QuestChanged::What;
using Step = gamedata::QuestWalkStepKind;

namespace {

// Settle writes Running or Complete; Ended is merely read, by IsFinished, which treats it like
// Complete.
constexpr std::uint8_t Running = 1, Ended = 2, Complete = 8;  // states of an entry
// Bounds the offers of new quests in BeginTalk. Quests he already holds are listed before them and
// without a bound: with four of those on the page, two offers still fit.
constexpr std::size_t MostListed = 6;
constexpr std::string_view Farewell = "SN_TALK_COMMON_END";

bool Holds(const std::vector<std::string_view>& codes, std::string_view code) {
  return std::ranges::find(codes, code) != codes.end();
}

const gamedata::QuestTable& Quests(const Tables& tables) {
  return tables.Data().QuestWalks->Quests();
}

// A negative country means everybody. A character whose body has no row fits as well, so missing
// data hides no quest from him.
bool FitsCountry(const OwnCharacterState& own, const Tables& tables, int country) {
  const gamedata::ObjectRow* body = tables.Data().ObjectById(own.RefObjId);
  return country < 0 || !body || static_cast<int>(body->Country) == country;
}

// Numbers are padded to two digits: quest Q and number 3 give SN_TALK_Q_03. Number 0 is the
// greeting on the list page, and the answer to a finished talk goal n has number n + 1.
std::string SpeechKey(const QuestRow& quest, int number) {
  return fmt::format("SN_TALK_{}_{:02}", quest.CodeName, number);
}

// What is said once all is done: the last of the quest's texts.
std::string LastSpeech(const Tables& tables, const QuestRow& quest) {
  // Goes down from 9, so gaps do no harm: with texts 02, 03 and 05 it takes 05. Numbers 1 and 0
  // are never taken; without a text from 2 up it is the farewell.
  for (int number = 9; number > 1; --number)
    if (std::string key = SpeechKey(quest, number); !tables.Data().Text(key).empty()) return key;
  return std::string(Farewell);
}

// Null: he has no part in what is still to do.
const QuestGoalRow* OpenGoalAt(const QuestEntry& entry, const QuestRow& quest,
                               std::string_view npc) {
  // The first fitting goal in the entry's order wins. The range test leans on the order of the
  // step kinds: whatever stands from Talk to Fetch in that enum counts as something done with a
  // person.
  for (const net::QuestGoal& goal : entry.Goals) {
    const QuestGoalRow* row = goal.Open ? quest.Goal(goal.Step) : nullptr;
    if (row && row->Kind >= Step::Talk && row->Kind <= Step::Fetch && Holds(row->Codes, npc))
      return row;
  }
  return nullptr;
}

// Looks at the first code alone. 0 stands for a goal that asks for no thing, and callers use the
// result both as that test and as the id.
std::uint32_t ThingOf(const Tables& tables, const QuestGoalRow& goal) {
  const gamedata::ObjectRow* row =
      goal.Codes.empty() ? nullptr : tables.Data().ObjectByCodeName(goal.Codes.front());
  return row && row->AsItem() ? row->Id : 0;
}

// True when that is news.
bool SetCount(net::QuestGoal& goal, int count, int wanted) {
  // The count shown stops at what is wanted, while Open goes by the raw count. With 5 wanted, 7
  // gives a count of 5 and a closed goal; a later 3 opens it again. A caller that gets false has
  // nothing to tell.
  const auto now = static_cast<std::uint32_t>(std::clamp(count, 0, wanted));
  const bool open = count < wanted;
  if (!goal.Counts.empty() && goal.Counts[0] == now && goal.Open == open) return false;
  goal.Counts = {now};
  goal.Open = open;
  return true;
}

bool CountThings(QuestEntry& entry, const QuestRow& quest, const OwnCharacterState& own,
                 const Tables& tables) {
  // The |= calls SetCount for every goal that asks for a thing; a short-circuiting || would stop
  // counting after the first change. Closed goals are counted too, since things can leave the bag
  // again. Other goals keep their counts.
  bool changed = false;
  for (net::QuestGoal& goal : entry.Goals) {
    const QuestGoalRow* row = quest.Goal(goal.Step);
    const std::uint32_t thing = row ? ThingOf(tables, *row) : 0;
    if (thing != 0) changed |= SetCount(goal, net::CountBagItems(own, thing), row->Wanted());
  }
  return changed;
}

// Whether it is complete, and who waits for it then.
void Settle(QuestEntry& entry, const QuestRow& quest, const Tables& tables) {
  // Reads nothing but the Open flags, so the goals have to be up to date before it runs. An entry
  // without goals has 0 of 0 done and is complete at once. The takers' ids are rebuilt each time,
  // and a taker without a row is left out.
  entry.DoneGoals =
      static_cast<std::uint8_t>(std::ranges::count(entry.Goals, false, &net::QuestGoal::Open));
  entry.State = entry.DoneGoals == entry.Goals.size() ? Complete : Running;
  entry.TurnInNpcs.clear();
  if (entry.State != Complete) return;
  for (const std::string_view npc : quest.Takers)
    if (const gamedata::ObjectRow* row = tables.Data().ObjectByCodeName(npc))
      entry.TurnInNpcs.push_back(row->Id);
}

void TellUpdated(QuestMessages& messages, QuestEntry entry, const QuestRow& quest,
                 const Tables& tables) {
  // The old state has to be read before Settle overwrites it. The sound comes just with the step
  // from unfinished to finished, not with later updates of an entry that is finished already.
  const bool was = IsFinished(entry);
  Settle(entry, quest, tables);
  const bool news = !was && IsFinished(entry);
  messages.emplace_back(net::QuestChanged{Change::Updated, std::move(entry)});
  if (news) messages.emplace_back(net::QuestSound{});
}

void TellScene(QuestMessages& messages, const QuestGoalRow& done) {
  if (!done.Scene.empty())
    messages.emplace_back(net::QuestText{net::QuestText::What::Scene, std::string(done.Scene)});
}

// Things already in the bag count from the start, so a quest may be complete in the very message
// that adds it. Counting comes before Settle, which derives the state from the goals.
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

QuestMessages Pick(QuestDialog& dialog, const OwnCharacterState& own, const Tables& tables,
                   std::uint32_t id) {
  // The quest is looked up anew, as the character may have changed since the page was made. The
  // cases go in order: a quest to offer, one to turn in, an open goal with this person; if none
  // holds, the list is shown afresh.
  const QuestRow* quest = Quests(tables).Find(id);
  const QuestEntry* held = HeldQuest(own, id);
  if (quest && !held && Holds(quest->Givers, dialog.Npc) && CanTakeQuest(own, *quest)) {
    dialog.Offered = id;
    const std::string_view key = quest->OfferKey.empty() ? quest->NameKey : quest->OfferKey;
    return {net::TalkPage{net::TalkPage::Shape::Question, std::string(key), {}}};
  }
  // Nothing is paid here. The reward follows from PlanReward, once he has chosen.
  if (quest && held && IsFinished(*held) && Holds(quest->Takers, dialog.Npc))
    return {net::QuestTalk{id, LastSpeech(tables, *quest)}};
  const QuestGoalRow* goal = quest && held ? OpenGoalAt(*held, *quest, dialog.Npc) : nullptr;
  // The name is copied because BeginTalk overwrites the dialog and still reads the name
  // afterwards; a view of dialog.Npc would not survive that.
  if (!goal) return BeginTalk(dialog, own, tables, std::string(dialog.Npc));  // that has passed
  QuestMessages messages;
  // Works on a copy, as the record changes through Apply. The goal row belongs to the quest and
  // not to the entry, so it may still be used after the entry is moved away.
  QuestEntry entry = *held;
  // The talk itself fulfils the goal: its count is set straight to what is wanted, which closes
  // it.
  for (net::QuestGoal& one : entry.Goals)
    if (one.Step == goal->Number) SetCount(one, goal->Wanted(), goal->Wanted());
  TellUpdated(messages, std::move(entry), *quest, tables);
  // Goal 1 is answered by text 02, goal 2 by text 03; an empty text gives way to the farewell.
  std::string key = SpeechKey(*quest, goal->Number + 1);
  if (tables.Data().Text(key).empty()) key = Farewell;
  messages.emplace_back(net::TalkPage{net::TalkPage::Shape::Text, std::move(key), {}});
  TellScene(messages, *goal);
  return messages;
}

// Gives things and takes them, and knows the bag as it is by then.
class Hands {
 public:
  // The character is copied, the messages are not: whatever is planned goes straight into the
  // caller's list, which has to outlive this object.
  Hands(const OwnCharacterState& own, const Tables& tables, QuestMessages& messages)
      : own_(own), tables_(tables), messages_(messages) {}

  void Take(std::uint32_t thing, int count) {
    // Searches again after each move, since the move has changed the bag. 7 out of stacks of 5 and
    // 4 become two moves, of 5 and of 2. Slots before the bag are passed over, and if the bag
    // holds too little, it takes what there is and says nothing. A stack with count 0 is taken as
    // one piece, so that the loop always gets on.
    while (count > 0) {
      const auto item = std::ranges::find_if(own_.Inventory, [&](const net::InventoryItem& one) {
        return one.RefId == thing && one.Slot >= net::FirstBagSlot;
      });
      if (item == own_.Inventory.end()) return;
      const int part = std::min(count, std::max<int>(1, item->Count));
      Move({.Kind = net::MoveKind::Gone,
            .Source = item->Slot,
            .Count = static_cast<std::uint16_t>(part)});
      count -= part;
    }
  }
  // False: there is no room.
  bool Give(const gamedata::ObjectRow& thing, int count) {
    // Splits by the greatest stack: 120 with stacks of 50 come as 50, 50 and 20, each planned with
    // the earlier ones already in the bag. The thing must be an item, as its item data is read
    // unasked. When it returns false, the earlier parts are already among the messages, so the
    // caller has to drop them all.
    const int stack = std::max(1, thing.AsItem()->MaxStack);
    for (int left = count; left > 0; left -= stack) {
      const auto part = static_cast<std::uint16_t>(std::min(left, stack));
      const auto gained = net::PlanGain(own_, tables_, NewItem(thing, 0, part));
      if (!gained) return false;
      Move(*gained);
    }
    // One notice with the whole amount, however many stacks it took.
    messages_.emplace_back(net::ItemGained{thing.Id, static_cast<std::uint32_t>(count)});
    return true;
  }
  void GiveGold(std::int64_t gold) {
    // Tested before the cast, as a negative amount would turn into a huge unsigned one.
    if (gold > 0)
      Move({.Kind = net::MoveKind::Gained,
            .Target = net::PurseSlot,
            .Gold = static_cast<std::uint64_t>(gold)});
  }

 private:
  // The copy and the messages change together; a move that skipped either would make the next plan
  // differ from what the receiver sees.
  void Move(const net::ItemMoveRecord& move) {
    net::ApplyMove(own_, move);
    messages_.emplace_back(net::ItemMoved{move});
  }

  OwnCharacterState own_;
  const Tables& tables_;
  QuestMessages& messages_;
};

// Starts from an empty reward, so a refusal carries neither moves planned before it nor
// experience.
QuestReward Refused(QuestMessage why) {
  QuestReward refused;
  refused.Messages.push_back(std::move(why));
  return refused;
}
QuestReward Refused(std::uint16_t code) {
  constexpr std::uint16_t Wish = 0x7515;
  return Refused(net::RequestRefused{Wish, GeneralMessages, code});
}

// Each of the chosen things is offered, and none twice.
bool ChoosesWell(std::vector<std::uint32_t> chosen, const std::vector<std::uint32_t>& offered,
                 int choices) {
  // Equal ids have to stand side by side for adjacent_find, hence the sorting, and hence the copy
  // of the list. He must choose exactly as many as he may, but no more than there are: with 2
  // choices and 1 thing offered, 1 is right; with 0 choices the list must be empty.
  std::ranges::sort(chosen);
  const auto wanted = std::min(offered.size(), static_cast<std::size_t>(std::max(0, choices)));
  return chosen.size() == wanted && std::ranges::adjacent_find(chosen) == chosen.end() &&
         std::ranges::all_of(chosen, [&](std::uint32_t thing) {
           return std::ranges::find(offered, thing) != offered.end();
         });
}

}  // namespace

// Goes in the order of the messages, because each move was planned on the bag its predecessors
// left. Skill points arrive as the new total and are therefore set, not added. Pages, texts and
// sounds leave the record as it is. A reward's experience is no message and has to be given apart
// from this.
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

// Points into the character's own list, so it holds only until that list changes.
const QuestEntry* HeldQuest(const OwnCharacterState& own, std::uint32_t quest) {
  const auto found = std::ranges::find(own.Quests, quest, &QuestEntry::QuestId);
  return found == own.Quests.end() ? nullptr : &*found;
}

bool IsFinished(const QuestEntry& entry) {
  return entry.State == Ended || entry.State == Complete;
}

// Both level bounds are included: from 5 to 10 takes in 5 and 10. 0 as the upper bound means none,
// and 0 as the quest before means no condition. A finished quest can't be taken again. The country
// is not asked here; BeginTalk and QuestMarks test it themselves.
bool CanTakeQuest(const OwnCharacterState& own, const QuestRow& quest) {
  const auto finished = [&own](std::uint32_t id) {
    return std::ranges::find(own.FinishedQuests, id) != own.FinishedQuests.end();
  };
  return !HeldQuest(own, quest.Id) && !finished(quest.Id) && own.Level >= quest.LevelFrom &&
         (quest.LevelTo == 0 || own.Level <= quest.LevelTo) &&
         (quest.Before == 0 || finished(quest.Before));
}

bool AsksForThings(const Tables& tables, const QuestGoalRow& goal) {
  return ThingOf(tables, goal) != 0;
}

// Asks the quest table alone, not a character, so the answer is the same for everybody and may be
// yes where the list turns out empty.
bool TalksAboutQuests(const Tables& tables, std::string_view npc) {
  return std::ranges::any_of(Quests(tables).All(), [&](const QuestRow& quest) {
    return Holds(quest.Givers, npc) || Holds(quest.Takers, npc) ||
           std::ranges::any_of(quest.Goals,
                               [&](const QuestGoalRow& goal) { return Holds(goal.Codes, npc); });
  });
}

QuestMessages BeginTalk(QuestDialog& dialog, const OwnCharacterState& own, const Tables& tables,
                        std::string_view npc) {
  // Starts the dialog over: Offered, not named here, goes back to 0, so an earlier offer can't be
  // accepted after a new list.
  dialog = {.Npc = std::string(npc), .Listed = {}};
  net::TalkPage page{net::TalkPage::Shape::List, "", {}};
  // Both lists grow together, since AnswerTalk finds the quest by the place of the answer. The
  // page is headed by the greeting of the first listed quest that has one.
  const auto list = [&](const QuestRow& quest) {
    dialog.Listed.push_back(quest.Id);
    page.AnswerKeys.emplace_back(quest.NameKey);
    if (const std::string key = SpeechKey(quest, 0);
        page.TextKey.empty() && !tables.Data().Text(key).empty())
      page.TextKey = key;
  };
  // A finished quest is listed by those who take it, an unfinished one by whoever has a part in an
  // open goal.
  for (const QuestEntry& entry : own.Quests) {
    const QuestRow* quest = Quests(tables).Find(entry.QuestId);
    if (quest &&
        (IsFinished(entry) ? Holds(quest->Takers, npc) : OpenGoalAt(entry, *quest, npc) != nullptr))
      list(*quest);
  }
  for (const QuestRow& quest : Quests(tables).All())
    if (dialog.Listed.size() < MostListed && Holds(quest.Givers, npc) &&
        FitsCountry(own, tables, quest.Country) && CanTakeQuest(own, quest))
      list(quest);
  if (page.TextKey.empty()) page.TextKey = Farewell;
  return {page};
}

QuestMessages AnswerTalk(QuestDialog& dialog, const OwnCharacterState& own, const Tables& tables,
                         std::uint8_t answer) {
  // An offer lasts for one answer, whatever that answer is; Pick may then set a new one.
  const std::uint32_t offered = std::exchange(dialog.Offered, 0);
  if (answer >= net::AnswerTalkPage::FirstOfList) {
    const auto place = static_cast<std::size_t>(answer - net::AnswerTalkPage::FirstOfList);
    // A place beyond the list falls through and ends the talk.
    if (place < dialog.Listed.size()) return Pick(dialog, own, tables, dialog.Listed[place]);
  }
  QuestMessages messages;
  const QuestRow* quest =
      answer == net::AnswerTalkPage::Accept ? Quests(tables).Find(offered) : nullptr;
  // Asked again, because his level or his quests may have changed since the question was put. The
  // talk ends whether he takes the quest or not.
  if (quest && CanTakeQuest(own, *quest)) {
    messages.emplace_back(net::QuestChanged{Change::Added, BeginQuest(own, tables, *quest)});
    messages.emplace_back(net::QuestSound{});
  }
  messages.emplace_back(net::TalkBroken{});
  return messages;
}

QuestMessages CountKill(const OwnCharacterState& own, const Tables& tables,
                        std::string_view monster) {
  QuestMessages messages;
  // Several quests may count the same kill. The count starts from the record each time, so the
  // messages have to be applied before the next kill; otherwise both kills would yield the same
  // number.
  for (const QuestEntry& held : own.Quests) {
    const QuestRow* quest = Quests(tables).Find(held.QuestId);
    if (!quest || IsFinished(held)) continue;
    QuestEntry entry = held;
    // One goal for each quest.
    const auto counts = std::ranges::find_if(entry.Goals, [&](const net::QuestGoal& goal) {
      // Goals that ask for things are left out even if they are hunts: their progress is what lies
      // in the bag, counted by CountFinds.
      const QuestGoalRow* row = goal.Open ? quest->Goal(goal.Step) : nullptr;
      return row && row->IsHunt() && !AsksForThings(tables, *row) && Holds(row->Codes, monster);
    });
    if (counts == entry.Goals.end()) continue;
    const int before = counts->Counts.empty() ? 0 : static_cast<int>(counts->Counts[0]);
    // The row surely exists, as the search above has just found it by the same step.
    const QuestGoalRow& goal = *quest->Goal(counts->Step);
    SetCount(*counts, before + 1, goal.Wanted());
    // Read before the entry is moved away, since counts points into its goals. With 10 wanted, the
    // kill after 9 closes the goal, and its scene follows the update.
    const bool done = !counts->Open;
    TellUpdated(messages, std::move(entry), *quest, tables);
    if (done) TellScene(messages, goal);
  }
  return messages;
}

QuestMessages CountFinds(const OwnCharacterState& own, const Tables& tables) {
  QuestMessages messages;
  // Finished quests are counted too, unlike in CountKill: if he loses what he had gathered, the
  // goal opens again and the entry goes back to running.
  for (const QuestEntry& held : own.Quests) {
    const QuestRow* quest = Quests(tables).Find(held.QuestId);
    if (!quest || std::ranges::none_of(quest->Goals, [&](const QuestGoalRow& goal) {
          return AsksForThings(tables, goal);
        }))
      continue;
    QuestEntry entry = held;
    if (CountThings(entry, *quest, own, tables))
      TellUpdated(messages, std::move(entry), *quest, tables);
  }
  return messages;
}

std::vector<std::string_view> FindsOf(const OwnCharacterState& own, const Tables& tables,
                                      std::string_view monster) {
  // A thing wanted by two quests appears twice. The views come from the quest rows, not from the
  // character's entries.
  std::vector<std::string_view> finds;
  for (const QuestEntry& held : own.Quests) {
    const QuestRow* quest = Quests(tables).Find(held.QuestId);
    if (!quest) continue;
    for (const net::QuestGoal& goal : held.Goals) {
      const QuestGoalRow* row = goal.Open ? quest->Goal(goal.Step) : nullptr;
      // A goal that asks for things has at least one code, so front() is allowed here.
      if (row && AsksForThings(tables, *row) && Holds(row->Hunted, monster))
        finds.push_back(row->Codes.front());
    }
  }
  return finds;
}

QuestMessages TalkAbout(const OwnCharacterState& own, const Tables& tables, std::uint32_t quest) {
  // Empty when he doesn't hold the quest or the table doesn't know it.
  const QuestRow* row = HeldQuest(own, quest) ? Quests(tables).Find(quest) : nullptr;
  if (!row) return {};
  return {net::QuestTalk{quest, std::string(row->OfferKey.empty() ? Farewell : row->OfferKey)}};
}

// What was found for it goes as well: it begins from its beginning when it is taken again.
QuestMessages GiveUp(const OwnCharacterState& own, const Tables& tables, std::uint32_t quest) {
  constexpr int OfQuests = 7;  // a type number of things that serve nothing else
  QuestMessages messages;
  if (!HeldQuest(own, quest)) return messages;
  Hands hands(own, tables, messages);
  // Without a row no things are taken, but the removal below is still told, so an entry unknown to
  // the table can be given up as well.
  if (const QuestRow* row = Quests(tables).Find(quest))
    for (const QuestGoalRow& goal : row->Goals) {
      const gamedata::ObjectRow* thing = tables.Data().ObjectById(ThingOf(tables, goal));
      // Things of another type stay with him, even if the quest asked for them. If two goals name
      // the same thing, the first takes all of it and the second finds nothing.
      if (thing && thing->TypeId3 == OfQuests)
        hands.Take(thing->Id, net::CountBagItems(own, thing->Id));
    }
  net::QuestChanged gone{Change::Removed, {}};
  gone.Quest.QuestId = quest;
  messages.emplace_back(std::move(gone));
  return messages;
}

QuestReward PlanReward(const OwnCharacterState& own, const Tables& tables,
                       const net::ChooseQuestReward& wish) {
  const QuestEntry* held = HeldQuest(own, wish.QuestId);
  const QuestRow* quest = Quests(tables).Find(wish.QuestId);
  if (!held || !quest || !IsFinished(*held)) return Refused(NobodyForIt);
  QuestReward reward;
  Hands hands(own, tables, reward.Messages);
  // What he brought goes first and so makes room for what he gets. Just the wanted number is
  // taken: of 12 with 10 wanted, 2 stay. The moves count for nothing if a refusal follows, because
  // that returns a reward of its own.
  for (const QuestGoalRow& goal : quest->Goals)
    if (const std::uint32_t thing = ThingOf(tables, goal)) hands.Take(thing, goal.Wanted());

  // May be null: then there is no gold, no points, no experience and no choice, while the things
  // that are not optional are given all the same.
  const gamedata::QuestRewardRow* row = tables.Data().QuestRewards->Find(wish.QuestId);
  std::vector<std::uint32_t> offered;
  std::vector<std::pair<const gamedata::ObjectRow*, int>> given;
  for (const auto& item : tables.Data().QuestRewardItems->Of(wish.QuestId)) {
    const gamedata::ObjectRow* thing = tables.Data().ObjectByCodeName(item.Item);
    // Things for another country are not even offered, so wishing for one of them is refused
    // below.
    if (!thing || !thing->AsItem() || !FitsCountry(own, tables, item.Country)) continue;
    if (item.Optional) offered.push_back(thing->Id);
    if (!item.Optional || std::ranges::find(wish.Items, thing->Id) != wish.Items.end())
      given.emplace_back(thing, std::max(1, item.Count));
  }
  // Checked before anything is given. It also catches wishes for things that were never optional,
  // as those are not among the offered.
  if (!ChoosesWell(wish.Items, offered, row ? row->Choices : 0)) return Refused(ChooseFirst);
  for (const auto& [thing, count] : given)
    if (!hands.Give(*thing, count))
      return Refused(net::ItemMoved{{.Result = net::Result::Refused(BagFull)}});
  if (row) {
    hands.GiveGold(row->Gold);
    // Sent as a total, to match Apply: 3 he has and 2 he earns make 5.
    if (row->SkillPoints > 0)
      reward.Messages.emplace_back(
          net::OwnValue{net::OwnValue::Which::SkillPoints, own.SkillPoints + row->SkillPoints});
    reward.Experience = row->Experience;
  }
  // Carries the id alone; the rest of the entry stays at its defaults.
  net::QuestChanged finished{Change::Finished, {}};
  finished.Quest.QuestId = wish.QuestId;
  reward.Messages.emplace_back(std::move(finished));
  reward.Messages.emplace_back(
      net::QuestText{net::QuestText::What::Dialogue, std::string(Farewell)});
  return reward;
}

// ---- signs

namespace {

// Of those over somebody's head; the first of them counts.
enum class Sign : std::uint8_t { Start = 1, Going = 2, End = 3 };

// Gathers marks in the order they are added and hands them out once, through Sorted.
class Signs {
 public:
  explicit Signs(const Tables& tables) : data_(tables.Data()), walks_(*data_.QuestWalks) {}

  void Add(Sign sign, std::string_view npc) {
    // Somebody without a known place or without a row gets no mark. The height is left at 0.
    const gamedata::NpcPlace* place = walks_.PlaceOf(npc);
    const gamedata::ObjectRow* row = data_.ObjectByCodeName(npc);
    if (place && row) Put(sign, row->Id, {place->Region, place->X, 0, place->Z});
  }
  // The first field of the first creature that is wanted.
  void AddField(const std::vector<std::string_view>& monsters) {
    // Goes by the order of the areas, not of the monsters: the first area with any of them is
    // taken.
    const auto area = std::ranges::find_if(walks_.Areas(), [&](const gamedata::HuntingArea& one) {
      return Holds(monsters, one.Monster);
    });
    if (area == walks_.Areas().end()) return;
    // Fields outside dungeons are kept in map coordinates and need converting. A dungeon's field
    // is taken as it stands, under the dungeon's number as region, and a second mark shows the
    // door to it, if one is known.
    if (area->Dungeon == 0) return Put(Sign::Going, 0, OnMap(area->X, area->Y));
    Put(Sign::Going, 0, {area->Dungeon, area->X, 0, area->Y});
    if (const gamedata::TeleportPlaceRow* door = DoorTo(data_, area->Dungeon))
      Put(Sign::Going, 0, {door->Region, door->Position.x, door->Position.y, door->Position.z});
  }
  std::vector<net::QuestMapMark> Sorted() {
    // The End signs come first, then Start (1), then Going (2), with the order of adding kept
    // within a kind. Keys are numbered from 1 after the sorting: Going, Start and End added in
    // turn get 3, 2 and 1. The marks are moved out, so a second call would find none.
    std::ranges::stable_sort(marks_, {}, [](const net::QuestMapMark& mark) {
      return mark.Kind == static_cast<std::uint8_t>(Sign::End) ? 0 : mark.Kind;
    });
    for (std::size_t i = 0; i < marks_.size(); ++i)
      marks_[i].Key = static_cast<std::uint32_t>(i + 1);
    return std::move(marks_);
  }

 private:
  // As players read places.
  static net::Place OnMap(float x, float y) {
    // One region spans 192 map units and 1920 within itself. x = 96, y = -48 give column 135.5 and
    // row 91.75: region 91 << 8 | 135 = 23431, at 960 and 1440. The cast agrees with floor only
    // for columns and rows from 0 up, and a column above 255 would run into the row's bits.
    constexpr float Units = 192, Width = 1920;
    const float column = x / Units + 135, row = y / Units + 92;
    return {static_cast<std::uint16_t>(static_cast<int>(row) << 8 | static_cast<int>(column)),
            (column - std::floor(column)) * Width, 0, (row - std::floor(row)) * Width};
  }
  void Put(Sign sign, std::uint32_t refId, const net::Place& at) {
    constexpr std::uint8_t Shows = 2;
    // Key is filled in by Sorted.
    net::QuestMapMark mark;
    mark.Flags = Shows;
    mark.Kind = static_cast<std::uint8_t>(sign);
    mark.RefId = refId;
    mark.Position = at;
    marks_.push_back(mark);
  }

  const gamedata::ReferenceData& data_;
  const gamedata::QuestWalkTable& walks_;
  std::vector<net::QuestMapMark> marks_;
};

}  // namespace

std::vector<net::QuestMapMark> QuestMarks(const OwnCharacterState& own, const Tables& tables) {
  Signs signs(tables);
  for (const QuestEntry& entry : own.Quests) {
    const QuestRow* quest = Quests(tables).Find(entry.QuestId);
    if (!quest) continue;
    if (IsFinished(entry)) {
      for (const std::string_view npc : quest->Takers) signs.Add(Sign::End, npc);
      continue;
    }
    // Just the first open goal is shown, though others may be open too. A hunt points to the field
    // of its monsters, other goals to the people they name.
    const auto next = std::ranges::find(entry.Goals, true, &net::QuestGoal::Open);
    const QuestGoalRow* goal = next == entry.Goals.end() ? nullptr : quest->Goal(next->Step);
    if (goal && goal->IsHunt())
      signs.AddField(goal->Hunted);
    else if (goal)
      for (const std::string_view npc : goal->Codes) signs.Add(Sign::Going, npc);
  }
  // No bound on the number here, unlike on a talk's page.
  for (const QuestRow& quest : Quests(tables).All())
    if (FitsCountry(own, tables, quest.Country) && CanTakeQuest(own, quest))
      for (const std::string_view npc : quest.Givers) signs.Add(Sign::Start, npc);
  return signs.Sorted();
}

// Compares place by place, so the order counts and differing lengths are never the same. Key,
// RefId and Flags are not looked at: a change in those alone passes as no change.
bool SameMarks(const std::vector<net::QuestMapMark>& some,
               const std::vector<net::QuestMapMark>& others) {
  return std::ranges::equal(some, others, [](const auto& one, const auto& other) {
    return one.EntityId == other.EntityId && one.Kind == other.Kind &&
           one.Position == other.Position;
  });
}

}  // namespace rules
