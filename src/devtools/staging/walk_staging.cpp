/*
 * Walks, taps and turns the camera from launch switches. Each value is read as a pair of numbers
 * and then goes one of three ways: as a place of the game straight to the player's controller, as
 * a share of the screen to the ground tap handler, or as scripted fingers through the ordinary
 * input. The delays grow from walk to tap to taps, so switches given together play in that order.
 * The camera switches put the old value back when they are taken back.
 */
#include "devtools/staging/walk_staging.h"

#include <fmt/format.h>
#include <optional>

#include "engine/core/engine.h"
#include "engine/core/routine.h"
#include "engine/graphics/camera.h"
#include "engine/log/log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/player/ground_tap.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace devtools {

using engine::Vec2;

namespace {

// Seconds.
constexpr double BeforeClick = 4, BeforeTap = 6, BeforeTaps = 8, AfterTap = 2.5;

// "6420,1030"
std::optional<Vec2> PointIn(std::string_view text) {
  // Exactly two readable numbers are needed: "6420" and "1,2,3" both give nothing, and the callers
  // then do nothing.
  const auto parts = engine::Split(text, ',');
  if (parts.size() != 2) return std::nullopt;
  const auto x = engine::ParseNumber(parts[0]), y = engine::ParseNumber(parts[1]);
  if (!x || !y) return std::nullopt;
  return Vec2(*x, *y);
}

// A share of the screen's width and height, from its lower left corner.
Vec2 OnScreen(const engine::Camera& camera, Vec2 share) {
  // A share of 0.5,0.5 on a target of 1280 by 720 is the point 640,360. Shares outside 0 to 1 are
  // not held back.
  return share * camera.TargetSize();
}

// "0.5,0.5" of the screen, or "mob:3,4" units east and north of the first monster.
std::optional<Vec2> PointOfEntry(const Stage& stage, std::string_view entry) {
  constexpr std::string_view ByMonster = "mob:";
  const engine::Camera* camera = engine::MainCamera();
  const bool byMonster = entry.starts_with(ByMonster);
  const auto numbers = PointIn(byMonster ? entry.substr(ByMonster.size()) : entry);
  if (!numbers || !camera) return std::nullopt;
  if (!byMonster) return OnScreen(*camera, *numbers);
  const world::EntityManager& registry = stage.Entities();
  // Looked up when the entry's turn comes, so the offset counts from where the monster stands by
  // then.
  const auto* monster =
      registry.Entities.Find(world::FirstUniqueIdOfKind(registry, net::EntityKind::Monster));
  if (!monster) return std::nullopt;
  engine::Log(fmt::format("[Click] fake click on the ground {:g},{:g} from monster {}", numbers->x,
                          numbers->y, monster->UniqueId()));
  // The second number goes to z, since y is the height; OnFloor settles the height before the
  // point is projected.
  return Vec2(camera->WorldToScreen(
      registry.OnFloor(monster->Position + engine::Vec3(numbers->x, 0, numbers->y))));
}

// The script is taken by value because the routine goes on long after its caller has returned. The
// stage is only referred to and has to outlive it.
engine::Routine TapAround(const Stage& stage, std::string script) {
  const world::PlayerController& player = stage.Player();
  for (const std::string_view entry : engine::Split(script, ';')) {
    const auto point = PointOfEntry(stage, entry);
    // An entry without a point is skipped at once, without the wait.
    if (!point) continue;
    engine::Log(fmt::format("[Click] fake click at {}", entry));
    constexpr int Finger = 9;
    // The press is set for the coming frame and the release for one step later: at frame 100 the
    // finger goes down at 101. Both carry the same finger number, which makes them one tap.
    const auto now = engine::ScriptMoment::Frame(player.OwnEngine().Time().Frame() + 1);
    engine::InputScript& fingers = player.OwnEngine().Inputs().Script();
    fingers.Press(now, Finger, *point);
    fingers.Release(now.After(1), Finger, *point);
    co_await engine::Seconds(AfterTap);
    engine::Log(fmt::format("[Click] after {:g} s the character is at {}", AfterTap,
                            world::PositionReadout(stage.Land(), player.Position)));
  }
}

}  // namespace

void StageWalk(const Stage& stage, Vec2 point) {
  const engine::Vec3 flat = stage.Land().PointOfGame(point.x, point.y);
  // The walk needs a point on the terrain, so only x and z of the converted place are used.
  stage.Player().WalkToSpot(stage.Land().TerrainPointAt(flat.x, flat.z));
}

void StageGroundTap(const Stage& stage, Vec2 share) {
  const engine::Camera* camera = engine::MainCamera();
  if (!camera) return;
  const Vec2 point = OnScreen(*camera, share);
  stage.Entities().Taps.GroundTapped({.Point = point, .Ray = camera->ScreenToRay(point)});
}

TakeBack StageTaps(const Stage& stage, const std::string& script) {
  // Logging is switched on before the routine starts, so the first tap is logged too.
  return AllOf({Put(stage.Get<world::EntitySettings>().LogClicks, true),
                stage.Run(TapAround(stage, script))});
}

void AddWalkStaging(Stage& stage) {
  using enum app::SwitchMoment;
  for (const char* name : {"-clickto", "-fakewalk"})
    stage.Scene(
        name, WorldEntered,
        [&stage](const Words& words) {
          if (const auto point = PointIn(words.Value())) StageWalk(stage, *point);
        },
        BeforeClick);
  stage.Scene(
      "-faketap", WorldEntered,
      [&stage](const Words& words) {
        if (const auto share = PointIn(words.Value())) StageGroundTap(stage, *share);
      },
      BeforeTap);
  stage.Scene(
      "-fakeclicks", WorldEntered,
      [&stage](const Words& words) { return StageTaps(stage, words.Value()); }, BeforeTaps);
  // The pointer to a member lets one helper serve all three switches. It is copied into the
  // scenes, which run after this function has ended.
  const auto camera = [&stage](const char* name, float world::OrbitCamera::*field) {
    stage.Scene(name, WorldEntered, [&stage, field](const Words& words) -> TakeBack {
      const float before = stage.Player().Camera.*field;
      // A value that gives no number leaves the camera as it was.
      stage.Player().Camera.*field = words.ValueOr(before);
      return [&stage, field, before] {
        // The player's camera is touched only while a world stands, as the scene may be taken back
        // after leaving it.
        if (stage.InWorld()) stage.Player().Camera.*field = before;
      };
    });
  };
  camera("-camyaw", &world::OrbitCamera::Yaw);
  camera("-campitch", &world::OrbitCamera::Pitch);
  camera("-camdist", &world::OrbitCamera::Distance);
}

}  // namespace devtools
