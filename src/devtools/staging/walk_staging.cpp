#include "devtools/staging/walk_staging.h"

#include "app/tornvale_app.h"
#include "app/world_entry.h"
#include "app/world_owner.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "world/entities/world_taps.h"
#include "world/player/player_controller.h"

namespace devtools {

namespace {

constexpr double BeforeClick = 4;  // seconds

// "6420,1030", in game coordinates.
void ClickTo(const app::TornvaleApp& app, const std::string& value) {
  const auto parts = engine::Split(value, ',');
  if (parts.size() != 2) return;
  const auto x = engine::ParseNumber(parts[0]), y = engine::ParseNumber(parts[1]);
  world::PlayerController* player = app.Features.Get<app::WorldEntry>().Player();
  const render::WorldViewer* view = app.Features.Get<app::WorldOwner>().Viewer();
  if (!x || !y || !player || !view) return;
  player->Start([player, view, x = *x, y = *y]() -> engine::Routine {
    co_await engine::Seconds(BeforeClick);
    const world::WorldTerrain& world = *view->World();
    const engine::Vec3 flat = world.PointOfGame(static_cast<float>(x), static_cast<float>(y));
    player->WalkToSpot(world.TerrainPointAt(flat.x, flat.z));
  });
}

}  // namespace

void AddWalkStaging(app::TornvaleApp& app) {
  const auto add = [&](const char* name, auto act) {
    app.Switches.Add({.Name = name, .At = app::SwitchMoment::WorldEntered, .Act = act});
  };
  add("-clickto", [&app](const std::string& value) { ClickTo(app, value); });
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
