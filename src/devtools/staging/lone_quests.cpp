/*
 * Plays the server's part for quests while the session is alone. Tick looks around the player at
 * intervals and places missing quest NPCs and gates from the game's tables. An attack wish becomes
 * repeated strokes in Strike; the hits come back as ActionStarted, and CountBlows lets a monster
 * fall after enough of them. Quest changes arrive in Hear, which has SpawnHunt set out new
 * monsters when none is left alive. The flags quests_ and Gates switch this on, and OnWorld resets
 * the timing for each new world.
 */
#include "devtools/staging/lone_quests.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <glm/geometric.hpp>

#include "devtools/staging/entity_staging.h"
#include "engine/log/log.h"
#include "engine/platform/numbers.h"
#include "features/quests/offline_answers.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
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
using engine::Vec3;
using net::EntityKind;

namespace {

// In map coordinates, of which one is ten units.
constexpr float FirstLook = 1'500, LaterLooks = 400, Unit = 10;

// Codes with "GATE_NPC_" belong to people who stand at a passage, so PlaceGates spawns them as
// NPCs and not as gates.
bool IsGate(std::string_view code) {
  return code.starts_with("GATE_") && !code.starts_with("GATE_NPC_");
}

}  // namespace

// Dropping the old subscriptions first keeps a new session from being heard along with the last
// one. It subscribes even while quests are off, because BeginQuests may come later; the handlers
// check quests_ themselves.
void LoneQuests::OnSession(net::GameSession& session) {
  heard_.clear();
  heard_.push_back(session.On<net::ActionStarted>(
      [this](const net::ActionStarted& action) { CountBlows(action); }));
  heard_.push_back(
      session.On<net::QuestChanged>([this](const net::QuestChanged& change) { Hear(change); }));
}

void LoneQuests::BeginQuests() {
  quests_ = true;
  stage_.Session().Answer<net::Attack>([this](const net::Attack& wish) { Strike(wish.TargetId); });
}

// One stroke, which then calls itself again after a pause. There is no other stop signal: the
// chain ends when the checks at the top fail, so selecting something else or walking off is
// enough.
void LoneQuests::Strike(std::uint32_t monster) {
  constexpr float Reach = 60;               // some may stand behind a wall
  constexpr std::uint32_t PlainStroke = 2;  // a skill
  constexpr std::chrono::milliseconds Pause{900};
  if (!stage_.InWorld() || stage_.Entities().Selected != monster || stage_.Player().IsWalking())
    return;
  // Looked up anew by its id each time, since the monster may have been removed during the pause
  // or the walk.
  const auto* one = stage_.Entities().Entities.Find(monster);
  if (!one || one->Dead) return;
  // The walk aims for 54 of the 60 units, so that the check passes on arrival and doesn't start
  // another walk.
  if (glm::distance(one->Position, stage_.Player().Position) > Reach)
    return stage_.Player().WalkToInteract(one->Position, Reach * 0.9f,
                                          [this, monster] { Strike(monster); });
  stage_.Session().Send(net::CastSkill{PlainStroke, monster});
  stage_.Session().After(Pause, [this, monster] { Strike(monster); });
}

void LoneQuests::Tick(double now) {
  constexpr double Pause = 3;
  if ((!quests_ && !Gates) || !stage_.InWorld() || !stage_.Session().IsAlone()) return;
  // Worked out before since_ is set, and true until a look has been made in this world. That way a
  // next_ left over from the last world can't hold up the first look.
  const bool first = since_ < 0 || !placed_;
  if (since_ < 0) {
    since_ = now;
    placed_ = false;
  }
  // With the world first seen at 10.0 and a Delay of 1.5, the wide look comes at 11.5 and the
  // next, narrower one at 14.5.
  if (now - since_ < Delay || (!first && now < next_)) return;
  next_ = now + Pause;
  placed_ = true;
  const float farthest = first ? FirstLook : LaterLooks;
  const int people = quests_ ? PlacePeople(farthest) : 0;
  if (people > 0)
    engine::Log(
        fmt::format("[Tornvale] FAKEQUEST server: {} quest NPCs spawned within {} game units",
                    people, farthest));
  // Gates are placed in both modes, people only with quests. A first look is logged even if it
  // finds nothing, later ones only when something was added, which keeps the log short.
  const int gates = PlaceGates(farthest);
  const Vec2 here = stage_.Land().GameCoordinates(stage_.Player().Position);
  if (first || gates > 0)
    engine::Log(
        fmt::format("[Tornvale] FAKEGATES {} gate / ferry NPCs spawned within {} game units at "
                    "{:.0f},{:.0f}",
                    gates, farthest, here.x, here.y));
}

