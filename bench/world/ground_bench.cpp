/*
 * Asks the terrain for heights, walks and ray hits along one prepared path, and separately times
 * the reading of a single region. The path and its world are built once, on first use, and shared
 * by the benchmarks that walk it, so these see the same points. The yardsticks are a plain array
 * read for the height queries and the bare file read for the region.
 */
#include <benchmark/benchmark.h>
#include <cmath>
#include <memory>
#include <random>
#include <vector>

#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/space/ray_casts.h"
#include "vale_files.h"
#include "world/terrain/map_tables.h"
#include "world/terrain/region_parts.h"
#include "world/terrain/world_settings.h"
#include "world/terrain/world_terrain.h"

namespace {

using engine::Vec3;

// The sample game's town and the eight regions around it.
class Town {
 public:
  // Built at the first call and kept until the program ends. AlongTheWalk makes that call before
  // its loop, so the building isn't timed.
  static Town& Get() {
    static Town town;
    return town;
  }
  world::WorldTerrain& World() { return *world_; }
  const std::vector<Vec3>& Walk() const { return walk_; }

 private:
  Town() {
    world_ =
        std::make_unique<world::WorldTerrain>(engine_.Objects(), ValeFiles(), settings_, 168, 97);
    world_->PrepareColliders({960, 0, 960}, 1900);
    // On and on in small steps, now and then in a new direction.
    std::mt19937 random(1);
    std::uniform_real_distribution<float> turn(-1, 1);
    Vec3 at(900, 0, 900);
    float heading = 0;
    // The count must stay a power of two and match the mask in AlongTheWalk.
    while (walk_.size() < 65536) {
      heading += turn(random);
      const Vec3 next = at + Vec3(std::cos(heading), 0, std::sin(heading)) * 20.0f;
      // A step over the edge is dropped but its turn is kept, so the heading goes on changing
      // until a step leads back inside. The limits lie within the nine regions, which reach from
      // -1920 to 3840, and they also keep the array yardstick's index in range.
      if (next.x < -1900 || next.z < -1900 || next.x > 3800 || next.z > 3800) continue;
      at = next;
      at.y = world_->GroundHeightAt(at.x, at.z);
      walk_.push_back(at);
    }
  }

  engine::Engine engine_{{.Screen = engine::ScreenKind::None}};
  world::WorldSettings settings_;
  std::unique_ptr<world::WorldTerrain> world_;
  std::vector<Vec3> walk_;
};

template <class Ask>
void AlongTheWalk(benchmark::State& state, Ask ask) {
  const auto& walk = Town::Get().Walk();
  std::size_t i = 0;
  // The mask wraps the index: after point 65535 comes point 0 again.
  for (auto _ : state) benchmark::DoNotOptimize(ask(walk[i++ & 65535]));
}

void GroundHeight(benchmark::State& state) {
  AlongTheWalk(state, [&](Vec3 at) { return Town::Get().World().GroundHeightAt(at.x, at.z); });
}
void GroundHeightWithObjects(benchmark::State& state) {
  AlongTheWalk(state, [&](Vec3 at) { return Town::Get().World().GroundHeightAt(at); });
}
void TraceFourUnits(benchmark::State& state) {
  AlongTheWalk(state, [&](Vec3 at) {
    // A step of 2.8 along both x and z is about 3.96 long.
    return Town::Get().World().TraceWalk(at, at + Vec3(2.8f, 0, 2.8f)).End.y;
  });
}
void GroundHeightYardstickArrayRead(benchmark::State& state) {
  constexpr int Side = 3 * 128;
  const std::vector<float> heights(Side * Side, 1);
  AlongTheWalk(state, [&](Vec3 at) {
    // Cells of 15 units make 128 to a region's side of 1920, and the shift by 1920 makes the
    // lowest coordinate 0. A point at x = z = 900 falls into cell 188 both ways, index 188 * 384 +
    // 188 = 72380; the limit of 3800 gives cell 381 of 384.
    const int x = static_cast<int>((at.x + 1920) / 15), z = static_cast<int>((at.z + 1920) / 15);
    return heights[static_cast<std::size_t>(z * Side + x)];
  });
}
BENCHMARK(GroundHeight);
BENCHMARK(GroundHeightWithObjects);
BENCHMARK(TraceFourUnits);
BENCHMARK(GroundHeightYardstickArrayRead);

// From where the camera hangs, over all there is.
void TapOnTheWorld(benchmark::State& state) {
  AlongTheWalk(state, [&](Vec3 at) {
    // The heading comes from the point's own x, which spreads the rays around without storing
    // directions. Falling 0.12 per unit forward from 60 up, a ray would meet level ground about
    // 500 units away.
    const Vec3 way = glm::normalize(Vec3(std::sin(at.x), -0.12f, std::cos(at.x)));
    return engine::CastRay({at + Vec3(0, 60, 0), way}, 5000).has_value();
  });
}
BENCHMARK(TapOnTheWorld)->Unit(benchmark::kMicrosecond);

// What the reading thread does for one region, its models known already.
void ReadRegion(benchmark::State& state) {
  const auto files = ValeFiles();
  const world::RegionSource source{
      files,
      std::make_shared<world::ObjectShapes>(files, world::MapTables::Of(files->Map)),
      {{168, 97}}};
  for (auto _ : state) benchmark::DoNotOptimize(source.Read({168, 97}).Objects.size());
}
void ReadRegionYardstickFile(benchmark::State& state) {
  // The reference outlives the pointer returned here because ValeFiles keeps its own for the whole
  // run.
  const auto& map = *ValeFiles()->Map;
  for (auto _ : state) benchmark::DoNotOptimize(map.TryReadFile("region/168x97.rgn")->size());
}
BENCHMARK(ReadRegion)->Unit(benchmark::kMicrosecond);
BENCHMARK(ReadRegionYardstickFile)->Unit(benchmark::kMicrosecond);

}  // namespace
