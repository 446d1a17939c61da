/*
 * Brings quest givers, herds and gates around the player of the lone realm and writes to the game
 * log what is told about quests. Both switches end in Begin, which gathers all that is to be taken
 * back; the people are ordered at once, the gates after a delay. OnSession subscribes to a
 * session, and the Hear overloads turn its messages into log lines. They lean on shared state: a
 * page leaves listed_ and spoke_ for the messages after it, and known_ keeps each entry as last
 * told, to compare the next one with.
 */
#include "devtools/staging/quest_server.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <utility>

#include "app/session/lone_realm.h"
#include "app/session/record_tables.h"
#include "automation/walk/map_walker.h"
#include "engine/log/app_log.h"
#include "features/npc/npc_talk.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "net/records/entities.h"
#include "realm/realm.h"
#include "rules/quests/quest_goals.h"
#include "rules/quests/quest_talks.h"
#include "rules/quests/quests.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace devtools {

namespace {

constexpr int Reach = 1'500;  // in which they are counted, in units of the map
constexpr int Herd = 6;       // in each field

const gamedata::QuestTable& QuestsOf(const Stage& stage) {
  return stage.Data().QuestWalks->Quests();
}

// Counts from where the player stands at the realm's present time. Reach is in map units and the
// search takes tenths of them, so 1'500 becomes 15'000.
template <class Is>
std::ptrdiff_t CountNear(realm::Realm& realm, const realm::Client& player, const Is& is) {
  constexpr float Units = 10;
  const auto near = realm.Entities.Near(player.Body->Walk.PointAt(realm.Now()), Reach * Units);
  return std::ranges::count_if(near, [&is](const realm::Entity* one) { return is(*one); });
}

}  // namespace

QuestServer::QuestServer(Stage& stage) : stage_(stage) {
  const auto delay = [](const Words& words) { return words.NumberOr("-fakegatesdelay", 1.5); };
  stage.Details({"-fakegatesdelay"});
  stage.Scene("-fakequestserver", app::SwitchMoment::HudBuilt,
              [this, delay](const Words& words) { return Begin(true, delay(words)); });
  stage.Scene("-fakegates", app::SwitchMoment::HudBuilt,
              [this, delay](const Words& words) { return Begin(false, delay(words)); });
}

// The old subscriptions are dropped first, or messages would be handled once more for each session
// begun.
void QuestServer::OnSession(net::GameSession& session) {
  heard_.clear();
  // The message passed in is empty and only names the type, which picks both the subscription and
  // the Hear overload. IsAlone and tells_ are asked at each message, so a session that began
  // before the switch acted is heard as well.
  const auto hear = [&]<class Message>(const Message&) {
    heard_.push_back(session.On<Message>([this, &session](const Message& told) {
      if (session.IsAlone() && tells_) Hear(told);
    }));
  };
  hear(net::TalkPage());
  hear(net::QuestTalk());
  hear(net::QuestChanged());
  // Unlike the three above, this one doesn't ask for tells_. It remembers the kind and not the
  // unique id, because the entity may be gone when the quest's count is told.
  heard_.push_back(
      session.On<net::EntityStateChanged>([this](const net::EntityStateChanged& change) {
        constexpr std::uint8_t Dead = 2;
        if (change.Kind != net::EntityStateChanged::Change::Life || change.Value != Dead) return;
        const world::EntityRecord* one = stage_.Entities().Entities.Find(change.UniqueId);
        if (one && one->Kind() == net::EntityKind::Monster) fallen_ = one->Spawn.RefId;
      }));
}

// The list in braces is worked from left to right, so the people are ordered before the gates'
// routine is begun. Without people an empty TakeBack fills the first place.
TakeBack QuestServer::Begin(bool people, double delay) {
  return AllOf({people ? BringPeople() : TakeBack(), Put(Settings().Gates, true),
                [this] { stage_.Order("!gates off"); }, stage_.Run(OpenGates(delay))});
}

TakeBack QuestServer::BringPeople() {
  TakeBack back =
      AllOf({Put(tells_, true), Put(Settings().People, true),  // for whoever comes later
             Put(Settings().Monsters, Herd), [this] { stage_.Order("!people off"); }});
  stage_.Order("!people");
  stage_.Order(fmt::format("!herds {}", Herd));
  // Asked after both orders, so that whoever they bring is in the count.
  stage_.Ask([&](realm::Realm& realm, realm::Client& player) {
    const auto count = CountNear(realm, player, [&realm](const realm::Entity& one) {
      // An entity whose RefId has no row can't be matched by code name and isn't counted.
      const auto* row = realm.Tables.Items().Find(one.Shown.RefId);
      return row && one.Kind() == net::EntityKind::Npc &&
             rules::TalksAboutQuests(realm.Tables, row->CodeName);
    });
    engine::LogGame(
        fmt::format("FAKEQUEST server: {} quest NPCs spawned within {} game units", count, Reach));
  });
  return back;
}

engine::Routine QuestServer::OpenGates(double delay) const {
  co_await engine::Seconds(delay);
  stage_.Order("!gates");
  stage_.Ask([&](realm::Realm& realm, realm::Client& player) {
    const auto count = CountNear(realm, player, [](const realm::Entity& one) {
      return one.Kind() == net::EntityKind::Gate;
    });
    engine::LogGame(fmt::format(
        "FAKEGATES {} gate / ferry NPCs spawned within {} game units at {}", count, Reach,
        automation::MapWalker::PointText(stage_.Land().GameCoordinates(stage_.Player().Position))));
  });
}

// The live settings and no copy: what Put writes here is what the realm reads, and the take-backs
// restore the same fields.
realm::Scenario& QuestServer::Settings() const {
  return stage_.Get<app::LoneRealm>().Settings;
}

