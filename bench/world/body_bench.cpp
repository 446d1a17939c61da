/*
 * Measures how long 300 bodies take to appear, made directly from the model store or through the
 * entity manager's queue, against bare objects with renderers. Crowd sets up an engine without a
 * screen, writes and opens the sample game, and makes all bodies once so that their models are
 * loaded before timing begins. Clean-up between iterations runs with the timer paused. No engine
 * frame is stepped here, so the benchmarks call EndFrame and OnFrame themselves.
 */
#include <benchmark/benchmark.h>
#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/display.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/game_textures.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/table_files.h"
#include "sample/files/game_files.h"
#include "world/body/body_model.h"
#include "world/entities/entity_manager.h"

// 300 bodies that appear in one frame, their models read ahead, alone and as entities that have
// waited for the world; beside 300 bare objects with as many renderers.
namespace {

using namespace world;

class Crowd {
 public:
  Crowd() {
    constexpr std::string_view Subjects[] = {"people",    "beasts", "clothes", "weapons", "texts",
                                             "creatures", "items",  "places",  "shine"};
    const auto folder = std::filesystem::temp_directory_path() / "tornvale-bodies-bench";
    sample::WriteSampleGame(folder, sample::GameSize::Sample, Subjects);
    auto snapshot = std::make_shared<gamedata::GameSnapshot>();
    snapshot->Data =
        std::make_shared<gamedata::Pk2Archive>(folder / "Data.pk2", gamedata::FormatKeys());
    // Media and Texts share one archive, and the reference data below is read from it.
    snapshot->Media = snapshot->Texts =
        std::make_shared<gamedata::Pk2Archive>(folder / "Media.pk2", gamedata::FormatKeys());
    snapshot->Reference = gamedata::LoadReferenceData(gamedata::TableFiles(*snapshot->Texts), {},
                                                      gamedata::TextLanguage::English);
    // Both stores get the same snapshot, and they need it before the first body is loaded.
    textures_.Use(snapshot);
    models_.Use(snapshot);
    Appear();
    Vanish();
  }
  void Appear() {
    // Taken in turn, so each of the four models gets 75 bodies.
    constexpr const char* Paths[] = {"res/char/man_01.bsr", "res/char/woman_02.bsr",
                                     "res/mob/china/mangnyang.bsr", "res/cos/horse.bsr"};
    std::string error;
    for (int i = 0; i < 300; ++i)
      bodies_.push_back(BodyModel::LoadBody(models_, Paths[i % 4], error));
  }
  // Letting go of the bodies comes first; EndFrame then closes the frame for the scene, which no
  // engine step does here.
  void Vanish() {
    bodies_.clear();
    engine_.Objects().EndFrame();
  }
  engine::Scene& Objects() { return engine_.Objects(); }
  engine::Engine& Engine() { return engine_; }
  ModelStore& Models() { return models_; }

 private:
  // The order matters: members are destroyed from the last to the first, so the bodies go while
  // the model store, the scene and the display still exist.
  engine::Display display_{{.Window = false}};
  engine::Engine engine_{{.Screen = engine::ScreenKind::None}};
  gamedata::GameTextures textures_;
  ModelStore models_{engine_.Objects(), textures_};
  std::vector<std::unique_ptr<BodyModel>> bodies_;
};

void SpawnBodies(benchmark::State& state) {
  Crowd crowd;
  for (auto _ : state) {
    crowd.Appear();
    state.PauseTiming();
    crowd.Vanish();
    state.ResumeTiming();
  }
}
BENCHMARK(SpawnBodies)->Unit(benchmark::kMillisecond);

void SpawnBodiesYardstick(benchmark::State& state) {
  Crowd crowd;
  for (auto _ : state) {
    std::vector<engine::Object*> made;
    for (int i = 0; i < 300; ++i) {
      engine::Object& body = crowd.Objects().Create("Body");
      // 6 renderers on each of 300 objects make 1,800 per iteration.
      for (int part = 0; part < 6; ++part) body.Add<engine::Renderer>();
      made.push_back(&body);
    }
    state.PauseTiming();
    for (engine::Object* one : made) one->Destroy();
    crowd.Objects().EndFrame();
    state.ResumeTiming();
  }
}
BENCHMARK(SpawnBodiesYardstick)->Unit(benchmark::kMillisecond);

// Level ground at height 0 everywhere, so that finding a place to stand costs next to nothing.
struct Plain final : EntityGround {
  bool IsDungeon() const override { return false; }
  engine::Vec3 RegionOrigin(int, int) const override { return {0, 0, 0}; }
  float FloorAt(engine::Vec3) const override { return 0; }
  engine::Vec3 GroundNormal(engine::Vec3) const override { return {0, 1, 0}; }
};

// Bodies come over several frames: all of those together.
void SpawnQueued(benchmark::State& state) {
  Crowd crowd;
  const Plain ground;
  const EntitySettings settings;
  auto& registry = crowd.Objects()
                       .Create("Entities")
                       .Add<EntityManager>(crowd.Engine(), crowd.Models(), settings);
  const auto queue = [&] {
    for (std::uint32_t id = 1; id <= 300; ++id) {
      net::SpawnRecord spawn;
      spawn.UniqueId = id;
      spawn.Kind = id % 2 == 0 ? net::EntityKind::Monster : net::EntityKind::Character;
      // Even ids are all one monster. Odd ids leave only odd remainders of 26, so the characters
      // spread over 13 models, from 1908 (id 1) to 1932 (id 25).
      spawn.RefId = id % 2 == 0 ? 1933 : 1907 + id % 26;
      if (id % 2 != 0) spawn.WornItems = {{4866, 0}, {4902, 0}, {4038, 5}};
      registry.SpawnOrQueue(spawn);
    }
  };
  // Counts the entities that have got their body so far; the others are still waiting.
  const auto bodies = [&] {
    int found = 0;
    registry.Entities.Each([&](const EntityRecord& one) { found += one.Body != nullptr; });
    return found;
  };
  // The first crowd brings the models.
  queue();
  // Set only after the queue is filled: until then the spawns wait, and from here on OnFrame can
  // give them bodies.
  registry.World = &ground;
  // The limit ends the wait if a body never comes. The pause gives other threads time to read the
  // models.
  for (int frame = 0; frame < 10'000 && bodies() < 300; ++frame) {
    registry.OnFrame();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  for (auto _ : state) {
    state.PauseTiming();
    // The old crowd goes and a new one queues untimed; World is set again last, as in the first
    // round.
    registry.Clear();
    crowd.Objects().EndFrame();
    queue();
    registry.World = &ground;
    state.ResumeTiming();
    // Without a pause this time, as the models are there. The count after each frame is part of
    // the measured time.
    for (int frame = 0; frame < 10'000 && bodies() < 300; ++frame) registry.OnFrame();
    // A crowd that is not complete would give a time that looks too good, so it is reported as an
    // error.
    if (bodies() != 300) return state.SkipWithError("not all have a body");
  }
}
BENCHMARK(SpawnQueued)->Unit(benchmark::kMillisecond);

}  // namespace
