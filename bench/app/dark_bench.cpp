/*
 * Measures how much of the main thread a hunt takes at 60 lit and at 10 dark frames a second, and
 * what one look of the sleep journal costs in time and allocations. Both enter the town with an
 * empty graphics driver, call monsters by chat orders and wait until enough are known to the
 * client. A plain sum over floats runs beside them as a yardstick for the speed of the machine.
 */
#include <benchmark/benchmark.h>
#include <numeric>

#include "app/in_the_world.h"
#include "automation/hunt/auto_hunt.h"
#include "automation/powersave/power_save_screen.h"
#include "automation/powersave/sleep_journal.h"
#include "engine/core/allocations.h"
#include "net/records/bag_rules.h"
#include "world/entities/entity_manager.h"

// What a hunt costs behind the dark screen, among many others and without a graphics device.
namespace {

// Lays the monsters out in rows of 25, 30 apart: number 0 stands at -360, -150 and number 99 at
// 360, -60. Half of them are enough to go on, so a herd of 100 waits for 50 more entities than
// before.
void CallHerd(InTheWorld& client, int count) {
  const auto& entities = client.App.Features.Get<app::SessionOwner>().Registry()->Entities;
  const std::size_t before = entities.size();
  for (int i = 0; i < count; ++i)
    client.Say(fmt::format("!monster 1933 {} {}", (i % 25 - 12) * 30, (i / 25 - 5) * 30));
  client.Until([&] { return entities.size() >= before + static_cast<std::size_t>(count) / 2; },
               "the herd");
}

// Seconds of the main thread in a second of the hunt.
double CostOfASecond(InTheWorld& client, int framesASecond) {
  // Runs for eight real seconds, however many frames fit in.
  constexpr double Seconds = 8;
  std::vector<double> frames;
  const engine::Stopwatch watch;
  while (watch.Seconds() < Seconds) {
    const double before = InTheWorld::OwnSeconds();
    client.Engine.StepFrame();
    frames.push_back(InTheWorld::OwnSeconds() - before);
    // Sleeps for what the frame's own work left of its share: at 10 frames a second, 4 ms of work
    // leave 96 ms. After a frame that took too long the duration is negative, and the sleep
    // returns at once.
    std::this_thread::sleep_for(std::chrono::duration<double>(1.0 / framesASecond - frames.back()));
  }
  // Mean work of a frame times the frames wanted, so 2 ms at 60 frames give 0.12 s. Frames that
  // came late don't change the rate used here.
  return std::accumulate(frames.begin(), frames.end(), 0.0) / static_cast<double>(frames.size()) *
         framesASecond;
}

void DarkHunt(benchmark::State& state) {
  constexpr int LitFrames = 60, DarkFrames = 10;
  for (auto _ : state) {
    InTheWorld client({.Crowd = 300, .Driver = false});
    client.Enter("anna", "Aldis");
    CallHerd(client, 100);
    client.App.Features.Get<automation::AutoHunt>().Engine().StartAutoHunt();
    auto& screen = client.App.Features.Get<automation::PowerSaveScreen>();
    // A first run whose result is dropped, so that the lit figure comes from a hunt already under
    // way.
    CostOfASecond(client, LitFrames);
    const double lit = CostOfASecond(client, LitFrames);
    screen.EnterPowerSave();
    const double dark = CostOfASecond(client, DarkFrames);
    state.SetIterationTime(dark);
    state.counters["lit ms/s"] = lit * 1000;
    state.counters["dark ms/s"] = dark * 1000;
    state.counters["of lit"] = dark / lit;
  }
}
BENCHMARK(DarkHunt)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);

void JournalLook(benchmark::State& state) {
  InTheWorld client({.Crowd = 300, .Driver = false});
  client.Enter("anna", "Aldis");
  CallHerd(client, 200);
  client.Say("!give 61401 30000");
  client.Until([&] { return !net::FirstFreeSlot(client.Session().OwnCharacter()); }, "a full bag");
  auto& journal = client.App.Features.Get<automation::SleepJournal>();
  // One look ahead of the count, to keep what only the first one allocates out of the average.
  journal.LogGameEvent();
  const std::int64_t before = engine::Allocations::SoFar().Count;
  for (auto _ : state) journal.LogGameEvent();
  state.counters["entities"] =
      static_cast<double>(client.App.Features.Get<app::SessionOwner>().Registry()->Entities.size());
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(engine::Allocations::SoFar().Count - before),
                         benchmark::Counter::kAvgIterations);
}
BENCHMARK(JournalLook)->Unit(benchmark::kMicrosecond)->Iterations(2000);

void JournalYardstickSum(benchmark::State& state) {
  std::vector<float> places(1500, 1.0f);
  for (auto _ : state) {
    // Handing out the pointer keeps the compiler from working out the sum of ones in advance.
    benchmark::DoNotOptimize(places.data());
    benchmark::DoNotOptimize(std::accumulate(places.begin(), places.end(), 0.0f));
  }
}
BENCHMARK(JournalYardstickSum)->Unit(benchmark::kMicrosecond);

}  // namespace
