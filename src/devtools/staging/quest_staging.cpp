#include "devtools/staging/quest_staging.h"

#include <algorithm>
#include <fmt/format.h>
#include <glm/geometric.hpp>
#include <map>

#include "devtools/staging/entity_staging.h"
#include "engine/log/log.h"
#include "engine/platform/numbers.h"
#include "features/quests/new_quests.h"
#include "features/quests/offline_answers.h"
#include "features/quests/quest_book.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/game_hud.h"
#include "net/guard/schedule_messages.h"
#include "net/records/actions.h"
#include "net/records/entities.h"
#include "net/records/own_character.h"
#include "net/records/quest_talks.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/region_place.h"
#include "world/terrain/world_terrain.h"

namespace devtools {

using engine::Vec2;
using Change = net::QuestChanged::What;

namespace {

// Whoever gives quests or leads on stands near the own character, and what he hunts falls: with the
// client's own answers that is a quest from its offer to its reward, without a server.
class QuestStage {
 public:
  explicit QuestStage(Stage& stage) : stage_(stage) {}

  void OnSession(net::GameSession& session) {
    heard_.clear();
    heard_.push_back(session.On<net::ActionStarted>(
        [this](const net::ActionStarted& action) { CountBlows(action); }));
  }
  void OnWorld(const world::Surroundings&) { placed_ = false; }
  void Tick() {
    if (!On || placed_ || !stage_.InWorld() || !stage_.Session().IsAlone()) return;
    placed_ = true;
    PlacePeople();
    PlaceGates();
  }
  bool On = false;

 private:
  // False: he is too far away, or there already.
  bool Place(std::string_view code, net::EntityKind kind, const net::Place& at, float farthest) {
    constexpr std::uint16_t DungeonBit = 0x8000;
    const gamedata::ObjectRow* row = stage_.Data().ObjectByCodeName(code);
    const bool below = stage_.Land().IsDungeon();
    if (!row || below || (at.Region & DungeonBit) != 0) return false;
    const auto region = world::RegionPlace::Of(at.Region);
    const engine::Vec3 way = stage_.Land().Frame().OriginOf(region) + engine::Vec3(at.X, 0, at.Z) -
                             stage_.Player().Position;
    const bool there = stage_.Entities().Entities.First(
        [row](const world::EntityRecord& one) { return one.Spawn.RefId == row->Id; });
    if (there || glm::length(Vec2(way.x, way.z)) > farthest) return false;
    StageEntity(stage_, kind, row->Id, {way.x, way.z});
    return true;
  }
  void PlacePeople() {
    constexpr float Farthest = 1'500;
    int placed = 0;
    const gamedata::QuestWalkTable& walks = *stage_.Data().QuestWalks;
    for (const gamedata::NpcPlace& place : walks.Npcs())
      if (std::ranges::any_of(walks.Quests().All(), [&](const gamedata::QuestRow& quest) {
            return std::ranges::find(quest.Givers, place.Npc) != quest.Givers.end() ||
                   std::ranges::find(quest.Takers, place.Npc) != quest.Takers.end();
          }))
        placed +=
            Place(place.Npc, net::EntityKind::Npc, {place.Region, place.X, 0, place.Z}, Farthest);
    engine::Log(fmt::format(
        "[Tornvale] FAKEQUEST server: {} quest NPCs spawned within 1500 game units", placed));
  }
  void PlaceGates() {
    constexpr float Farthest = 1'500;
    for (const gamedata::TeleportPlaceRow& place : stage_.Data().TeleportPlaces->All())
      if (const gamedata::ObjectRow* row = stage_.Data().ObjectById(place.Object))
        Place(row->CodeName, net::EntityKind::Gate,
              {place.Region, place.Position.x, 0, place.Position.z}, Farthest);
  }
  void CountBlows(const net::ActionStarted& action) {
    constexpr int Stands = 3;
    if (!On || !stage_.Session().IsAlone()) return;
    for (const net::HitRecord& hit : action.Hits) {
      const auto* one = stage_.Entities().Entities.Find(hit.TargetId);
      if (!one || one->Kind() != net::EntityKind::Monster || one->Dead ||
          ++blows_[hit.TargetId] < Stands)
        continue;
      constexpr std::uint8_t Dead = 2;
      blows_.erase(hit.TargetId);
      stage_.Session().After(std::chrono::milliseconds(600), [this, id = hit.TargetId] {
        stage_.Session().Raise(
            net::EntityStateChanged{id, net::EntityStateChanged::Change::Life, Dead});
      });
    }
  }

  Stage& stage_;
  std::vector<engine::Subscription> heard_;
  std::map<std::uint32_t, int> blows_;
  bool placed_ = false;
};

net::QuestEntry MakeUp(const gamedata::QuestRow& quest, std::uint32_t done) {
  net::QuestEntry entry;
  entry.QuestId = quest.Id;
  for (const gamedata::QuestGoalRow& goal : quest.Goals)
    entry.Goals.push_back({.Step = static_cast<std::uint8_t>(goal.Number),
                           .Open = true,
                           .TextKey = std::string(goal.TextKey),
                           .Counts = {goal.Wanted() > 1 ? done : 0}});
  entry.GoalCount = static_cast<std::uint8_t>(entry.Goals.size());
  return entry;
}

}  // namespace

TakeBack StageQuests(Stage& stage) {
  std::vector<std::uint32_t> added;
  for (const std::uint32_t id : {53u, 61u, 54u}) {
    const gamedata::QuestRow* quest = stage.Data().QuestWalks->Quests().Find(id);
    if (!quest) continue;
    stage.Session().Raise(net::QuestChanged{Change::Added, MakeUp(*quest, 4)});
    added.push_back(id);
  }
  return [&stage, added] {
    for (const std::uint32_t id : added) {
      net::QuestChanged gone{Change::Removed, {}};
      gone.Quest.QuestId = id;
      stage.Session().Raise(gone);
    }
  };
}

TakeBack StageNewQuests(Stage& stage, int level) {
  stage.Get<features::NewQuests>().ShowQuestInfoForLevel(level);
  return [&stage] { stage.Get<features::NewQuests>().OnOtherCharacter(); };
}

TakeBack StageSchedule(Stage& stage) {
  stage.Session().Raise(features::MadeUpDay());
  return [&stage] { stage.Session().Raise(net::Schedule{}); };
}

void AddQuestStaging(Stage& stage) {
  using enum app::SwitchMoment;
  auto& staged = stage.App().Features.Make<QuestStage>("staged quests", stage);
  stage.Flag("-fakequestserver", SpawnsPlaced, [&staged] { staged.On = true; });
  stage.Flag("-fakeschedules", SpawnsPlaced,
             [&stage] { stage.Hud().OpenWindowByName("Schedules"); });
  stage.Value("-fakequest", SpawnsPlaced, [&stage](const std::string& mode) {
    StageQuests(stage);
    if (mode != "track") stage.Hud().OpenWindowByName("Quest");
  });
  stage.Value("-fakequestinfo", SpawnsPlaced, [&stage](const std::string& level) {
    StageNewQuests(stage, engine::ParseInteger<int>(level).value_or(stage.Own().Level));
    stage.Hud().OpenWindowByName("QuestInfo");
  });
}

}  // namespace devtools
