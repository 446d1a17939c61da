/*
 * Runs quests from the first talk to the reward: it counts kills and finds, lays quest things
 * beside the dead and keeps the signs on the map up to date. The rules functions work out what
 * changes and return messages; Tell applies these to the character and sends them to his client.
 * Kills come in through the death event, while finds and signs are looked at on a timer. The state
 * of a talk is kept with the character and cleared when the talk ends.
 */
#include "realm/town/quests.h"

#include <algorithm>

#include "gamedata/tables/quest_walk_table.h"
#include "net/records/game_events.h"
#include "realm/life/growth.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "realm/things/drops.h"
#include "realm/things/ledger.h"
#include "realm/world/talks.h"
#include "rules/quests/quest_goals.h"
#include "rules/quests/quest_marks.h"
#include "rules/quests/quest_rewards.h"
#include "rules/quests/quest_talks.h"
#include "rules/things.h"

namespace realm {
namespace {

constexpr std::chrono::milliseconds Look{500};  // for finds and signs
constexpr float Reach = 400;                    // of whoever pays

// Kept with a character.
struct OtherSigns {
  // Signs set through Point; SignsFor adds them behind those of the quests.
  std::vector<net::QuestMapMark> All;
};

rules::QuestDialog& DialogOf(Client& client) {
  return client.Character->Kept.Of<rules::QuestDialog>();
}

}  // namespace

Quests::Quests(Realm& realm) : realm_(realm) {
  realm.Keep(realm.Use<Health>().Died.Subscribe([this](Entity* one, Entity* by) {
    // Deaths without a killer, those caused by something other than a player, and those of
    // anything but monsters don't count.
    if (by && by->Player && one->Kind() == net::EntityKind::Monster) Count(*one, *by);
  }));
  realm.Keep(realm.Use<Talks>().Ended.Subscribe(
      [](Client& client, std::uint32_t) { DialogOf(client) = {}; }));
  // The marks are put into the state without a message of their own. ShowSigns later compares with
  // them, and so sends only what has changed since.
  realm.Keep(realm.Describing.Subscribe(
      [this](Client& client) { client.Character->State.QuestMarks = SignsFor(client); }));
  realm.Clock.Every(Look, [this] {
    for (const Entity* player : realm_.Entities.Players()) {
      Client& client = *player->Player;
      // Finds are counted from the state at each look and not when they are picked up, so a change
      // may show up to half a second late. Signs come after, since the counting may change them.
      Tell(client, rules::CountFinds(client.Character->State, realm_.Tables));
      ShowSigns(client);
    }
    return true;
  });
}

void Quests::Tell(Client& client, const rules::QuestMessages& messages) {
  // The same messages change the state and reach the client, which keeps the two in step. Quest
  // changes should therefore go through here and not straight into the state.
  rules::Apply(client.Character->State, messages);
  for (const rules::QuestMessage& message : messages)
    std::visit([&client](const auto& one) { client.Send(one); }, message);
}

void Quests::BeginTalk(Client& client, const Entity& npc) {
  const auto* row = realm_.Tables.Items().Find(npc.Shown.RefId);
  // The hook is tested before it is called, as calling an empty std::function throws. If it
  // returns true, it has taken over the talk and the usual one doesn't begin.
  if (row && !(TakesTalk && TakesTalk(client, row->CodeName)))
    Tell(client,
         rules::BeginTalk(DialogOf(client), client.Character->State, realm_.Tables, row->CodeName));
}

void Quests::Answer(Client& client, std::uint8_t answer) {
  if (TakesAnswer && TakesAnswer(client, answer)) return;
  // If he is no longer in talk with whom he has selected, the dialog is emptied first, so his
  // answer can't carry on an old talk.
  if (!realm_.Use<Talks>().PartnerOf(client, client.Selected)) DialogOf(client) = {};
  Tell(client, rules::AnswerTalk(DialogOf(client), client.Character->State, realm_.Tables, answer));
}

void Quests::Reward(Client& client, const net::ChooseQuestReward& wish) {
  const net::QuestEntry* held = rules::HeldQuest(client.Character->State, wish.QuestId);
  // The quest must be held and somebody who takes it in must be within reach. The order matters:
  // the list of those people is read from the held quest.
  if (!held || !IsNear(client, held->TurnInNpcs))
    return client.Send(net::RequestRefused{0x7515, rules::GeneralMessages, rules::NobodyForIt});
  const auto reward = rules::PlanReward(client.Character->State, realm_.Tables, wish);
  {
    // The block ends the ledger entry before the experience is given, so only what the messages
    // bring falls within it.
    const Ledger::Entry entry(client, Ledger::Given);
    Tell(client, reward.Messages);
  }
  if (reward.Experience > 0) realm_.Use<Growth>().Learn(*client.Body, reward.Experience, 0);
}

void Quests::Give(Client& client, std::uint32_t id, int done) {
  const auto& own = client.Character->State;
  const auto* quest = realm_.Tables.Data().QuestWalks->Quests().Find(id);
  // An unknown quest, or one he already holds, changes nothing; progress isn't added to a held
  // one.
  if (!quest || rules::HeldQuest(own, id)) return;
  // This has to come before the goals: the loop below looks the quest up in the same state and
  // uses the result without a test for null.
  Tell(client, {net::QuestChanged{net::QuestChanged::What::Added,
                                  rules::BeginQuest(own, realm_.Tables, *quest)}});
  // Only plain hunts are moved on; a hunt that wants a thing brought is left alone. With "!task 53
  // 4", each plain hunt of quest 53 is advanced by 4. The entry is looked up anew in each round,
  // because Tell has changed the state in between.
  for (const gamedata::QuestGoalRow& goal : quest->Goals)
    if (done > 0 && goal.IsHunt() && rules::WantedThing(realm_.Tables, goal) == 0)
      Tell(client, rules::Advance(*rules::HeldQuest(own, id), realm_.Tables, *quest, goal, done));
}

void Quests::Point(Client& client, std::vector<net::QuestMapMark> signs) {
  client.Character->Kept.Of<OtherSigns>().All = std::move(signs);
  // Shown at once, without waiting for the next look.
  ShowSigns(client);
}

void Quests::GiveUp(Client& client, std::uint32_t quest) {
  Tell(client, rules::GiveUp(client.Character->State, realm_.Tables, quest));
}

void Quests::TalkAbout(Client& client, std::uint32_t quest) {
  Tell(client, rules::TalkAbout(client.Character->State, realm_.Tables, quest));
}

// What is looked for lies beside the dead, for whoever has felled it.
void Quests::Count(const Entity& dead, const Entity& by) {
  const auto* row = realm_.Tables.Items().Find(dead.Shown.RefId);
  if (!row) return;
  Client& client = *by.Player;
  const auto& own = client.Character->State;
  // The names are views into table rows and not into the held quests, so Tell may change the
  // quests while this loop runs.
  for (const std::string_view monster : CountedAs(own, row->CodeName)) {
    // The kill is counted first, so the finds are worked out from the state after it.
    Tell(client, rules::CountKill(own, realm_.Tables, monster));
    for (const std::string_view find : rules::FindsOf(own, realm_.Tables, monster))
      if (const auto* thing = realm_.Tables.Items().FindByCode(find))
        realm_.Use<Drops>().LayFor(by, dead, rules::NewItem(*thing, 0, 1));
  }
}

std::vector<std::string_view> Quests::CountedAs(const net::OwnCharacterState& own,
                                                std::string_view monster) const {
  // Normally a kill counts for the monster that died. With the setting on, it counts for the first
  // monster of each open hunt instead, whatever died; with no open hunt the list is empty and
  // nothing counts.
  if (!realm_.Settings.AnyKillCounts) return {monster};
  std::vector<std::string_view> wanted;
  for (const net::QuestEntry& held : own.Quests)
    if (const gamedata::QuestGoalRow* hunt = rules::OpenHunt(realm_.Tables, held))
      if (std::ranges::find(wanted, hunt->Hunted.front()) == wanted.end())
        wanted.push_back(hunt->Hunted.front());
  return wanted;
}

std::vector<net::QuestMapMark> Quests::SignsFor(Client& client) {
  std::vector<net::QuestMapMark> signs = rules::QuestMarks(client.Character->State, realm_.Tables);
  for (net::QuestMapMark& sign : signs)
    if (sign.RefId != 0)
      realm_.Entities.Each([&sign](const Entity& one) {
        if (one.Shown.RefId == sign.RefId) sign.EntityId = one.Id();
      });
  const auto& others = client.Character->Kept.Of<OtherSigns>().All;
  signs.insert(signs.end(), others.begin(), others.end());
  return signs;
}

void Quests::ShowSigns(Client& client) {
  std::vector<net::QuestMapMark> signs = SignsFor(client);
  std::vector<net::QuestMapMark>& shown = client.Character->State.QuestMarks;
  // This runs twice a second for each player, so an unchanged set must not be sent again.
  if (rules::SameMarks(shown, signs)) return;
  shown = std::move(signs);
  client.Send(net::QuestMarksReceived{shown});
}

bool Quests::IsNear(const Client& client, const std::vector<std::uint32_t>& people) {
  bool near = false;
  const Time now = realm_.Now();
  // Both places are taken at the same moment, or somebody walking would be measured at two
  // different times.
  const WorldPoint at = client.Body->Walk.PointAt(now);
  realm_.Entities.Each([&](const Entity& one) {
    // A distance of exactly 400 still counts. The list is searched first, so distances are worked
    // out only for people on it, and an empty list gives false.
    near |= std::ranges::find(people, one.Shown.RefId) != people.end() &&
            Distance(one.Walk.PointAt(now), at) <= Reach;
  });
  return near;
}

namespace {

// Each is given once; the server only remembers which ones a character has had.
void AddGuides(Realm& realm) {
  constexpr std::size_t Most = 255;  // that a character's description has room for
  realm.On<net::EventGuide>([&realm](Client& client, const net::EventGuide& wish) {
    std::vector<std::uint32_t>& had = client.Character->State.FiredGuides;
    // Numbers count from First, so First + 3 is remembered as 3. A smaller guide would wrap around
    // here, but the test below returns before the number is used; First itself is turned away too.
    const std::uint32_t number = wish.Guide - net::EventGuide::First;
    if (!realm.Settings.Guides || wish.Guide <= net::EventGuide::First || had.size() >= Most ||
        std::ranges::find(had, number) != had.end())
      return;
    // The list is a reference into the character's state, so this is what stops a second giving.
    // With 254 in it one more fits; with 255 no more are taken.
    had.push_back(number);
    client.Send(net::GuideFired{number});
  });
}

}  // namespace

void AddQuests(Realm& realm) {
  AddGuides(realm);
  auto& quests = realm.Use<Quests>();
  // Choosing this option begins the quest talk; the pages that follow are answered through
  // AnswerTalkPage below.
  realm.Use<Talks>().Offer(
      net::TalkOption::Quests,
      [&realm](const gamedata::ObjectRow& npc) {
        return rules::TalksAboutQuests(realm.Tables, npc.CodeName);
      },
      [&quests](Client& client, Entity& npc) { quests.BeginTalk(client, npc); });
  // "!task 53 4": he has that quest, with four beaten already; "!task 53 off": no more.
  realm.OnOrder("task", [&quests](Client& client, const Order& order) {
    // The second word decides: "off" gives the quest up, otherwise it is read as the number
    // already beaten.
    if (order.Words.size() > 1 && order.Words[1] == "off")
      quests.GiveUp(client, order.Number(0));
    else
      quests.Give(client, order.Number(0), order.Number<int>(1));
  });
  realm.On<net::AnswerTalkPage>([&quests](Client& client, const net::AnswerTalkPage& page) {
    quests.Answer(client, page.Answer);
  });
  realm.On<net::ChooseQuestReward>([&quests](Client& client, const net::ChooseQuestReward& wish) {
    quests.Reward(client, wish);
  });
  realm.On<net::GiveUpQuest>([&quests](Client& client, const net::GiveUpQuest& wish) {
    quests.GiveUp(client, wish.QuestId);
  });
  realm.On<net::TalkAboutQuest>([&quests](Client& client, const net::TalkAboutQuest& wish) {
    quests.TalkAbout(client, wish.QuestId);
  });
}

}  // namespace realm
