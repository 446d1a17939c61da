#include <benchmark/benchmark.h>
#include <memory>
#include <vector>

#include "engine/core/engine.h"
#include "engine/core/scene.h"

namespace {

constexpr int Many = 10'000;

struct Idle : engine::Component {
  void OnFrame() override { benchmark::DoNotOptimize(++frames); }
  int frames = 0;
};

// A frame's share of 10,000 routines that wait and 10,000 components with an empty frame step. The
// waits are mixed: seconds that don't end, and one routine in ten that polls.
void FrameWithManyWaiting(benchmark::State& state) {
  engine::Engine engine({.Screen = engine::ScreenKind::None});
  for (int i = 0; i < Many; ++i) {
    Idle& idle = engine.Objects().Create("idle").Add<Idle>();
    if (i % 10 == 0)
      idle.Start([]() -> engine::Routine {
        for (;;) co_await engine::NextFrame();
      }());
    else
      idle.Start([]() -> engine::Routine { co_await engine::Seconds(1e9); }());
  }
  engine.StepFrame();
  for (auto _ : state) engine.StepFrame();
}
BENCHMARK(FrameWithManyWaiting)->Unit(benchmark::kMicrosecond);

// The least that any such frame costs: one virtual call for each of as many objects on the heap.
void FrameYardstickVirtualCalls(benchmark::State& state) {
  std::vector<std::unique_ptr<engine::Component>> components;
  for (int i = 0; i < 2 * Many; ++i) components.push_back(std::make_unique<Idle>());
  for (auto _ : state)
    for (const auto& component : components) component->OnFrame();
}
BENCHMARK(FrameYardstickVirtualCalls)->Unit(benchmark::kMicrosecond);

}  // namespace