// Where no ground is loaded yet nobody can stand: he comes with a later look.
bool LoneQuests::Place(const gamedata::ObjectRow& row, EntityKind kind, const net::Place& at,
                       float farthest) {
  const world::WorldTerrain& land = stage_.Land();
  // A place in a dungeon counts only inside that same dungeon, and a place above ground only while
  // the player is above ground.
  const bool below = (at.Region & world::RegionPlace::DungeonBit) != 0;
  if (below ? at.Region != land.DungeonId() : land.IsDungeon()) return false;
  const Vec3 point = land.Frame().OriginOf(world::RegionPlace::Of(at.Region)) + Vec3(at.X, 0, at.Z);
  const Vec3 way = point - stage_.Player().Position;
  // Compares by RefId alone, so whoever already stands there isn't placed again at each look.
  const bool there = stage_.Entities().Entities.First(
      [&row](const world::EntityRecord& one) { return one.Spawn.RefId == row.Id; });
  // The distance is level, without height, and in world units: 400 map units are 4,000. A ground
  // height that isn't finite means the ground isn't loaded.
  if (there || glm::length(Vec2(way.x, way.z)) > farthest * Unit ||
      !std::isfinite(land.GroundHeightAt(point.x, point.z)))
    return false;
  // StageEntity wants the offset from the player, not the point itself.
  StageEntity(stage_, kind, row.Id, {way.x, way.z});
  return true;
}

int LoneQuests::PlacePeople(float farthest) {
  const gamedata::QuestWalkTable& walks = *stage_.Data().QuestWalks;
  int placed = 0;
  for (const gamedata::NpcPlace& place : walks.Npcs()) {
    const gamedata::ObjectRow* row = stage_.Data().ObjectByCodeName(place.Npc);
    // Leaves out NPCs that have no object row, are marked unusable or have no part in a quest.
    if (row && place.Usable && stage_.Get<features::QuestAnswers>().HasPartIn(place.Npc))
      placed += Place(*row, EntityKind::Npc, {place.Region, place.X, 0, place.Z}, farthest);
  }
  return placed;
}

int LoneQuests::PlaceGates(float farthest) {
  int placed = 0;
  for (const gamedata::TeleportPlaceRow& place : stage_.Data().TeleportPlaces->All())
    if (const gamedata::ObjectRow* row = stage_.Data().ObjectById(place.Object))
      placed += Place(*row, IsGate(row->CodeName) ? EntityKind::Gate : EntityKind::Npc,
                      {place.Region, place.Position.x, 0, place.Position.z}, farthest);
  return placed;
}

// Goes by the kind of object, not by who placed it: with the staging on, an entity whose RefId is
// in the teleport table counts. An unknown id answers false.
bool LoneQuests::IsFakeGateEntity(std::uint32_t uniqueId) const {
  if ((!quests_ && !Gates) || !stage_.InWorld()) return false;
  const auto* one = stage_.Entities().Entities.Find(uniqueId);
  return one && std::ranges::any_of(stage_.Data().TeleportPlaces->All(),
                                    [one](const gamedata::TeleportPlaceRow& place) {
                                      return place.Object == one->Spawn.RefId;
                                    });
}

