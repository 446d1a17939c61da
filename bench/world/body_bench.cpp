#include <benchmark/benchmark.h>
#include <filesystem>

#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/display.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/game_textures.h"
#include "sample/files/game_files.h"
#include "world/body/body_model.h"

// 300 bodies that appear in one frame, their models read ahead; beside 300 bare objects
// with as many renderers.
namespace {

using namespace world;

class Crowd {
 public:
  Crowd() {
    constexpr std::string_view Subjects[] = {"people", "beasts"};
    const auto folder = std::filesystem::temp_directory_path() / "tornvale-bodies-bench";
    sample::WriteSampleGame(folder, sample::GameSize::Sample, Subjects);
    auto snapshot = std::make_shared<gamedata::GameSnapshot>();
    snapshot->Data =
        std::make_shared<gamedata::Pk2Archive>(folder / "Data.pk2", gamedata::FormatKeys());
    textures_.Use(snapshot);
    models_.Use(snapshot);
    Appear();
    Vanish();
  }
  void Appear() {
    constexpr const char* Paths[] = {"res/char/man_01.bsr", "res/char/woman_02.bsr",
                                     "res/mob/china/mangnyang.bsr", "res/cos/horse.bsr"};
    std::string error;
    for (int i = 0; i < 300; ++i)
      bodies_.push_back(BodyModel::LoadBody(models_, Paths[i % 4], error));
  }
  void Vanish() {
    bodies_.clear();
    engine_.Objects().EndFrame();
  }
  engine::Scene& Objects() { return engine_.Objects(); }

 private:
  engine::Display display_{{.window = false}};
  engine::Engine engine_{{.screen = engine::ScreenKind::None}};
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

}  // namespace
