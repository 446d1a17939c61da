#include <benchmark/benchmark.h>
#include <numeric>
#include <vector>

#include "app/in_the_world.h"
#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_settings.h"
#include "engine/core/allocations.h"
#include "world/entities/entity_manager.h"

// What a decision of the hunt costs among so many monsters. 0: nobody is near enough; 12: all are,
// and each time he chooses anew and faces somebody else.
namespace {

constexpr int Monsters = 500;

void HuntDecision(benchmark::State& state) {
  InTheWorld client({.Crowd = 0});
  client.Enter("cleo", "Tamsin");
  world::EntityManager& registry = *client.App.Features.Get<app::SessionOwner>().Registry();
  for (int i = 0; i < Monsters; ++i)
    client.Say(fmt::format("!monster 1933 {} {}", 300 + i % 25 * 20, (i / 25 - 10) * 20));
  client.Until([&] { return registry.Entities.size() >= Monsters; }, "the herd");

  auto& settings = client.App.Features.Get<automation::HuntSettings>();
  automation::MacroSettings macro = settings.Macro();
  macro.RangeIndex = static_cast<int>(state.range(0));
  settings.AdoptMacroSettings(macro);
  automation::AutoHuntEngine& hunt = client.App.Features.Get<automation::AutoHunt>().Engine();
  hunt.StartAutoHunt();
  double now = client.Engine.Time().Time();
  hunt.Tick(now);  // its lists get their memory
  const std::int64_t before = engine::Allocations::SoFar().Count;
  for (auto _ : state) {
    if (state.range(0) != 0) hunt.OnArrived();
    hunt.Tick(now += 0.2);
  }
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(engine::Allocations::SoFar().Count - before),
                         benchmark::Counter::kAvgIterations);
}
BENCHMARK(HuntDecision)->Arg(0)->Arg(12)->Unit(benchmark::kMicrosecond)->Iterations(2000);

void HuntYardstickSum(benchmark::State& state) {
  std::vector<float> places(3 * Monsters, 1.0f);
  for (auto _ : state) {
    benchmark::DoNotOptimize(places.data());
    benchmark::DoNotOptimize(std::accumulate(places.begin(), places.end(), 0.0f));
  }
}
BENCHMARK(HuntYardstickSum)->Unit(benchmark::kMicrosecond);

}  // namespace