std::string_view QuestServer::CodeOf(std::uint32_t quest) const {
  const gamedata::QuestRow* row = QuestsOf(stage_).Find(quest);
  return row ? row->CodeName : std::string_view();
}

// An answer's number is its quest's place in listed_ on top of FirstOfList: the third quest listed
// is told as FirstOfList + 2. A quest that isn't in the list has no such number, and nothing is
// logged.
void QuestServer::TellAnswer(std::uint32_t quest, std::string_view means) const {
  const auto place = std::ranges::find(listed_, quest);
  if (place == listed_.end()) return;
  engine::LogGame(fmt::format("FAKEQUEST answer {} on {} -> {}",
                              net::AnswerTalkPage::FirstOfList + (place - listed_.begin()),
                              CodeOf(quest), means));
}

void QuestServer::Hear(const net::TalkPage& page) {
  using enum net::TalkPage::Shape;
  // Every page sets this anew, so a list or a question after a text clears it again.
  spoke_ = page.Kind == Text;
  if (page.Kind == Question)
    for (const std::uint32_t id : listed_) {
      // The row isn't tested for null, because listed_ takes only ids of rows found in this same
      // table.
      const gamedata::QuestRow* row = QuestsOf(stage_).Find(id);
      if (page.TextKey == row->OfferKey || page.TextKey == row->NameKey)
        return TellAnswer(id, "take?");
    }
  // Questions and texts leave listed_ as it is, since the answers to them are still numbered by
  // the last list.
  if (page.Kind != List) return;
  listed_.clear();
  std::vector<std::string_view> codes;
  for (const std::string& key : page.AnswerKeys) {
    const auto all = QuestsOf(stage_).All();
    // A page carries text keys and no quest numbers, so the quest is found by its name key; a key
    // that names none is passed over.
    const auto row = std::ranges::find(all, key, &gamedata::QuestRow::NameKey);
    if (row == all.end()) continue;
    listed_.push_back(row->Id);
    codes.push_back(row->CodeName);
  }
  const auto* npc = stage_.Data().ObjectById(stage_.Get<features::NpcTalk>().NpcRef());
  engine::LogGame(
      fmt::format("FAKEQUEST talk of {}: {}", npc ? npc->CodeName : "?",
                  codes.empty() ? "no quests" : fmt::format("{}", fmt::join(codes, ", "))));
}

void QuestServer::Hear(const net::QuestTalk& talk) {
  TellAnswer(talk.QuestId, "reward");
}

// Must run before known_ takes the new entry, or nothing would differ. With 3 told before and 4
// now, a line tells 4; a goal that still stands at 3 is silent. A quest not yet known is compared
// with 0.
void QuestServer::TellGoals(const net::QuestEntry& quest) const {
  const gamedata::QuestRow* row = QuestsOf(stage_).Find(quest.QuestId);
  const auto before = known_.find(quest.QuestId);
  for (std::size_t i = 0; row && i < quest.Goals.size(); ++i) {
    const net::QuestGoal& goal = quest.Goals[i];
    const gamedata::QuestGoalRow* wanted = row->Goal(goal.Step);
    // Only the first count is compared and told; a goal without counts stands at 0.
    const auto countOf = [](const net::QuestGoal& one) {
      return one.Counts.empty() ? 0u : one.Counts[0];
    };
    const std::uint32_t told = before != known_.end() && i < before->second.Goals.size()
                                   ? countOf(before->second.Goals[i])
                                   : 0;
    if (!wanted || countOf(goal) == told) continue;
    const auto* monster = stage_.Data().ObjectById(fallen_);
    // A goal that wants a thing is told by its own first code, as the fallen monster isn't what
    // was counted. The same holds when no monster is known; otherwise the monster's code name is
    // logged.
    const bool brings = rules::WantedThing(stage_.Get<app::GameRecordTables>(), *wanted) != 0;
    engine::LogGame(fmt::format("FAKEQUEST 0x30D5 update {} goal {}: {}/{} ({})", quest.QuestId,
                                goal.Step, countOf(goal), wanted->Wanted(),
                                brings || !monster ? wanted->Codes.front() : monster->CodeName));
  }
}

void QuestServer::Hear(const net::QuestChanged& change) {
  using enum net::QuestChanged::What;
  const net::QuestEntry& quest = change.Quest;
  // Read and cleared in one step for any change, so one text page explains no more than the one
  // change that follows it.
  const bool talked = std::exchange(spoke_, false);
  if (change.Change == Added)
    engine::LogGame(fmt::format("FAKEQUEST 0x30D5 add {} {}, {} goals", quest.QuestId,
                                CodeOf(quest.QuestId), quest.Goals.size()));
  // An update right after a text page is put down to the talk; any other is searched for goals
  // that have moved.
  if (change.Change == Updated) talked ? TellAnswer(quest.QuestId, "step done") : TellGoals(quest);
  if (change.Change == Updated && rules::IsFinished(quest))
    engine::LogGame(fmt::format("FAKEQUEST 0x30D5 update {} complete, state {}, turn in at {}",
                                quest.QuestId, quest.State, fmt::join(quest.TurnInNpcs, ",")));
  if (change.Change == Finished)
    engine::LogGame(
        fmt::format("FAKEQUEST 0x7515 reward of {} taken: 0x30D5 remove", quest.QuestId));
  // Comes last, since TellGoals needs the older entry. A quest that is gone is erased, so its
  // counts begin at 0 if it is taken again.
  if (change.IsGone())
    known_.erase(quest.QuestId);
  else
    known_[quest.QuestId] = quest;
}

}  // namespace devtools
