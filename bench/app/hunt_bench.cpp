/*
 * Times single decisions of the automatic hunt against a crowd of monsters, in four runs: each of
 * two ranges, with and without the company features. Each run enters the town, calls the monsters
 * by chat, adopts the settings and starts the hunt. Then it calls the ticks directly and moves the
 * clock by hand, so that neither drawing nor waiting is in the figure. A sum over as many floats
 * as the monsters have coordinates serves as a yardstick.
 */
#include <benchmark/benchmark.h>
#include <numeric>
#include <vector>

#include "app/in_the_world.h"
#include "automation/company/auto_party.h"
#include "automation/company/avoid_list.h"
#include "automation/company/hunt_alerts.h"
#include "automation/company/hunt_follow.h"
#include "automation/company/hunt_statistics.h"
#include "automation/company/kill_steal_tracker.h"
#include "automation/company/lure_state.h"
#include "automation/company/skill_plan.h"
#include "automation/company/sleep_mode.h"
#include "automation/company/stat_plan.h"
#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_settings.h"
#include "engine/core/allocations.h"
#include "net/records/own_character.h"
#include "world/entities/entity_manager.h"

// What a decision of the hunt costs among so many monsters. 0: nobody is near enough; 12: all are,
// and each time he chooses anew and faces somebody else. `company`: with all that helps it, which
// looks around as often.
namespace {

constexpr int Monsters = 500;

void HuntDecision(benchmark::State& state) {
  InTheWorld client({.Crowd = 0});
  client.Enter("cleo", "Tamsin");
  world::EntityManager& registry = *client.App.Features.Get<app::SessionOwner>().Registry();
  // A block of 25 by 20 beside the player, 20 apart: number 0 goes to 300, -200 and number 499 to
  // 780, 180. The nearest column is thus 300 away, which is what leaves nobody near enough at the
  // smallest range.
  for (int i = 0; i < Monsters; ++i)
    client.Say(fmt::format("!monster 1933 {} {}", 300 + i % 25 * 20, (i / 25 - 10) * 20));
  // Counts all entities the registry knows, not just those called here.
  client.Until([&] { return registry.Entities.size() >= Monsters; }, "the herd");

  auto& settings = client.App.Features.Get<automation::HuntSettings>();
  // A copy is changed and adopted whole, so the other macro settings stay as they were.
  automation::MacroSettings macro = settings.Macro();
  macro.RangeIndex = static_cast<int>(state.range(0));
  settings.AdoptMacroSettings(macro);
  const bool company = state.range(1) != 0;
  // One goal for each mastery the character already has. The plan is built in every run, but
  // adopted only with company.
  automation::MacroExtras::SkillUpPart plan{.On = true, .Goals = {}};
  for (const auto& known :
       client.App.Features.Get<app::SessionOwner>().Session().OwnCharacter().Masteries)
    plan.Goals.push_back({.Mastery = true, .Id = known.Mastery, .Level = 140});
  if (company)
    settings.Adopt(
        automation::MacroExtras{.Follow = {.On = false, .ByName = true, .Name = "Isolde"},
                                .Lure = {.On = true, .Count = 10},
                                .KillSteal = {.On = true},
                                .Alerts = {.On = true},
                                .Stats = {.On = true},
                                .SkillUp = plan,
                                .Avoid = {"Straw Sentry", "MOB_CH_TOLLMAN"},
                                .Statistics = true});
  auto& features = client.App.Features;
  // Ticks the helpers by hand, since no frame is stepped in the timed loop to do it.
  const auto help = [&features](double now) {
    features.Get<automation::AvoidList>().Tick(now);
    features.Get<automation::HuntFollow>().Tick(now);
    features.Get<automation::LureState>().Tick(now);
    features.Get<automation::KillStealTracker>().Tick(now);
    features.Get<automation::HuntAlerts>().Tick(now);
    features.Get<automation::StatPlan>().Tick(now);
    features.Get<automation::SkillPlan>().Tick(now);
    features.Get<automation::HuntStatistics>().Tick(now);
    features.Get<automation::AutoParty>().Tick(now);
    features.Get<automation::SleepMode>().Tick(now);
  };
  automation::AutoHuntEngine& hunt = client.App.Features.Get<automation::AutoHunt>().Engine();
  hunt.StartAutoHunt();
  double real = client.Engine.Time().RealTime();
  hunt.Tick(client.Engine.Time().Time());  // its lists get their memory
  const std::int64_t before = engine::Allocations::SoFar().Count;
  for (auto _ : state) {
    // Clears the selection and reports an arrival before the tick, so that the target chosen last
    // time isn't simply kept. With range 0 there is no target to drop.
    if (state.range(0) != 0) {
      registry.Taps.SelectEntity(0);
      hunt.OnArrived();
    }
    // Each decision comes 0.2 s after the last on the client's clock, so 2000 iterations cover 400
    // s. The hunt is given the engine's game time and the helpers the real time, both from this
    // one step.
    client.Engine.Time().BeginFrame(real += 0.2);
    hunt.Tick(client.Engine.Time().Time());
    if (company) help(real);
  }
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(engine::Allocations::SoFar().Count - before),
                         benchmark::Counter::kAvgIterations);
}
BENCHMARK(HuntDecision)
    ->ArgNames({"range", "company"})
    ->ArgsProduct({{0, 12}, {0, 1}})
    ->Unit(benchmark::kMicrosecond)
    ->Iterations(2000);

void HuntYardstickSum(benchmark::State& state) {
  // Three floats for each monster, 1500 in all.
  std::vector<float> places(3 * Monsters, 1.0f);
  for (auto _ : state) {
    benchmark::DoNotOptimize(places.data());
    benchmark::DoNotOptimize(std::accumulate(places.begin(), places.end(), 0.0f));
  }
}
BENCHMARK(HuntYardstickSum)->Unit(benchmark::kMicrosecond);

}  // namespace
