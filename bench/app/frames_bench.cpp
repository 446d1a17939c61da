#include <algorithm>
#include <benchmark/benchmark.h>

#include "app/hud/world_hud.h"
#include "app/in_the_world.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/target_painter.h"
#include "features/frames/own_frame.h"
#include "hud/game_hud.h"
#include "hud/panels/minimap/minimap.h"

namespace {

// The yardstick: nine pictures of 256 by 256 pixels laid into one of that size.
void NinePictures(benchmark::State& state) {
  InTheWorld client;
  const auto from = engine::RenderTarget::Make(256, 256), to = engine::RenderTarget::Make(256, 256);
  for (auto _ : state) {
    engine::TargetPainter painter(to.get());
    for (int i = 0; i < 9; ++i)
      painter.Draw(from.get(), {static_cast<float>(i % 3 - 1) * 256, 0, 256, 256});
    benchmark::DoNotOptimize(to->Read({0, 0, 1, 1}));
  }
}
BENCHMARK(NinePictures)->Unit(benchmark::kMicrosecond);

// The minimap of one who walks over the borders of regions: its picture anew in every frame. Below
// 4 ms in the worst of them.
void MinimapOnTheWay(benchmark::State& state) {
  InTheWorld client;
  client.Enter("anna", "Aldis");
  hud::Minimap& map = *client.App.Features.Get<app::WorldHud>().Hud()->Minimap;
  world::PlayerController& player = *client.Entry().Player();
  const engine::Vec3 start = player.Position();
  double worst = 0, now = client.Engine.Time().RealTime();
  int frame = 0;
  const int before = map.Compositions();
  for (auto _ : state) {
    state.PauseTiming();
    player.TeleportTo(start + engine::Vec3(static_cast<float>(frame++ % 400) * 10, 0, 0));
    if (frame % 20 == 0) client.Engine.StepFrame();
    state.ResumeTiming();
    const engine::Stopwatch watch;
    map.Step(now += 0.016, 0.016);
    worst = std::max(worst, watch.Seconds());
  }
  state.counters["worst ms"] = worst * 1000;
  state.counters["drawn"] = static_cast<double>(map.Compositions() - before) /
                            static_cast<double>(std::max<std::int64_t>(state.iterations(), 1));
}
BENCHMARK(MinimapOnTheWay)->Unit(benchmark::kMicrosecond)->Iterations(2000);

}  // namespace
