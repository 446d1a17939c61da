#include "devtools/staging/walk_staging.h"

#include <fmt/format.h>
#include <optional>

#include "app/session/session_owner.h"
#include "app/tornvale_app.h"
#include "app/world/world_entry.h"
#include "app/world/world_owner.h"
#include "engine/core/engine.h"
#include "engine/graphics/camera.h"
#include "engine/log/log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/player/ground_tap.h"
#include "world/player/player_controller.h"

namespace devtools {

using engine::Vec2;

namespace {

// Seconds.
constexpr double BeforeClick = 4, BeforeTap = 6, BeforeTaps = 8, AfterTap = 2.5;

// "6420,1030"
std::optional<Vec2> PointIn(std::string_view text) {
  const auto parts = engine::Split(text, ',');
  if (parts.size() != 2) return std::nullopt;
  const auto x = engine::ParseNumber(parts[0]), y = engine::ParseNumber(parts[1]);
  if (!x || !y) return std::nullopt;
  return Vec2(*x, *y);
}

// In game coordinates.
void ClickTo(const app::TornvaleApp& app, const std::string& value) {
  const auto point = PointIn(value);
  world::PlayerController* player = app.Features.Get<app::WorldEntry>().Player();
  const render::WorldViewer* view = app.Features.Get<app::WorldOwner>().Viewer();
  if (!point || !player || !view) return;
  player->Start([player, view, at = *point]() -> engine::Routine {
    co_await engine::Seconds(BeforeClick);
    const world::WorldTerrain& world = *view->World();
    const engine::Vec3 flat = world.PointOfGame(at.x, at.y);
    player->WalkToSpot(world.TerrainPointAt(flat.x, flat.z));
  });
}

// A share of the screen's width and height, from its lower left corner.
Vec2 OnScreen(const engine::Camera& camera, Vec2 share) {
  return share * camera.TargetSize();
}

// On the ground, whoever stands in between.
void TapGround(const app::TornvaleApp& app, const std::string& value) {
  const auto share = PointIn(value);
  world::PlayerController* player = app.Features.Get<app::WorldEntry>().Player();
  if (!share || !player) return;
  player->Start([&app, share = *share]() -> engine::Routine {
    co_await engine::Seconds(BeforeTap);
    const engine::Camera* camera = engine::MainCamera();
    if (!camera) co_return;
    const Vec2 point = OnScreen(*camera, share);
    app.Features.Get<app::SessionOwner>().Registry()->Taps.GroundTapped(
        {.Point = point, .Ray = camera->ScreenToRay(point)});
  });
}

// "0.5,0.5" of the screen, or "mob:3,4" units east and north of the first monster.
std::optional<Vec2> PointOfEntry(const app::TornvaleApp& app, std::string_view entry) {
  constexpr std::string_view ByMonster = "mob:";
  const engine::Camera* camera = engine::MainCamera();
  const bool byMonster = entry.starts_with(ByMonster);
  const auto numbers = PointIn(byMonster ? entry.substr(ByMonster.size()) : entry);
  if (!numbers || !camera) return std::nullopt;
  if (!byMonster) return OnScreen(*camera, *numbers);
  const world::EntityManager& registry = *app.Features.Get<app::SessionOwner>().Registry();
  const auto* monster =
      registry.Entities.Find(world::FirstUniqueIdOfKind(registry, net::EntityKind::Monster));
  if (!monster) return std::nullopt;
  engine::Log(fmt::format("[Click] fake click on the ground {:g},{:g} from monster {}", numbers->x,
                          numbers->y, monster->UniqueId()));
  return Vec2(camera->WorldToScreen(
      registry.OnFloor(monster->Position + engine::Vec3(numbers->x, 0, numbers->y))));
}

// A finger taps there, one entry after another, and may meet a window or somebody as any other.
void TapAround(const app::TornvaleApp& app, const std::string& script) {
  world::PlayerController* player = app.Features.Get<app::WorldEntry>().Player();
  if (!player) return;
  app.Features.Get<world::EntitySettings>().LogClicks = true;
  player->Start([&app, player, script]() -> engine::Routine {
    co_await engine::Seconds(BeforeTaps);
    for (const std::string_view entry : engine::Split(script, ';')) {
      const auto point = PointOfEntry(app, entry);
      if (!point) continue;
      engine::Log(fmt::format("[Click] fake click at {}", entry));
      constexpr int Finger = 9;
      const auto now = engine::ScriptMoment::Frame(player->OwnEngine().Time().Frame() + 1);
      engine::InputScript& fingers = player->OwnEngine().Inputs().Script();
      fingers.Press(now, Finger, *point);
      fingers.Release(now.After(1), Finger, *point);
      co_await engine::Seconds(AfterTap);
      const render::WorldViewer* view = app.Features.Get<app::WorldOwner>().Viewer();
      engine::Log(fmt::format("[Click] after {:g} s the character is at {}", AfterTap,
                              world::PositionReadout(*view->World(), player->Position())));
    }
  });
}

}  // namespace

void AddWalkStaging(app::TornvaleApp& app) {
  const auto add = [&](const char* name, auto act) {
    app.Switches.Add({.Name = name, .At = app::SwitchMoment::WorldEntered, .Act = act});
  };
  for (const char* name : {"-clickto", "-fakewalk"})
    add(name, [&app](const std::string& value) { ClickTo(app, value); });
  add("-faketap", [&app](const std::string& value) { TapGround(app, value); });
  add("-fakeclicks", [&app](const std::string& value) { TapAround(app, value); });
  const auto camera = [&](const char* name, float world::OrbitCamera::*field) {
    add(name, [&app, field](const std::string& value) {
      world::PlayerController* player = app.Features.Get<app::WorldEntry>().Player();
      const auto number = engine::ParseNumber(value);
      if (player && number) player->Camera.*field = static_cast<float>(*number);
    });
  };
  camera("-camyaw", &world::OrbitCamera::Yaw);
  camera("-campitch", &world::OrbitCamera::Pitch);
  camera("-camdist", &world::OrbitCamera::Distance);
}

}  // namespace devtools
