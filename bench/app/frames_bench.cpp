#include <algorithm>
#include <benchmark/benchmark.h>
#include <thread>

#include "app/in_the_world.h"
#include "app/world/world_hud.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/target_painter.h"
#include "hud/game_hud.h"
#include "hud/panels/minimap/minimap.h"

namespace {

// The yardstick: nine pictures of 256 by 256 pixels laid into one of that size, and looked at.
double SecondsForNinePictures() {
  constexpr int Times = 200;
  const auto from = engine::RenderTarget::Make(256, 256), to = engine::RenderTarget::Make(256, 256);
  const engine::Stopwatch watch;
  for (int i = 0; i < Times; ++i) {
    {
      engine::TargetPainter painter(to.get());
      for (int picture = 0; picture < 9; ++picture)
        painter.Draw(from.get(), {static_cast<float>(picture % 3 - 1) * 256, 0, 256, 256});
    }
    benchmark::DoNotOptimize(to->Read({0, 0, 1, 1}));
  }
  return watch.Seconds() / Times;
}

class MinimapWalk {
 public:
  explicit MinimapWalk(InTheWorld& client)
      : client_(client),
        map_(*client.App.Features.Get<app::WorldHud>().Hud()->Minimap),
        start_(client.Entry().Player()->Position) {}

  // The longest of a thousand frames over the borders of five regions, in seconds; the picture is
  // drawn anew in each.
  double Longest() {
    constexpr float Step = 10;
    constexpr int Frames = 1000;
    double longest = 0;
    for (int i = 0; i < Frames; ++i) {
      client_.Entry().Player()->TeleportTo(start_ +
                                           engine::Vec3(static_cast<float>(i) * Step, 0, 0));
      const engine::Stopwatch watch;
      map_.Step(now_ += 1 / 60.0, 1 / 60.0);
      longest = std::max(longest, watch.Seconds());
      // Others have the rest of the frame, such as those who decode pictures.
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return longest;
  }
  int CompositionsInAMinute() {
    map_.Step(now_ += 10, 0);
    const int before = map_.Compositions();
    for (int i = 1; i <= 3600; ++i) map_.Step(now_ + i / 60.0, 1 / 60.0);
    now_ += 60;
    return map_.Compositions() - before;
  }

 private:
  InTheWorld& client_;
  hud::Minimap& map_;
  engine::Vec3 start_;
  double now_ = client_.Engine.Time().RealTime();
};

// Below 4 ms in its worst frame, and thirty pictures a minute while one stands. Other programs hold
// a frame up too, so that the calmest of the walks counts.
void Minimap(benchmark::State& state) {
  InTheWorld client;
  client.Enter("anna", "Aldis");
  MinimapWalk walk(client);
  double longest = 1;
  for (auto _ : state) longest = std::min(longest, walk.Longest());
  state.counters["worst ms"] = longest * 1000;
  state.counters["of nine pictures"] = longest / SecondsForNinePictures();
  state.counters["a minute standing"] = walk.CompositionsInAMinute();
}
BENCHMARK(Minimap)->Unit(benchmark::kMillisecond)->Iterations(6);

}  // namespace
