/*
 * Times one pass over the name plates alone, with 20 or 200 monsters standing before the camera.
 * The setup enters the world, turns the monsters' bars on, spawns the crowd in rows and waits
 * until each has a body. Each iteration steps the client untimed, then times the plates in a
 * GuiSystem of their own. Rendering follows after the clock has stopped and only serves to count
 * draw calls.
 */
#include <algorithm>
#include <benchmark/benchmark.h>

#include "app/in_the_world.h"
#include "app/world/world_hud.h"
#include "engine/core/allocations.h"
#include "engine/core/object.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/device.h"
#include "engine/gui/gui.h"
#include "engine/gui/gui_system.h"
#include "engine/text/text_engine.h"
#include "hud/game_hud.h"
#include "hud/overlay/name_plates.h"
#include "options/options_store.h"
#include "world/entities/entity_manager.h"

// Names and bars over a crowd before the camera: one repaint of theirs alone, while the world goes
// on between two of them.
namespace {

// Notes how many heads the HUD reports. It is added to the HUD's object but isn't in the list of
// the timed pass, so its own cost stays out of the result.
struct HeadCount final : engine::Component {
  explicit HeadCount(hud::GameHud& hud) : Hud(hud) {}
  void OnGui(engine::Gui& gui) override {
    if (gui.Repainting()) Heads = Hud.Heads.All(gui).size();
  }
  hud::GameHud& Hud;
  std::size_t Heads = 0;
};

void PlatesOfACrowd(benchmark::State& state) {
  const auto count = static_cast<std::uint32_t>(state.range(0));
  InTheWorld client({.Crowd = 0, .Width = 1280, .Height = 720});
  client.Enter("anna", "Aldis");
  const auto wait = [&client](double seconds) {
    const double end = client.Engine.Time().RealTime() + seconds;
    client.Until([&] { return client.Engine.Time().RealTime() > end; });
  };
  wait(1);  // the camera stands behind him
  auto& options = client.App.Features.Get<options::OptionsStore>();
  // A changed copy of the current options, so that all but the bars stay as they were.
  options::GameOptions shown = options.Current();
  shown.MonsterBars = true;
  options.SetCurrentOptions(shown, false);

  auto& registry = *client.App.Features.Get<app::SessionOwner>().Registry();
  const auto& land = *client.App.Features.Get<app::WorldOwner>().Viewer()->World();
  const world::PlayerController& player = *client.Entry().Player();
  const engine::Vec3 ahead = engine::MainCamera()->Owner().Forward();
  constexpr std::uint32_t FirstId = 900'000, Wide = 20;
  for (std::uint32_t i = 0; i < count; ++i) {
    // Rows of 20, six units between neighbours and twelve between rows. For i = 45 the column
    // gives 5 - 10 = -5, so 30 units to one side, and row 2 gives a distance of 130 + 24 = 154.
    // Two hundred monsters fill ten rows, the last at 238.
    const auto aside = static_cast<float>(i % Wide) - Wide / 2.0f;
    const float far = 130 + 12 * static_cast<float>(i / Wide);
    net::SpawnRecord one;
    one.Kind = net::EntityKind::Monster;
    one.RefId = 1933;
    one.UniqueId = FirstId + i;
    one.Hp = one.MaxHp = 500;
    // The vector (-z, 0, x) is the view direction turned by a right angle on the ground, so the
    // rows run across the view.
    one.Position = land.ToRegion(player.Position + ahead * far +
                                 engine::Vec3(-ahead.z, 0, ahead.x) * aside * 6.0f);
    registry.SpawnOrQueue(one);
  }
  // A spawn may be queued, so the last id has to be present too. Without that test, a registry
  // that doesn't yet hold the whole crowd could pass, as none of those in it lacks a body.
  client.Until([&] {
    return !registry.Entities.First([](const auto& one) { return !one.Body; }) &&
           registry.Entities.Find(FirstId + count - 1);
  });
  wait(2);  // nobody fades in any more

  hud::GameHud& hud = *client.App.Features.Get<app::WorldHud>().Hud();
  engine::Component* plates[] = {hud.Owner().Find<hud::NamePlates>()};
  const auto& seen = hud.Owner().Add<HeadCount>(hud);
  engine::GuiSystem system(client.Engine.Texts());
  std::int64_t allocations = 0, draws = 0, passes = 0;
  for (auto _ : state) {
    client.Engine.StepFrame();
    const auto before = engine::Allocations::SoFar().Count;
    const double start = InTheWorld::OwnSeconds();
    system.RunPass(plates, {1280, 720}, client.Engine.Time().RealTime());
    state.SetIterationTime(InTheWorld::OwnSeconds() - start);
    // The first 20 passes are left out while caches fill. Of 120 iterations 100 count, and the
    // average below divides by the same number.
    if (++passes > 20) allocations += engine::Allocations::SoFar().Count - before;
    const auto drawn = engine::device.Counters.DrawCalls;
    system.Render();
    // The device's counter runs on, so the difference is taken. Only the value of the last pass is
    // reported.
    draws = engine::device.Counters.DrawCalls - drawn;
  }
  state.counters["allocations"] = static_cast<double>(allocations) /
                                  static_cast<double>(std::max<std::int64_t>(1, passes - 20));
  state.counters["heads"] = static_cast<double>(seen.Heads);
  state.counters["draws"] = static_cast<double>(draws);
}
BENCHMARK(PlatesOfACrowd)
    ->Arg(20)
    ->Arg(200)
    ->Iterations(120)
    ->UseManualTime()
    ->Unit(benchmark::kMicrosecond);

}  // namespace
