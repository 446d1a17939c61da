/*
 * Watches memory over many entries into the world, and the longest frame of a walk through open
 * land. EnterAndLeaveTheWorld keeps one client for all its rounds, so that whatever a round leaves
 * behind piles up. LongestFrame steps the frames for the other two benchmarks and notes the
 * slowest one and the regions passed. It swaps the global driver table while it lives, so it has
 * to go before its client does.
 */
#include <algorithm>
#include <benchmark/benchmark.h>
#include <ctime>
#include <fmt/format.h>
#include <malloc.h>
#include <set>
#include <thread>

#include "app/in_the_world.h"
#include "engine/graphics/gl.h"

namespace {

// What the heap has handed out.
double UsedMegabytes() {
  const auto heap = mallinfo2();
  // Large blocks are mapped apart from the heap and missing in the first figure, so the second is
  // added.
  return static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6;
}

// In, to another place, and out again, by turns with two characters: memory
// stays level.
void EnterAndLeaveTheWorld(benchmark::State& state) {
  InTheWorld client;
  double afterTwelve = 0;
  int round = 0;
  for (auto _ : state) {
    if (round % 2 == 0)
      client.Enter("anna", "Aldis");
    else
      client.Enter("cleo", "Tamsin");
    // Each round goes ten further, from 6300 to 6490 in twenty rounds, so no round finds its place
    // already visited.
    const engine::Vec2 there(6300 + 10 * round, 960);
    client.Say(fmt::format("!go {} {}", there.x, there.y));
    client.Until([&] { return glm::distance(client.Place(), there) < 1; }, "the new place");
    client.Session().Close();
    // The player goes some frames after the session is closed; the next entry and the memory
    // figure must wait for that.
    client.Until([&] { return !client.Entry().Player(); });
    // Twelve rounds fill what is kept on purpose; growth in the eight that follow is what the two
    // counters show.
    if (++round == 12) afterTwelve = UsedMegabytes();
  }
  state.counters["MB after 12"] = afterTwelve;
  state.counters["MB at the end"] = UsedMegabytes();
}
BENCHMARK(EnterAndLeaveTheWorld)->Unit(benchmark::kMillisecond)->Iterations(20);

// The main thread's own work in the longest of many frames, without that of the driver: an empty
// one takes its place once the world stands.
class LongestFrame {
 public:
  explicit LongestFrame(InTheWorld& client) : client_(client) {
    client_.Say(fmt::format("!speed {}", Speed));
    client_.Until([&] { return Player().CurrentSpeed() == Speed; }, "the speed");
    Stand(10);
    engine::gl = engine::EmptyGlFunctions();
    // Forgets the frames of the settling time, which ran with the real driver.
    longest_ = 0;
  }
  ~LongestFrame() { engine::gl = driver_; }

  void Stand(double seconds) {
    const engine::Stopwatch watch;
    while (watch.Seconds() < seconds) Frame();
  }
  // To a point of the map that is in sight.
  void Walk(engine::Vec2 to) {
    const world::WorldTerrain& world =
        *client_.App.Features.Get<app::WorldOwner>().Viewer()->World();
    const engine::Vec3 goal = world.PointOfGame(to.x, to.y);
    // The map gives only the spot, so the height of the goal is taken from the terrain there.
    Player().WalkToSpot(world.TerrainPointAt(goal.x, goal.z));
    while (Player().IsWalking()) Frame();
    Stand(1);  // the server's body comes later, and would cut the corner
    const engine::Vec2 place = client_.Place();
    // A walk that was blocked would pass less land and give too good a figure, so it fails beyond
    // two units of the map.
    if (glm::distance(place, to) > 2)
      throw std::runtime_error(
          fmt::format("The way to {} {} ends at {} {}", to.x, to.y, place.x, place.y));
  }
  double Milliseconds() const { return longest_; }
  std::size_t Regions() const { return regions_.size(); }

 private:
  static constexpr float Speed = 200;       // four times that of a run
  static constexpr float RegionSide = 192;  // on the map

  static double Worked() {
    // The clock of the calling thread alone: sleeping and the work of other threads do not count.
    // 1 s and 500,000,000 ns give 1500 ms.
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
  }
  void Frame() {
    const double before = Worked();
    client_.Engine.StepFrame();
    longest_ = std::max(longest_, Worked() - before);
    // The start at 6468, 1188 gives 33.69 and 6.19, so region 33, 6. Whole numbers compare
    // exactly, so the set holds each region once.
    const engine::Vec2 region = glm::floor(client_.Place() / RegionSide);
    regions_.emplace(region.x, region.y);
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  world::PlayerController& Player() { return *client_.Entry().Player(); }

  InTheWorld& client_;
  // Filled before the constructor's body runs, so it holds the real driver for the destructor to
  // put back.
  const engine::GlFunctions driver_ = engine::gl;
  double longest_ = 0;
  std::set<std::pair<float, float>> regions_;
};

// Through the open land north of the town, with all that comes into view.
void WalkOverTenRegions(benchmark::State& state) {
  constexpr engine::Vec2 Start(6468, 1188);
  for (auto _ : state) {
    InTheWorld client;
    client.Enter("anna", "Aldis");
    client.Say(fmt::format("!go {} {}", Start.x, Start.y));
    client.Until([&] { return glm::distance(client.Place(), Start) < 1; }, "the start");
    LongestFrame frames(client);
    // No leg is longer than 96, half a region's side. Walked straight, they touch eleven regions:
    // that of the start and ten new ones.
    for (const engine::Vec2 to : {engine::Vec2(6468, 1128),
                                  {6552, 1116},
                                  {6552, 1176},
                                  {6552, 1272},
                                  {6552, 1368},
                                  {6504, 1368},
                                  {6408, 1368},
                                  {6312, 1368},
                                  {6312, 1320},
                                  {6216, 1320},
                                  {6120, 1320},
                                  {6120, 1368},
                                  {6120, 1464},
                                  {6120, 1560}})
      frames.Walk(to);
    state.SetIterationTime(frames.Milliseconds() / 1000);
    state.counters["regions"] = static_cast<double>(frames.Regions());
  }
}
// The same measurement without a step taken: what the walk costs beyond this comes from the land
// that moves into view.
void WalkOverTenRegionsYardstickStanding(benchmark::State& state) {
  InTheWorld client;
  client.Enter("anna", "Aldis");
  for (auto _ : state) {
    LongestFrame frames(client);
    frames.Stand(5);
    state.SetIterationTime(frames.Milliseconds() / 1000);
  }
}
BENCHMARK(WalkOverTenRegions)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);
BENCHMARK(WalkOverTenRegionsYardstickStanding)
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(1);

}  // namespace
