#include <algorithm>
#include <benchmark/benchmark.h>
#include <thread>
#include <vector>

#include "app/in_the_world.h"
#include "engine/bones_arithmetic.h"
#include "engine/core/allocations.h"
#include "engine/graphics/device.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/texture.h"
#include "gamedata/store/game_data_context.h"
#include "render/scene/footprints.h"
#include "world/entities/entity_manager.h"

// One whole frame of the real client in the middle of the town, as a phone would run it: 30 times a
// second, so that nothing stays in the caches. Every feature that runs in the world shows here.
namespace {

constexpr int FramesASecond = 30;

struct Frames {
  std::vector<double> Own, Allocations, Draws;
  double All = 0;  // processor seconds of all threads a frame
};

Frames Watch(InTheWorld& client, int count) {
  Frames frames;
  const double all = ProcessSeconds();
  auto next = std::chrono::steady_clock::now();
  for (int i = 0; i < count; ++i) {
    const auto allocations = engine::Allocations::SoFar().Count;
    const auto draws = engine::device.Counters.DrawCalls;
    const double before = InTheWorld::OwnSeconds();
    client.Engine.StepFrame();
    frames.Own.push_back(InTheWorld::OwnSeconds() - before);
    frames.Allocations.push_back(
        static_cast<double>(engine::Allocations::SoFar().Count - allocations));
    frames.Draws.push_back(static_cast<double>(engine::device.Counters.DrawCalls - draws));
    next += std::chrono::microseconds(1'000'000 / FramesASecond);
    std::this_thread::sleep_until(next);
  }
  frames.All = (ProcessSeconds() - all) / count;
  return frames;
}

// `own ms`: of the main thread, with an empty driver in place of the real one. `drawn ms`: of all
// threads, with pictures drawn by the processor, as a stand-in for a phone's graphics.
void TownFrame(benchmark::State& state) {
  for (auto _ : state) {
    InTheWorld client({.Crowd = static_cast<int>(state.range(0)),
                       .Outside = static_cast<int>(state.range(1)),
                       .Width = 1280,
                       .Height = 720,
                       .Time = state.range(2) ? 0.95f : 0.5f});
    client.App.Features.Get<gamedata::GameDataContext>().Textures().DecodeAside(true);
    client.Until([&] { return client.Engine.Time().RealTime() > 3; });
    const double start = client.LongestFrame;
    client.Enter("anna", "Aldis");
    const double standing = client.Engine.Time().RealTime() + 8;
    client.Until([&] { return client.Engine.Time().RealTime() > standing; });
    const Frames drawn = Watch(client, 60);
    const engine::GlFunctions driver = engine::gl;
    engine::gl = engine::EmptyGlFunctions();
    const Frames own = Watch(client, 150);
    engine::gl = driver;
    state.SetIterationTime(Middle(own.Own));
    state.counters["own ms"] = Middle(own.Own) * 1000;
    state.counters["draws"] = Middle(own.Draws);
    state.counters["allocations"] = Middle(own.Allocations);
    state.counters["drawn ms"] = drawn.All * 1000;
    state.counters["longest ms at start"] = start * 1000;
    state.counters["longest ms"] = client.LongestFrame * 1000;
    state.counters["texture MB"] = static_cast<double>(engine::Texture::LiveBytes()) / 1e6;
  }
}
BENCHMARK(TownFrame)
    ->ArgNames({"people", "unseen", "night"})
    ->Args({300, 0, 0})
    ->Args({300, 500, 0})  // the same view of a larger crowd
    ->Args({800, 0, 0})
    ->Args({300, 0, 1})
    ->Args({300, 500, 1})
    ->Args({800, 0, 1})
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(1);

// The same people stand, then fight, then are under three skills each, then both: each beside the
// bare arithmetic of 300 bodies' bones, measured in turns with it.
void TownFight(benchmark::State& state) {
  for (auto _ : state) {
    InTheWorld client({.Crowd = static_cast<int>(state.range(0)), .Width = 1280, .Height = 720});
    client.Enter("anna", "Aldis");
    const auto settle = [&](double seconds) {
      const double until = client.Engine.Time().RealTime() + seconds;
      client.Until([&] { return client.Engine.Time().RealTime() > until; });
    };
    BonesArithmetic bones;
    settle(8);
    engine::gl = engine::EmptyGlFunctions();  // for good: the real one knows nothing of what comes
    const auto measure = [&](const std::string& name) {
      std::vector<double> own, bare, allocations, draws;
      settle(8);
      for (int turn = 0; turn < 6; ++turn) {
        const Frames frames = Watch(client, 40);
        own.insert(own.end(), frames.Own.begin(), frames.Own.end());
        allocations.push_back(Middle(frames.Allocations));
        draws.push_back(Middle(frames.Draws));
        for (int i = 0; i < 5; ++i) {
          const double before = InTheWorld::OwnSeconds();
          bones.PoseAll();
          bare.push_back(InTheWorld::OwnSeconds() - before);
        }
      }
      state.counters[name + ": ms"] = Middle(own) * 1000;
      state.counters[name + ": to bones"] = Middle(own) / Middle(bare);
      state.counters[name + ": draws"] = Middle(draws);
      state.counters[name + ": allocations"] = Middle(allocations);
      return Middle(own);
    };
    measure("1 stand");
    client.Say("!brawl");
    state.SetIterationTime(measure("2 fight"));
    client.Say("!brawl");
    client.Say("!enchant 134 140 183");
    measure("3 buffs");
    client.Say("!brawl");
    measure("4 fight with buffs");
  }
}
BENCHMARK(TownFight)
    ->ArgName("crowd")
    ->Arg(360)  // 215 people among them
    ->Arg(725)  // 435
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(1);

// The town's ground, were it strewn with sand.
struct Strewn final : world::EntityGround {
  explicit Strewn(const world::EntityGround& town) : Town(town) {}
  const world::EntityGround& Town;