void LoneQuests::CountBlows(const net::ActionStarted& action) {
  constexpr int Stands = 3;
  constexpr std::chrono::milliseconds Falls{600}, Lies{4'000};
  if (!quests_ || !stage_.Session().IsAlone()) return;
  for (const net::HitRecord& hit : action.Hits) {
    const auto* one = stage_.Entities().Entities.Find(hit.TargetId);
    // Only monsters get as far as the counter. Testing for exactly the third hit means that a
    // fourth, landing before the fall, doesn't schedule a second one.
    if (!one || one->Kind() != EntityKind::Monster || ++blows_[hit.TargetId] != Stands) continue;
    constexpr std::uint8_t Dead = 2;
    // The id is copied, since the hit record is gone when the timer fires.
    stage_.Session().After(Falls, [this, id = hit.TargetId] {
      stage_.Session().Raise(
          net::EntityStateChanged{id, net::EntityStateChanged::Change::Life, Dead});
    });
    // The body goes 4,600 ms after the third hit, having lain for 4,000. The count is erased too,
    // so that a later monster with the same id starts from zero.
    stage_.Session().After(Falls + Lies, [this, id = hit.TargetId] {
      blows_.erase(id);
      stage_.Entities().DespawnEntity(id, true);
    });
  }
}

// The next ones come once none of the last is left.
void LoneQuests::Hear(const net::QuestChanged& change) {
  if (!quests_ || change.IsGone() || !stage_.InWorld() || !stage_.Session().IsAlone()) return;
  // One living monster of whatever sort holds back the next group, so a half-beaten group isn't
  // topped up.
  const auto alive = stage_.Entities().Entities.First([](const world::EntityRecord& one) {
    return one.Kind() == EntityKind::Monster && !one.Dead;
  });
  if (!alive) SpawnHunt();
}

void LoneQuests::SpawnHunt() {
  constexpr Vec2 Around[] = {{30, 20}, {-25, 35}, {15, -40}, {-40, -15}};
  for (const net::QuestEntry& held : stage_.Own().Quests) {
    const auto* quest = stage_.Data().QuestWalks->Quests().Find(held.QuestId);
    const auto open = std::ranges::find_if(held.Goals, [quest](const net::QuestGoal& goal) {
      const auto* row = quest && goal.Open ? quest->Goal(goal.Step) : nullptr;
      return row && row->IsHunt() && !row->Hunted.empty();
    });
    // Past this line quest can't be null, because the search finds no goal without it.
    if (open == held.Goals.end()) continue;
    const auto* monster = stage_.Data().ObjectByCodeName(quest->Goal(open->Step)->Hunted.front());
    // A code name without an object row passes the turn to the next quest; otherwise the first
    // match ends the search, so one call serves one quest.
    if (!monster) continue;
    for (const Vec2 aside : Around) StageEntity(stage_, EntityKind::Monster, monster->Id, aside);
    return engine::Log(fmt::format("[Tornvale] FAKEQUEST {} {} at the hunting area of {}",
                                   std::size(Around), monster->CodeName, quest->CodeName));
  }
}

void AddLoneQuests(Stage& stage) {
  using enum app::SwitchMoment;
  auto& staged = stage.App().Features.Make<LoneQuests>("staged quests", stage);
  auto& answers = stage.Get<features::QuestAnswers>();
  stage.Flag("-fakequestserver", SpawnsPlaced, [&staged] { staged.BeginQuests(); });
  stage.Flag("-fakegates", SpawnsPlaced, [&staged] { staged.Gates = true; });
  stage.Flag("-fakequestanykill", SpawnsPlaced, [&answers] { answers.AnyKillCounts = true; });
  stage.Flag("-fakeguidetrigger", SpawnsPlaced, [&answers] { answers.GivesGuides = true; });
  stage.Value("-fakegatesdelay", HudBuilt, [&staged](const std::string& seconds) {
    // A value that can't be read leaves the delay as it was.
    staged.Delay = engine::ParseNumber(seconds).value_or(staged.Delay);
  });
}

}  // namespace devtools
