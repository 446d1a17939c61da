#include <benchmark/benchmark.h>
#include <filesystem>
#include <memory>
#include <vector>

#include "../world/vale_files.h"
#include "automation/walk/journey.h"

namespace {

using automation::JourneyPlanner;
using automation::WalkPoint;

const WalkPoint Town = WalkPoint::Of({25000, 820, 12, 680});
const WalkPoint Snowgate = WalkPoint::Of({25768, 960, 60, 400});
const WalkPoint Sands = WalkPoint::Of({24487, 700, 2, 1200});

JourneyPlanner::Errand Errand(WalkPoint from) {
  return {.From = from, .To = Snowgate, .Ferries = {}, .Doubts = {}};
}

// Less than a tenth of a frame.
void WayAcrossKnownLand(benchmark::State& state) {
  JourneyPlanner planner(ValeFiles(), -1);
  const auto goesOn = [] { return true; };
  planner.Plan(Errand(Town), goesOn);
  for (auto _ : state) benchmark::DoNotOptimize(planner.Plan(Errand(Town), goesOn).size());
}
BENCHMARK(WayAcrossKnownLand)->Unit(benchmark::kMicrosecond);

// From end to end of the vale, with all its land still to be read: half a second for ten regions,
// by the clock, beside a game that is being played.
void WayAcrossNewLand(benchmark::State& state) {
  const auto goesOn = [] { return true; };
  for (auto _ : state) {
    JourneyPlanner planner(ValeFiles(), -1);
    benchmark::DoNotOptimize(planner.Plan(Errand(Sands), goesOn).size());
    state.counters["regions"] = static_cast<double>(planner.KnownRegions());
    state.counters["bytes"] = static_cast<double>(planner.Bytes());
  }
}
BENCHMARK(WayAcrossNewLand)->Unit(benchmark::kMillisecond)->UseRealTime();

// The same after a start of the app: the polygons come from the cache folder.
void WayAcrossKeptLand(benchmark::State& state) {
  const auto folder = std::filesystem::temp_directory_path() / "tornvale-kept-land";
  const auto goesOn = [] { return true; };
  const auto plan = [&] {
    return JourneyPlanner(ValeFiles(), -1, {folder, "1"}).Plan(Errand(Sands), goesOn).size();
  };
  plan();
  for (auto _ : state) benchmark::DoNotOptimize(plan());
  std::filesystem::remove_all(folder);
}
BENCHMARK(WayAcrossKeptLand)->Unit(benchmark::kMillisecond)->UseRealTime();

void WayYardstickArrayFill(benchmark::State& state) {
  std::vector<int> marks(30 * 300);
  for (auto _ : state) {
    std::fill(marks.begin(), marks.end(), 1);
    benchmark::DoNotOptimize(marks.data());
  }
}
BENCHMARK(WayYardstickArrayFill)->Unit(benchmark::kMicrosecond);

}  // namespace
