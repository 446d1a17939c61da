/*
 * Lets a client stand in the world for eight seconds, then pauses the scripted phone and calls
 * StepPaused by hand where frames ran before. Watch polls a step, keeps the time and allocations
 * of each call that did something, and sets the processor time of all threads against the whole
 * span. PocketStep watches frames, paused steps and a merely pumped session in one client, in that
 * order. HourInThePocket moves the clocks on instead of waiting, and compares the first ten
 * minutes with the last.
 */
#include <algorithm>
#include <benchmark/benchmark.h>
#include <thread>
#include <vector>

#include "app/background/background_play.h"
#include "app/in_the_world.h"
#include "engine/core/allocations.h"
#include "engine/phone/scripted_phone.h"

// What the client costs while the phone shows another app: beside the frames of the same run, and
// beside a session that nobody plays with.
namespace {

struct Steps {
  std::vector<double> Own, Allocations;
  double Share = 0;  // of a core, all threads
};

// Of those that did something.
template <class Step>
Steps Watch(double seconds, const Step& step) {
  Steps steps;
  const engine::Stopwatch watch;
  const double all = ProcessSeconds();
  while (watch.Seconds() < seconds) {
    const auto allocations = engine::Allocations::SoFar().Count;
    const double before = InTheWorld::OwnSeconds();
    // A step that returns false leaves no sample, but its processor time still counts in Share.
    if (step()) {
      steps.Own.push_back(InTheWorld::OwnSeconds() - before);
      steps.Allocations.push_back(
          static_cast<double>(engine::Allocations::SoFar().Count - allocations));
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
  }
  // The sleeps are part of the span: 0.4 processor seconds in 20 seconds give 0.02, shown as 2 %.
  // Several busy threads can bring it above 1.
  steps.Share = (ProcessSeconds() - all) / watch.Seconds();
  return steps;
}

void PocketStep(benchmark::State& state) {
  for (auto _ : state) {
    InTheWorld client({.Crowd = static_cast<int>(state.range(0)), .Width = 1280, .Height = 720});
    client.Enter("anna", "Aldis");
    const double standing = client.Engine.Time().RealTime() + 8;
    client.Until([&] { return client.Engine.Time().RealTime() > standing; });
    const engine::GlFunctions driver = engine::gl;
    engine::gl = engine::EmptyGlFunctions();
    const Steps frames = Watch(4, [&] { return client.Engine.StepFrame(); });
    engine::gl = driver;

    engine::ScriptedPhone& phone = client.Engine.PhoneScript();
    phone.Pause(true);
    client.Engine.StepPaused();
    const auto& counted = client.App.Features.Get<app::BackgroundPlay>().Steps();
    // StepPaused may find nothing due, so the step counter of BackgroundPlay decides whether a
    // call becomes a sample.
    const auto unseen = [&] {
      const int before = counted.StepCount();
      client.Engine.StepPaused();
      return counted.StepCount() > before;
    };
    // The first three seconds after the pause are thrown away, so that the switch itself does not
    // weigh on the medians.
    Watch(3, unseen);
    const Steps steps = Watch(20, unseen);
    phone.SetStepTimer(nullptr, {});
    auto next = std::chrono::steady_clock::now();
    const Steps bare = Watch(20, [&] {
      if (std::chrono::steady_clock::now() < next) return false;
      // Counted on from the last due time and not from now, so lateness does not add up: 20
      // seconds hold about 40 pumps.
      next += std::chrono::milliseconds(500);
      client.Session().Pump();
      return true;
    });
    phone.Pause(false);
    client.Engine.StepFrame();
    state.SetIterationTime(Middle(steps.Own));
    state.counters["frame us"] = Middle(frames.Own) * 1e6;
    state.counters["of a frame"] = Middle(steps.Own) / Middle(frames.Own);
    state.counters["allocations"] = Middle(steps.Allocations);
    state.counters["% of a core"] = steps.Share * 100;
    state.counters["allocations bare session"] = Middle(bare.Allocations);
    state.counters["% bare session"] = bare.Share * 100;
  }
}
BENCHMARK(PocketStep)
    ->ArgName("people")
    ->Arg(0)
    ->Arg(300)
    ->Unit(benchmark::kMicrosecond)
    ->UseManualTime()
    ->Iterations(1);

// Neither does a step take longer at its end, nor has the client grown.
void HourInThePocket(benchmark::State& state) {
  for (auto _ : state) {
    InTheWorld client({.Crowd = static_cast<int>(state.range(0))});
    client.Enter("anna", "Aldis");
    const double standing = client.Engine.Time().RealTime() + 8;
    client.Until([&] { return client.Engine.Time().RealTime() > standing; });
    client.Engine.PhoneScript().Pause(true);
    // 300 steps of two skipped seconds each are 600 seconds; the six calls below make up the hour.
    const auto tenMinutes = [&] {
      std::vector<double> steps;
      for (int i = 0; i < 300; ++i) {
        client.Say("!later 2");
        // The client's clock moves by the same two seconds that the command asks of the server.
        client.Skipped += 2;
        std::this_thread::sleep_for(std::chrono::milliseconds(5));  // the server answers
        const double before = InTheWorld::OwnSeconds();
        client.Engine.StepPaused();
        steps.push_back(InTheWorld::OwnSeconds() - before);
      }
      return Middle(steps);
    };
    state.counters["first us"] = tenMinutes() * 1e6;
    // Taken after the first ten minutes, so that what is allocated once at the beginning does not
    // count as growth.
    const double before = client.HeapMegabytes();
    for (int i = 0; i < 4; ++i) tenMinutes();
    const double last = tenMinutes();
    state.SetIterationTime(last);
    state.counters["MB"] = before;
    state.counters["grown MB"] = client.HeapMegabytes() - before;
    client.Engine.PhoneScript().Pause(false);
    client.Engine.StepFrame();
  }
}
BENCHMARK(HourInThePocket)
    ->ArgName("people")
    ->Arg(0)
    ->Arg(300)
    ->Unit(benchmark::kMicrosecond)
    ->UseManualTime()
    ->Iterations(1);

}  // namespace
