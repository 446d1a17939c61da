/*
 * Times the client at its login screen: one pass of the interface, and a search through the
 * objects beside a plain walk over the same table. Each benchmark first boots a whole client
 * without a start check, waits for the game data and lets 100 more frames go by. Only then do the
 * loops begin, so neither loading nor the first frames are in the results.
 */
#include <benchmark/benchmark.h>
#include <filesystem>
#include <thread>

#include "app/tornvale_app.h"
#include "engine/core/allocations.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/gui/gui_system.h"
#include "engine/log/log.h"
#include "engine/platform/texts.h"
#include "engine/text/text_engine.h"
#include "full_size_game.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_table.h"
#include "login/plain/object_search.h"
#include "login/start_screens.h"

namespace {

// The client at its login screen, with a game of full size.
struct AtTheLogin {
  // Engine and App are ready when this body starts. They are initialised in the order of their
  // declaration, and Engine has to stay first because App is booted from it.
  AtTheLogin() {
    engine::SetLogEcho(false);
    // Frames have to go on while waiting, and the short sleep leaves the processor to the loading.
    while (App.Features.Get<gamedata::GameDataContext>().State() != gamedata::StoreState::Ready) {
      Engine.StepFrame();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    for (int i = 0; i < 100; ++i) Engine.StepFrame();
  }
  gamedata::GameDataContext& Data() { return App.Features.Get<gamedata::GameDataContext>(); }

  engine::Engine Engine{
      {.Arguments = {"-nostartcheck", "-pk2dir", FullSizeGame::Folder().string()},
       .width = 2400,
       .height = 1080,
       .Screen = engine::ScreenKind::Offscreen,
       .Folder = std::filesystem::temp_directory_path() / "tornvale-bench-login"}};
  app::TornvaleApp& App = app::TornvaleApp::Boot(Engine);
};

// One pass of the interface: below 1 ms, and nothing from the heap.
void LoginScreenPass(benchmark::State& state) {
  AtTheLogin client;
  engine::Component* screens[] = {client.App.Owner().Find<login::StartScreens>()};
  double now = client.Engine.Time().RealTime();
  // Moves the time on by 16 ms itself instead of stepping the engine, so only the start screens
  // are passed over. The texts' frame is ended after each pass and is timed with it.
  const auto pass = [&] {
    client.Engine.Interface().RunPass(screens, {2400, 1080}, now += 0.016);
    client.Engine.Texts().EndFrame();
  };
  // Buffers and caches grow in these 200 passes. The allocation count is read only afterwards, so
  // the counter shows the settled state.
  for (int i = 0; i < 200; ++i) pass();
  const auto before = engine::Allocations::SoFar().Count;
  for (auto _ : state) pass();
  // The library divides the total by the number of iterations: 3000 allocations in 1000 passes
  // show as 3.
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(engine::Allocations::SoFar().Count - before),
                         benchmark::Counter::kAvgIterations);
}
BENCHMARK(LoginScreenPass)->Unit(benchmark::kMicrosecond);

// A letter typed into the search over 40,000 objects: below 16 ms. This one is found nowhere.
constexpr const char* Sought = "no such thing";

void SearchObjects(benchmark::State& state) {
  AtTheLogin client;
  // Prepare() runs before the loop, so what it does isn't part of the time of a search.
  login::ObjectSearch search(client.Data());
  search.Prepare();
  for (auto _ : state) benchmark::DoNotOptimize(search.Find(Sought));
}
BENCHMARK(SearchObjects)->Unit(benchmark::kMicrosecond);

void SearchObjectsYardstickOneByOne(benchmark::State& state) {
  AtTheLogin client;
  const gamedata::ReferenceData& tables = client.Data().Data();
  for (auto _ : state) {
    int found = 0;
    // Looks at the code name and, if that doesn't match, at the translated name. For a text found
    // nowhere, each row costs both comparisons and the sum stays 0.
    for (const gamedata::ObjectRow& row : tables.Objects->All())
      found += engine::ContainsIgnoringCase(row.CodeName, Sought) ||
               engine::ContainsIgnoringCase(tables.Text(row.NameKey), Sought);
    benchmark::DoNotOptimize(found);
  }
}
BENCHMARK(SearchObjectsYardstickOneByOne)->Unit(benchmark::kMicrosecond);

}  // namespace