  bool IsDungeon() const override { return Town.IsDungeon(); }
  engine::Vec3 RegionOrigin(int column, int row) const override {
    return Town.RegionOrigin(column, row);
  }
  float FloorAt(engine::Vec3 point) const override { return Town.FloorAt(point); }
  engine::Vec3 GroundNormal(engine::Vec3 point) const override { return Town.GroundNormal(point); }
  std::string_view GroundKindAt(engine::Vec3) const override { return "SAND"; }
  float TerrainHeightAt(float x, float z) const override { return Town.TerrainHeightAt(x, z); }
};

// The same frame without footprints and with all that there can be, while 300 people and beasts go
// on leaving new ones. Both in turns, so that a busy machine is as slow for the one as for the
// other.
void TownFrameOnSand(benchmark::State& state) {
  for (auto _ : state) {
    InTheWorld client({.Crowd = 300, .Width = 1280, .Height = 720});
    client.Enter("anna", "Aldis");
    const double standing = client.Engine.Time().RealTime() + 8;
    client.Until([&] { return client.Engine.Time().RealTime() > standing; });
    world::EntityManager& registry = *client.App.Features.Get<app::SessionOwner>().Registry();
    auto& prints = *registry.FindService<render::Footprints>();
    const world::EntityGround* const town = registry.World;
    const Strewn sand(*town);
    const engine::GlFunctions driver = engine::gl;
    engine::gl = engine::EmptyGlFunctions();
    std::vector<double> bare, strewn;
    double count = 0;
    constexpr int Turns = 8;
    for (int turn = 0; turn < Turns; ++turn) {
      registry.World = town;
      prints.Clear();
      bare.push_back(Middle(Watch(client, 60).Own));
      registry.World = &sand;
      const engine::Vec3 here = registry.OwnFigure()->Position;
      for (std::size_t i = 0; i < render::Footprints::Most; ++i)
        prints.AddFootprint({.Position = here + engine::Vec3(i % 50 * 4.0f - 100, 0, i / 50 * 5.0f),
                             .Heading = static_cast<float>(i),
                             .Right = i % 2 == 0,
                             .Snow = false,
                             .Birth = client.Engine.Time().Time()});
      strewn.push_back(Middle(Watch(client, 60).Own));
      count += static_cast<double>(prints.Count()) / Turns;
    }
    registry.World = town;
    engine::gl = driver;
    state.SetIterationTime(Middle(strewn));
    state.counters["bare ms"] = Middle(bare) * 1000;
    state.counters["on sand ms"] = Middle(strewn) * 1000;
    state.counters["sand to bare"] = Middle(strewn) / Middle(bare);
    state.counters["prints"] = count;
  }
}
BENCHMARK(TownFrameOnSand)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);

}  // namespace
