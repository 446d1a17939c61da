/*
 * Compares a repaint of the whole HUD with the character's servants and without them. Four pets
 * and a guild soldier are raised on the session, and two callbacks of the HUD are then replaced so
 * that one local flag shows or hides them. The flag flips with each pass, and times and
 * allocations are gathered separately for both cases. The counters give the median times, which a
 * few slow passes hardly move.
 */
#include <algorithm>
#include <benchmark/benchmark.h>
#include <span>
#include <vector>

#include "app/in_the_world.h"
#include "app/world/world_hud.h"
#include "engine/core/allocations.h"
#include "engine/gui/gui_system.h"
#include "engine/text/text_engine.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_bar.h"
#include "features/pets/pet_list.h"
#include "hud/game_hud.h"
#include "hud/panels/pets/cos_bar_panel.h"
#include "hud/panels/pets/pet_frame.h"
#include "net/records/pets.h"

// One repaint of the whole interface without anybody who serves the character, and with five: their
// bar, the frame of one and both rows of commands.
namespace {

void Call(InTheWorld& client) {
  constexpr std::uint32_t First = 0xFFFF0100, Refs[] = {6106, 7063, 7493, 2190};
  net::GameSession& session = client.App.Features.Get<app::SessionOwner>().Session();
  // Counts on from First: the pets get First to First + 3, and the soldier gets First + 4. The one
  // chosen below, First + 1, is the second pet.
  std::uint32_t id = First;
  for (const std::uint32_t ref : Refs) {
    net::PetSummoned pet;
    pet.UniqueId = id++;
    pet.RefId = ref;
    pet.Hp = 60;
    pet.MaxHp = 100;
    pet.Level = 12;
    pet.Hunger = 7000;
    pet.Name = "Bramble";
    session.Raise(pet);
  }
  session.Raise(net::GuildSoldier{id, 1937});
  client.App.Features.Get<features::OwnServants>().Choose(First + 1);
  client.App.Features.Get<app::WorldHud>().Hud()->PetFrame->OpenPetDetails();
}

// Takes a copy because nth_element reorders the values. An even count gives the upper of the two
// middle ones: for 4, 1, 3, 2 the result is 3. An empty list gives 0.
double MedianOf(std::vector<double> values) {
  if (values.empty()) return 0;
  const auto middle = values.begin() + static_cast<std::ptrdiff_t>(values.size() / 2);
  std::ranges::nth_element(values, middle);
  return *middle;
}

// Every other pass shows them: so a busy machine is as busy for both.
void InterfaceWithServants(benchmark::State& state) {
  InTheWorld client({.Crowd = 0, .Width = 1280, .Height = 720});
  client.Enter("anna", "Aldis");
  Call(client);
  const double end = client.Engine.Time().RealTime() + 3;
  client.Until([&] { return client.Engine.Time().RealTime() > end; });

  hud::GameHud& hud = *client.App.Features.Get<app::WorldHud>().Hud();
  bool shown = true;
  hud.PetFrame->Covered = [&shown] { return !shown; };
  // The capture copies the old callback before the assignment replaces it, so all() still reaches
  // the real entries and not this lambda.
  hud.CosBar->Entries = [&shown, all = hud.CosBar->Entries] {
    return shown ? all() : std::span<const hud::PetEntryView>();
  };
  auto& bar = client.App.Features.Get<features::PetBar>();
  auto& pets = client.App.Features.Get<features::PetList>();
  engine::Component* parts[] = {&hud};
  engine::GuiSystem system(client.Engine.Texts());
  std::vector<double> seconds[2];
  std::int64_t allocations[2] = {0, 0};
  constexpr std::size_t Settled = 40;
  std::size_t passes = 0;
  // The client isn't stepped in the loop, so time is moved on by hand, a sixtieth of a second per
  // pass. Both cases thus see the same even steps.
  double now = client.Engine.Time().RealTime();
  for (auto _ : state) {
    // Odd passes are without servants, even ones with them. After the first 40 passes, 1200
    // iterations leave 580 for each case.
    shown = ++passes % 2 == 0;
    now += 1.0 / 60;
    const auto before = engine::Allocations::SoFar().Count;
    const double start = InTheWorld::OwnSeconds();
    // The ticks of list and bar are part of what servants cost, so they run only in the passes
    // that show them.
    if (shown) {
      pets.Tick(now);
      bar.Tick(now);
    }
    system.RunPass(parts, {1280, 720}, now);
    const double took = InTheWorld::OwnSeconds() - start;
    state.SetIterationTime(took);
    if (passes > Settled) {
      // The flag serves as the index: 0 without servants, 1 with them.
      seconds[shown].push_back(took);
      allocations[shown] += engine::Allocations::SoFar().Count - before;
    }
    system.Render();
  }
  state.counters["without_us"] = MedianOf(seconds[0]) * 1e6;
  state.counters["with_us"] = MedianOf(seconds[1]) * 1e6;
  // These two are totals over the counted passes, not averages per pass.
  state.counters["allocations_without"] = static_cast<double>(allocations[0]);
  state.counters["allocations_with"] = static_cast<double>(allocations[1]);
}
BENCHMARK(InterfaceWithServants)->Iterations(1200)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
