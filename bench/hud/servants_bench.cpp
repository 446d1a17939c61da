#include <algorithm>
#include <benchmark/benchmark.h>

#include "app/in_the_world.h"
#include "app/world/world_hud.h"
#include "engine/core/allocations.h"
#include "engine/gui/gui_system.h"
#include "engine/text/text_engine.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_bar.h"
#include "features/pets/pet_list.h"
#include "hud/game_hud.h"
#include "hud/panels/pets/pet_frame.h"
#include "net/records/pets.h"

// One repaint of the whole interface without anybody who serves the character, and with five: their
// bar, the frame of one and both rows of commands.
namespace {

void Call(InTheWorld& client) {
  constexpr std::uint32_t First = 0xFFFF0100, Refs[] = {6106, 7063, 7493, 2190};
  net::GameSession& session = client.App.Features.Get<app::SessionOwner>().Session();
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

void InterfaceWithServants(benchmark::State& state) {
  InTheWorld client({.Crowd = 0, .Width = 1280, .Height = 720});
  client.Enter("anna", "Aldis");
  if (state.range(0) > 0) Call(client);
  const double end = client.Engine.Time().RealTime() + 3;
  client.Until([&] { return client.Engine.Time().RealTime() > end; });

  hud::GameHud& hud = *client.App.Features.Get<app::WorldHud>().Hud();
  auto& bar = client.App.Features.Get<features::PetBar>();
  auto& pets = client.App.Features.Get<features::PetList>();
  engine::Component* parts[] = {&hud};
  engine::GuiSystem system(client.Engine.Texts());
  std::int64_t allocations = 0, passes = 0;
  double now = client.Engine.Time().RealTime();
  for (auto _ : state) {
    const auto before = engine::Allocations::SoFar().Count;
    const double start = InTheWorld::OwnSeconds();
    pets.Tick(now);
    bar.Tick();
    system.RunPass(parts, {1280, 720}, now);
    state.SetIterationTime(InTheWorld::OwnSeconds() - start);
    if (++passes > 20) allocations += engine::Allocations::SoFar().Count - before;
    system.Render();
  }
  state.counters["allocations"] = static_cast<double>(allocations) /
                                  static_cast<double>(std::max<std::int64_t>(1, passes - 20));
}
BENCHMARK(InterfaceWithServants)
    ->Arg(0)
    ->Arg(5)
    ->Iterations(600)
    ->UseManualTime()
    ->Unit(benchmark::kMicrosecond);

}  // namespace
