/*
 * Measures a tick and the building of triangles for many particle effects, each apart from the
 * other. Fountains holds effects that all run from one file, and its constructor brings them to a
 * steady state before anything is timed. Measure then repeats one of the two steps and also
 * reports heap allocations per iteration. The yardstick moves as many plates and writes their
 * corners without any simulation.
 */
#include <benchmark/benchmark.h>

#include "engine/core/allocations.h"
#include "render/effects/effect_geometry.h"
#include "render/effects/effect_simulation.h"
#include "sample/files/effects/piece.h"

// 50 effects of 100 plates: a tick of all, and their triangles for one camera. Beside them, as many
// plates that do nothing but move, and are written straight into the same lists.
namespace {

using namespace render;
using engine::Vec3;
using sample::Piece;

constexpr int Effects = 50, Plates = 100, WarmUp = 100;

struct Fountains {
  Fountains() {
    auto file = std::make_shared<gamedata::EffectFile>();
    file->RootLife = 40;
    file->Elements = {Piece("spark")
                          .Comes(5, 1, 0)
                          .Lives(Plates / 5)
                          .At({0, 1, 0}, {3, 0, 3})
                          .FliesUp(1, 0.3f, 30)
                          .Pulled({0, -0.05f, 0})
                          .Spinning(5, 3)
                          .Colors({{0, 0xFFFFFFFF}, {0.5f, 0xFFFFC040}, {1, 0x00C04010}})
                          .Sizes({{0, 1}, {0.4f, 3}, {1, 0}}, 0.8f, 1.2f)};
    part = MakeEffectRenderPart(file->Elements[0], 0);
    for (int i = 0; i < Effects; ++i) {
      running.push_back(std::make_unique<EffectSimulation>(file, chance));
    }
    // Far longer than a plate lives, so the number of plates has settled. Building as well lets
    // the lists grow now and not in the timed loop.
    for (int tick = 0; tick < WarmUp; ++tick) {
      Tick();
      Build();
    }
  }
  void Tick() {
    for (auto& one : running) one->Tick();
  }
  // Collects all effects in one set of shapes, cleared once, while the list of pieces starts
  // afresh for each effect. Clearing a vector keeps its memory for the next round.
  void Build() {
    shapes.Clear();
    for (std::size_t i = 0; i < running.size(); ++i) {
      pieces.clear();
      running[i]->ListLive(0, pieces);
      geometry.Begin({}, shapes);
      geometry.Add(part, pieces, nullptr);
      geometry.End([](const auto&, bool) { return nullptr; }, false);
    }
  }

  EffectRandomTable chance;
  EffectRenderPart part;
  std::vector<std::unique_ptr<EffectSimulation>> running;
  std::vector<const EffectParticle*> pieces;
  engine::LooseShapes shapes;
  EffectGeometry geometry;
};

template <class Work>
void Measure(benchmark::State& state, const Work& work) {
  const std::int64_t before = engine::Allocations::SoFar().Count;
  for (auto _ : state) work();
  // An average: 200 allocations in 100 iterations show as 2.
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(engine::Allocations::SoFar().Count - before),
                         benchmark::Counter::kAvgIterations);
}

void EffectTicks(benchmark::State& state) {
  Fountains all;
  Measure(state, [&] { all.Tick(); });
}
BENCHMARK(EffectTicks)->Unit(benchmark::kMicrosecond);

void EffectTriangles(benchmark::State& state) {
  Fountains all;
  // Nothing ticks in between, so each iteration builds the same plates.
  Measure(state, [&] { all.Build(); });
}
BENCHMARK(EffectTriangles)->Unit(benchmark::kMicrosecond);

void EffectsYardstick(benchmark::State& state) {
  struct Plate {
    Vec3 Place{0}, Motion{0, 1, 0};
  };
  std::vector<Plate> plates(static_cast<std::size_t>(Effects) * Plates);
  std::vector<Vec3> corners;
  std::vector<engine::Vec2> uvs;
  for (auto _ : state) {
    corners.clear();
    uvs.clear();
    for (Plate& plate : plates) {
      plate.Place += plate.Motion;
      // Four corners for each of 5,000 plates, so 20,000 entries in both lists per iteration.
      for (const engine::Vec2 at : {engine::Vec2(-1, 1), {1, 1}, {1, -1}, {-1, -1}}) {
        corners.push_back(plate.Place + Vec3(at, 0));
        uvs.push_back(at);
      }
    }
    benchmark::DoNotOptimize(corners.data());
    benchmark::DoNotOptimize(uvs.data());
  }
}
BENCHMARK(EffectsYardstick)->Unit(benchmark::kMicrosecond);

}  // namespace
