/*
 * Answers quest, schedule and guide requests the way a server would. OnSession registers an answer
 * for each kind of request; most ask the quest rules what follows and pass the resulting messages
 * to Tell, which raises them in the session. dialog_ carries a talk from one page to the next,
 * until the talk ends or another character comes. Outside of requests, deaths are counted as they
 * are heard, and Tick regularly counts finds and renews the map marks, in both cases only when the
 * session is alone.
 */
#include "features/quests/offline_answers.h"

#include <algorithm>

#include "features/npc/offline_answers.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "net/guard/schedule_messages.h"
#include "net/records/bag_rules.h"
#include "net/records/entities.h"
#include "net/records/game_events.h"
#include "net/records/growth.h"
#include "net/records/messages.h"
#include "net/session/game_session.h"
#include "rules/quests/quest_goals.h"
#include "rules/quests/quest_marks.h"
#include "rules/quests/quest_rewards.h"
#include "rules/tables.h"
#include "rules/things.h"
#include "world/entities/entity_manager.h"

namespace features {

// Builds the same day at each call; the waiting times are fixed and don't run down between calls.
net::Schedule MadeUpDay() {
  constexpr std::uint32_t HalfHour = 1'800;
  constexpr std::int32_t WithoutEnd = 70;
  const struct {
    std::int32_t Id;
    std::string_view Name, Where;
    std::uint32_t StartsIn;  // 0: it runs
    bool Weekly = false;
  } events[] = {{64, "[SPC] Special Goods Time", "", 0},
                {70, "[LPN] Lucky Party Number", "Party Matching", 0},
                {71, "[LG] Lucky Global", "Global chat", 3'133},
                {36, "[CTF] Capture The Flag", "Event So-Ok", 5'035},
                {37, "[BA] Battle Arena (Score)", "Arena Manager", 8'635},
                {62, "[BA] Battle Arena (Flag)", "Arena Manager", 15'835},
                {52, "[WOL] War of Leagues", ".join (chat)", 21'835},
                {63, "[LMS] Last Man Standing Custom", ".join (chat)", 30'835},
                {65, "[TT] Thief Trade", "Thief Trade", 2'825},
                {38, "[FW] Fortress War", "Fortress War Manager", 277'200, true},
                {31, "[TD] Tower Defender", ".join (chat)", 100'800, true}};
  net::Schedule day;
  for (const auto& event : events) {
    net::ScheduledEvent& made = day.Events.emplace_back();
    made.Id = event.Id;
    made.Name = event.Name;
    made.Where = event.Where;
    made.Running = event.StartsIn == 0;
    made.StartsIn = event.StartsIn;
    // Only running events get a duration: 64 runs and lasts 1,800 seconds, 70 runs with 0, and 71,
    // which starts in 3,133 seconds, has 0 as well.
    made.Lasts = made.Running && event.Id != WithoutEnd ? HalfHour : 0;
    made.Weekly = event.Weekly;
  }
  day.Doors = {{52, 1, 1, 0},    {63, 1, 2, 0},     {31, 1, 0, 0},
               {36, 2, 0, 3861}, {37, 2, 0, 24642}, {62, 2, 0, 24642}};
  return day;
}

QuestAnswers::QuestAnswers(const rules::Tables& tables, NpcAnswers& town) : tables_(tables) {
  // The callback uses session_, so OnSession has to come before the first talk.
  town.Granted = [this](net::TalkOption option, std::uint32_t refId) {
    const gamedata::ObjectRow* npc = tables_.Data().ObjectById(refId);
    if (option != net::TalkOption::Quests || !npc) return;
    // Talks goes first; if it is unset or returns false, the rules begin the talk.
    if (!Talks || !Talks(npc->CodeName))
      Tell(rules::BeginTalk(dialog_, session_->OwnCharacter(), tables_, npc->CodeName));
  };
}

void QuestAnswers::OnSession(net::GameSession& session) {
  session_ = &session;
  session.Answer<net::AnswerTalkPage>([this](const net::AnswerTalkPage& page) {
    // When Hears takes the answer, dialog_ is left where it was.
    if (Hears && Hears(page.Answer)) return;
    Tell(rules::AnswerTalk(dialog_, session_->OwnCharacter(), tables_, page.Answer));
  });
  session.Answer<net::ChooseQuestReward>(
      [this](const net::ChooseQuestReward& wish) { Reward(wish); });
  session.Answer<net::GiveUpQuest>([this](const net::GiveUpQuest& wish) {
    Tell(rules::GiveUp(session_->OwnCharacter(), tables_, wish.QuestId));
  });
  session.Answer<net::TalkAboutQuest>([this](const net::TalkAboutQuest& wish) {
    Tell(rules::TalkAbout(session_->OwnCharacter(), tables_, wish.QuestId));
  });
  session.Answer<net::EventGuide>([this](const net::EventGuide& wish) {
    // Without GivesGuides the request stays unanswered. The number goes back counted from First,
    // which EventGuides adds again when it hears it.
    if (GivesGuides) session_->Raise(net::GuideFired{wish.Guide - net::EventGuide::First});
  });
  session.Answer<net::AskSchedule>(
      [this](const net::AskSchedule&) { session_->Raise(MadeUpDay()); });
  // Returns a copy of the name, since the day it is found in ends with the call. An unknown id
  // gives an empty name.
  const auto nameOf = [](std::int32_t id) {
    const net::Schedule day = MadeUpDay();
    const auto event = std::ranges::find(day.Events, id, &net::ScheduledEvent::Id);
    return event == day.Events.end() ? std::string() : event->Name;
  };
  session.Answer<net::JoinEvent>([this, nameOf](const net::JoinEvent& wish) {
    session_->Raise(net::SystemText{"TVM_EVENT_JOINED", nameOf(wish.Event)});
  });
  session.Answer<net::RemindEvent>([this, nameOf](const net::RemindEvent& wish) {
    session_->Raise(net::SystemText{"TVM_EVENT_REMINDS", nameOf(wish.Event)});
  });
  heard_.clear();
  heard_.push_back(
      session.On<net::NpcTalkEnded>([this](const net::NpcTalkEnded&) { dialog_ = {}; }));
  heard_.push_back(session.On<net::EntityStateChanged>(
      [this](const net::EntityStateChanged& change) { Count(change); }));
}

void QuestAnswers::Tell(const rules::QuestMessages& messages) {
  // Each message is raised as its own type, not as the variant, so that those who listen for that
  // type hear it.
  for (const rules::QuestMessage& message : messages)
    std::visit([this](const auto& one) { session_->Raise(one); }, message);
}

// What is looked for comes into the bag at once: nothing drops here.
void QuestAnswers::Count(const net::EntityStateChanged& change) {
  constexpr std::uint8_t Dead = 2;
  // With a real server, that server counts the kills; doing it here too would count them twice.
  if (!session_->IsAlone() || change.Kind != net::EntityStateChanged::Change::Life ||
      change.Value != Dead)
    return;
  const world::EntityManager* registry = around_.Entities.Get();
  const world::EntityRecord* one = registry ? registry->Entities.Find(change.UniqueId) : nullptr;
  // The death names only an entity, so its kind and row are looked up in the registry. Whoever
  // isn't found there, or isn't a monster, doesn't count.
  const gamedata::ObjectRow* row = one && one->Kind() == net::EntityKind::Monster
                                       ? tables_.Data().ObjectById(one->Spawn.RefId)
                                       : nullptr;
  if (!row) return;
  const net::OwnCharacterState& own = session_->OwnCharacter();
  // The names are collected before the first message is raised, so goals that change on the way
  // don't alter the list being walked.
  for (const std::string_view monster : CountedAs(row->CodeName)) {
    Tell(rules::CountKill(own, tables_, monster));
    for (const std::string_view find : rules::FindsOf(own, tables_, monster))
      if (const gamedata::ObjectRow* thing = tables_.Data().ObjectByCodeName(find))
        if (const auto gained = net::PlanGain(own, tables_, rules::NewItem(*thing, 0)))
          session_->Raise(net::ItemMoved{*gained});
  }
}

// Gives the monster itself, or with AnyKillCounts what the held quests are hunting, whatever was
// killed.
std::vector<std::string_view> QuestAnswers::CountedAs(std::string_view monster) const {
  if (!AnyKillCounts) return {monster};
  std::vector<std::string_view> wanted;
  for (const net::QuestEntry& held : session_->OwnCharacter().Quests) {
    const auto* quest = tables_.Data().QuestWalks->Quests().Find(held.QuestId);
    for (const net::QuestGoal& goal : held.Goals) {
      const auto* row = quest && goal.Open ? quest->Goal(goal.Step) : nullptr;
      if (!row || !row->IsHunt() || row->Hunted.empty()) continue;
      // A name goes in once even if several quests want it; otherwise one kill would be counted
      // again for each of them.
      if (std::ranges::find(wanted, row->Hunted.front()) == wanted.end())
        wanted.push_back(row->Hunted.front());
      // At most one open hunt for each quest, so a single kill doesn't move several of its goals
      // along.
      break;
    }
  }
  return wanted;
}

// Refuses alike when the quest isn't held and when nobody who takes it is around. Otherwise the
// messages of the reward go out first, then the experience, then the new level.
void QuestAnswers::Reward(const net::ChooseQuestReward& wish) {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  const net::QuestEntry* held = rules::HeldQuest(own, wish.QuestId);
  if (!held || !IsNear(held->TurnInNpcs))
    return session_->Raise(net::RequestRefused{0x7515, rules::GeneralMessages, rules::NobodyForIt});
  const rules::QuestReward reward = rules::PlanReward(own, tables_, wish);
  Tell(reward.Messages);
  if (reward.Experience <= 0) return;
  net::ExpChanged change;
  change.Experience = reward.Experience;
  // Worked out on a copy, because the character himself is to change through the message that is
  // raised.
  net::OwnCharacterState after = own;
  net::ApplyExperience(after, change, tables_);
  change.Level = after.Level;
  // Compared before the change is raised, while own still has the old level: from 4 to 5 it is
  // set, from 4 to 4 it isn't.
  change.TellsLevel = after.Level > own.Level;
  session_->Raise(change);
  if (change.TellsLevel) session_->Raise(net::LevelUp{own.UniqueId});
}

// Near means present among the entities, by reference id; no distance is measured.
bool QuestAnswers::IsNear(const std::vector<std::uint32_t>& people) const {
  const world::EntityManager* registry = around_.Entities.Get();
  return registry && registry->Entities.First([&](const world::EntityRecord& one) {
    return std::ranges::find(people, one.Spawn.RefId) != people.end();
  });
}

void QuestAnswers::Tick(double now) {
  constexpr double Pause = 0.5;
  // Looks at most twice a second: after a look at 10.0, 10.3 is too early and 10.5 is not. OnWorld
  // sets looked_ to 0, so a new world is looked at without waiting.
  if ((looked_ > 0 && now - looked_ < Pause) || !session_ || !session_->IsAlone() ||
      !session_->IsInWorld() || !around_.Entities)
    return;
  looked_ = now;
  // Finds are counted before the signs, so the marks are worked out after those messages were
  // raised.
  Tell(rules::CountFinds(session_->OwnCharacter(), tables_));
  ShowSigns();
}

void QuestAnswers::ShowSigns() {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  std::vector<net::QuestMapMark> marks = rules::QuestMarks(own, tables_);
  for (net::QuestMapMark& mark : marks) {
    // A mark that names a person gets the first entity with that reference id; if none is there,
    // it keeps the EntityId it came with.
    const auto* one = mark.RefId == 0
                          ? nullptr
                          : around_.Entities->Entities.First([&](const world::EntityRecord& other) {
                              return other.Spawn.RefId == mark.RefId;
                            });
    if (one) mark.EntityId = one->UniqueId();
  }
  // The staged marks are added after the search, so they need to bring their own EntityId.
  marks.insert(marks.end(), Marks.begin(), Marks.end());
  // Raised only when something differs, or listeners would hear of the marks at every look.
  if (!rules::SameMarks(own.QuestMarks, marks))
    session_->Raise(net::QuestMarksReceived{std::move(marks)});
}

}  // namespace features
