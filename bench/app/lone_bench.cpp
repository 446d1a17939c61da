#include <algorithm>
#include <benchmark/benchmark.h>
#include <numeric>
#include <optional>
#include <thread>

#include "app/in_the_world.h"
#include "app/session/lone_realm.h"
#include "net/records/own_character.h"
#include "realm/world/land.h"
#include "sample/server/land_files.h"

// What it costs the client's main thread that a realm beside it answers in a server's place.
namespace {

using Clock = std::chrono::steady_clock;

// `percent` of a frame's own time is the realm's, in a town with so many people.
void LoneTown(benchmark::State& state) {
  for (auto _ : state) {
    std::optional<Clock::time_point> held;  // the realm's time, while it steps apart from the frame
    InTheWorld client({.Crowd = 0, .Width = 1280, .Height = 720});
    client.Enter("anna", "Aldis");
    auto& lone = client.App.Features.Get<app::LoneRealm>();
    lone.Settings.Crowd = static_cast<int>(state.range(0));
    lone.Settings.Clock = [&held] { return held.value_or(Clock::now()); };
    lone.Enter(client.Session(), client.Session().OwnCharacter());
    const double standing = client.Engine.Time().RealTime() + 10;
    client.Until([&] { return client.Engine.Time().RealTime() > standing; });
    engine::gl = engine::EmptyGlFunctions();
    std::vector<double> realm, frames;
    for (int i = 0; i < 200; ++i) {
      held = Clock::now();
      const double start = InTheWorld::OwnSeconds();
      lone.Tick();
      const double stepped = InTheWorld::OwnSeconds();
      client.Engine.StepFrame();
      frames.push_back(InTheWorld::OwnSeconds() - stepped);
      realm.push_back(stepped - start);
      std::this_thread::sleep_for(std::chrono::milliseconds(25));
    }
    engine::gl = client.Driver;
    const auto sum = [](const std::vector<double>& all) {
      return std::accumulate(all.begin(), all.end(), 0.0);
    };
    state.SetIterationTime(sum(realm) / static_cast<double>(realm.size()));
    state.counters["percent"] = 100 * sum(realm) / (sum(realm) + sum(frames));
    state.counters["frame ms"] = 1000 * Middle(frames);
    state.counters["longest ms"] = 1000 * *std::ranges::max_element(realm);
  }
}
BENCHMARK(LoneTown)->Arg(300)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);

// The realm's ground over the borders of regions: the first is read when it is asked for, the next
// ones meanwhile.
void LandAcrossBorders(benchmark::State& state) {
  const auto files = sample::OpenLand(SampleGame());
  for (auto _ : state) {
    realm::Scenario scenario;
    scenario.Files = [&files] { return files; };
    realm::Land land(scenario);
    const auto take = [&land](float x, float y) {
      const double before = InTheWorld::OwnSeconds();
      land.OnGround(realm::PlaceOnMap(x, y));
      return InTheWorld::OwnSeconds() - before;
    };
    state.counters["first ms"] = 1000 * take(6552, 1080);
    double longest = 0;
    for (const auto& [x, y] : {std::pair(6552.f, 1272.f),
                               {6360.f, 1272.f},
                               {6168.f, 1272.f},
                               {6168.f, 1464.f},
                               {6360.f, 1464.f}}) {
      std::this_thread::sleep_for(std::chrono::seconds(2));
      longest = std::max(longest, take(x, y));
    }
    state.SetIterationTime(longest);
  }
}
BENCHMARK(LandAcrossBorders)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);

}  // namespace
