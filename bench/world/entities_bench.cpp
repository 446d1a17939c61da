/*
 * Times the entity registry on two jobs, moving walkers and deciding who is drawn, and sets beside
 * each a yardstick that does bare work on the same number of items. The two registry benchmarks
 * build a screenless engine, spawn entities from records over made-up ground and give them empty
 * bodies, all before the timed loop starts. Inside the loop they call the registry or the
 * visibility directly, so the engine's other work stays out of the figures.
 */
#include <algorithm>
#include <benchmark/benchmark.h>
#include <cmath>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "gamedata/store/game_textures.h"
#include "options/game_options.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_visibility.h"

// One frame of the registry while 500 entities walk and lean on hills, without the posing of their
// bodies; beside 500 bare objects that are moved and turned twice.
namespace {

using namespace world;
using engine::Vec3;

constexpr int Walkers = 500;

struct Hills final : EntityGround {
  bool IsDungeon() const override { return false; }
  Vec3 RegionOrigin(int column, int row) const override {
    return {column * 1920.0f, 0, row * 1920.0f};
  }
  float FloorAt(Vec3 point) const override { return 10 * std::sin(point.x / 60); }
  Vec3 GroundNormal(Vec3 point) const override {
    // The floor 10 * sin(x / 60) has the slope 10 / 60 * cos(x / 60), which is cos(x / 60) / 6,
    // and the normal is (-slope, 1, 0) made unit length. A change to FloorAt needs the same change
    // here, or the lean no longer fits the ground.
    return glm::normalize(Vec3(-std::cos(point.x / 60) / 6, 1, 0));
  }
};

void MoveEntities(benchmark::State& state) {
  engine::Engine engine({.Screen = engine::ScreenKind::None});
  gamedata::GameTextures textures;
  ModelStore models(engine.Objects(), textures);
  const EntitySettings settings;
  const Hills hills;
  auto& registry = engine.Objects().Create("Entities").Add<EntityManager>(engine, models, settings);
  registry.World = &hills;
  engine.Time().SetCaptureRate(10'000);  // so short that nobody arrives
  for (std::uint32_t id = 1; id <= Walkers; ++id) {
    net::SpawnRecord spawn;
    spawn.Kind = net::EntityKind::Monster;
    spawn.UniqueId = id;
    spawn.Destination = net::Place{0, 1900, 0, static_cast<float>(id)};
    registry.SpawnOrQueue(spawn);
    // The result of Find is dereferenced unchecked, so this relies on SpawnOrQueue having put the
    // entity in place before it returns.
    EntityRecord& entity = *registry.Entities.Find(id);
    entity.Body = BodyModel::NewEmptyBody(models, "body");
    entity.Creep = 0x64640000;
  }
  // One whole frame runs ahead of the loop, so what a first frame has to set up isn't timed.
  engine.StepFrame();
  for (auto _ : state) {
    registry.OnFrame();
    registry.OnLateStep();
  }
}
BENCHMARK(MoveEntities)->Unit(benchmark::kMillisecond);

// Who of 1,000 players, pets and monsters is drawn, with every choice of the player on; beside the
// sorting of as many distances.
constexpr std::uint32_t Crowd = 1000;

void SnapshotEntities(benchmark::State& state) {
  engine::Engine engine({.Screen = engine::ScreenKind::None});
  gamedata::GameTextures textures;
  ModelStore models(engine.Objects(), textures);
  const EntitySettings settings;
  const Hills hills;
  auto& registry = engine.Objects().Create("Entities").Add<EntityManager>(engine, models, settings);
  registry.World = &hills;
  for (std::uint32_t id = 1; id <= Crowd; ++id) {
    net::SpawnRecord spawn;
    // The remainder runs through 0 to 3, which gives 250 entities of each of the four values.
    spawn.Kind = static_cast<net::EntityKind>(id % 4);
    spawn.UniqueId = id;
    spawn.Name = "Somebody " + std::to_string(id);
    // Scatters the crowd without a random source: id 1 stands at 319, id 2 at 638, id 6 at 14. As
    // 7919 and 1900 share no factor, no two of the 1,000 ids get the same place.
    spawn.Position = net::Place{0, static_cast<float>(id * 7919 % 1900), 0, 0};
    registry.SpawnOrQueue(spawn);
    registry.Entities.Find(id)->Body = BodyModel::NewEmptyBody(models, "body");
  }
  options::GameOptions options;
  options.MaxPlayers = 30;
  options.HideTradePets = true;
  // The return type is spelled out because a lambda would otherwise hand back a copy of the
  // options at each call.
  EntityVisibility sight(registry, [&]() -> const options::GameOptions& { return options; });
  for (auto _ : state) sight.SnapshotEntities();
}
BENCHMARK(SnapshotEntities)->Unit(benchmark::kMicrosecond);

void SnapshotEntitiesYardstick(benchmark::State& state) {
  std::vector<float> distances(Crowd);
  for (auto _ : state) {
    // The distances are written anew in each round, since the sort leaves them in order and the
    // next round would otherwise sort a sorted list.
    for (std::uint32_t i = 0; i < Crowd; ++i)
      distances[i] = std::sqrt(static_cast<float>(i * 7919 % 1900));
    std::ranges::sort(distances);
    benchmark::DoNotOptimize(distances.data());
  }
}
BENCHMARK(SnapshotEntitiesYardstick)->Unit(benchmark::kMicrosecond);

void MoveEntitiesYardstick(benchmark::State& state) {
  engine::Engine engine({.Screen = engine::ScreenKind::None});
  std::vector<engine::Object*> walkers;
  for (int i = 0; i < Walkers; ++i) walkers.push_back(&engine.Objects().Create("body"));
  float way = 0;
  for (auto _ : state) {
    way += 0.01f;
    for (engine::Object* walker : walkers) {
      walker->SetPosition({way, 10 * std::sin(way / 60), 0});
      // Two rotations per walker: first about an axis tilted towards x, then about the upright
      // one. The axis is normalized because angleAxis expects unit length.
      for (const float lean : {0.1f, 0.0f})
        walker->SetRotation(glm::angleAxis(way, glm::normalize(Vec3(lean, 1, 0))));
    }
  }
}
BENCHMARK(MoveEntitiesYardstick)->Unit(benchmark::kMillisecond);

}  // namespace
