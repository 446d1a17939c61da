/*
 * Weighs what the login scene costs the client's own thread: the frames of the flight, the making
 * of a preview figure, and what is still held after going to the character choice and back many
 * times. Each benchmark builds its own BehindTheLogin, whose constructor steps frames until the
 * data is ready and a scene exists. After that the client moves on only through Frame(), so
 * whoever waits for something has to keep calling it. The GL function table engine::gl is shared
 * by the whole process; Fly swaps it and must put it back.
 */
#include <algorithm>
#include <benchmark/benchmark.h>
#include <ctime>
#include <filesystem>
#include <malloc.h>
#include <thread>
#include <vector>

#include "app/tornvale_app.h"
#include "engine/core/clock.h"
#include "engine/core/counters.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/gl.h"
#include "engine/log/log.h"
#include "gamedata/store/game_data_context.h"
#include "login/characters/new_character.h"
#include "login/characters/staged_characters.h"
#include "login/login_backdrop.h"
#include "login/scene/login_scene.h"
#include "sample/files/game_files.h"
#include "world/body/model_store.h"

namespace {

// Of this thread alone: the software driver draws on others.
double ProcessorSeconds() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

// The client on a small screen, where drawing costs next to nothing, with the sample game.
class BehindTheLogin {
 public:
  // Returns only when Scene() is no longer null, so that callers may use it at once; the scene may
  // still be building then. Neither wait has a limit.
  explicit BehindTheLogin(std::vector<std::string> more = {})
      : Engine({.Arguments = Arguments(std::move(more)),
                .width = 192,
                .height = 108,
                .Screen = engine::ScreenKind::Offscreen,
                .Folder = std::filesystem::temp_directory_path() / "tornvale-bench-scene"}) {
    engine::SetLogEcho(false);
    while (Data().State() != gamedata::StoreState::Ready) Frame();
    while (!Scene()) Frame();
  }
  // Steps one frame and returns the milliseconds of processor time that it took on this thread.
  double Frame() {
    const double before = ProcessorSeconds();
    Engine.StepFrame();
    const double took = ProcessorSeconds() - before;
    // Comes after the measurement and leaves the processor to other threads for a while; the pause
    // is not part of the result.
    std::this_thread::sleep_for(std::chrono::milliseconds(4));
    return took * 1000;
  }
  gamedata::GameDataContext& Data() { return App.Features.Get<gamedata::GameDataContext>(); }
  // Null while the backdrop has no scene, as after DestroyLoginScene(), so ask anew after frames
  // that may replace it.
  login::LoginScene* Scene() { return App.Features.Get<login::LoginBackdrop>().Scene(); }
  world::ModelStore& Models() { return App.Features.Get<world::ModelStore>(); }

  static const std::string& Game() {
    // Written once per process, at the first call; every later client reads the same folder.
    static const std::string folder = [] {
      const auto path = std::filesystem::temp_directory_path() / "tornvale-bench-scene-game";
      sample::WriteSampleGame(path);
      return path.string();
    }();
    return folder;
  }
  static std::vector<std::string> Arguments(std::vector<std::string> more) {
    // Game() runs while the arguments are put together, so the sample files exist before the
    // engine is constructed.
    more.insert(more.end(), {"-nostartcheck", "-pk2dir", Game()});
    return more;
  }
  // Must stay declared before App: members are initialised in this order, and Boot needs a
  // finished engine.
  engine::Engine Engine;
  app::TornvaleApp& App = app::TornvaleApp::Boot(Engine);
};

// The flight while the land comes: 99 % of the frames within 16.7 ms. It begins anew once the
// driver has compiled its shaders, and goes on without the driver.
void Fly(benchmark::State& state, double seconds, bool loaded) {
  BehindTheLogin client;
  // At least 200 frames with the real driver, and more for as long as the scene is building.
  for (int i = 0; i < 200 || client.Scene()->IsBuilding(); ++i) client.Frame();
  const engine::GlFunctions driver = engine::gl;
  engine::gl = engine::EmptyGlFunctions();
  std::vector<double> frames;
  // The frames without a scene go into the same list, so they count in the percentiles though they
  // lie outside the timed loop.
  if (!loaded) {
    client.App.Features.Get<login::LoginBackdrop>().DestroyLoginScene();
    while (!client.Scene()) frames.push_back(client.Frame());
  }
  for (auto _ : state) {
    // The loop simply lasts the given seconds, so the benchmark's own time tells nothing; the
    // counters are the result.
    const engine::Stopwatch watch;
    while (watch.Seconds() < seconds) frames.push_back(client.Frame());
  }
  // Before client is destroyed at the end of the function, and before the next benchmark keeps its
  // own copy of the table.
  engine::gl = driver;
  std::ranges::sort(frames);
  // Needs sorted, non-empty frames. The index is cut down to a whole number: with 400 frames, 0.99
  // * 399 = 395.01 gives frames[395].
  const auto share = [&](double part) {
    return frames[static_cast<std::size_t>(part * static_cast<double>(frames.size() - 1))];
  };
  state.counters["median ms"] = share(0.5);
  state.counters["99% ms"] = share(0.99);
  state.counters["longest ms"] = frames.back();
}
void LoginFlightWhileLoading(benchmark::State& state) {
  Fly(state, 8, false);
}
void LoginFlightYardstickAllLoaded(benchmark::State& state) {
  Fly(state, 4, true);
}
BENCHMARK(LoginFlightWhileLoading)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(LoginFlightYardstickAllLoaded)->Iterations(1)->Unit(benchmark::kMillisecond);

// Each choice makes the figure anew: below 50 ms, its files included.
void NewPreviewFigure(benchmark::State& state) {
  BehindTheLogin client;
  login::NewCharacter choices{.WeaponIndex = 1};
  std::unique_ptr<world::BodyModel> figure;
  double longest = 0;
  int count = 0;
  for (auto _ : state) {
    choices.FigureIndex = count % login::NewCharacter::Figures;
    // Changes after each full row of figures: the first Figures counts give false, the next
    // Figures give true, and so on.
    choices.Female = count / login::NewCharacter::Figures % 2 == 1;
    choices.ClothIndex = count % login::NewCharacter::Cloths;
    // Runs from 1 to Weapons and never gives 0.
    choices.WeaponIndex = 1 + count % login::NewCharacter::Weapons;
    ++count;
    const double before = ProcessorSeconds();
    // The new figure is made before the old one is destroyed, and both fall into the measured
    // time.
    figure = login::MakeFigure(client.Models(), choices.Look());
    longest = std::max(longest, (ProcessorSeconds() - before) * 1000);
  }
  state.counters["longest ms"] = longest;
}
// The same body without clothes, its model known.
void NewPreviewFigureYardstickBareBody(benchmark::State& state) {
  BehindTheLogin client;
  std::unique_ptr<world::BodyModel> figure;
  for (auto _ : state) figure = login::MakeFigure(client.Models(), {.ModelId = 1907});
}
BENCHMARK(NewPreviewFigure)->Unit(benchmark::kMicrosecond);
BENCHMARK(NewPreviewFigureYardstickBareBody)->Unit(benchmark::kMicrosecond);

struct Held {
  double Objects, Textures, Megabytes;
};
Held WhatIsHeld(BehindTheLogin& client) {
  // Bytes in use on the heap plus those in blocks mapped on their own; large allocations show up
  // only in the second number.
  const auto heap = mallinfo2();
  return {static_cast<double>(client.Engine.Objects().LiveObjects()),
          engine::Counters::Read("textures").value_or(0),
          static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6};
}

// From the flight to the characters and back: nothing may stay behind. Two rounds fill the caches.
void TenLoginsAndLogouts(benchmark::State& state) {
  BehindTheLogin client({"-logintime", "20"});  // the same land each time
  const auto characters = login::StageCharacters("1907:287,80;1921:1069,71;1912:313");
  std::vector<Held> held;
  double longest = 0;
  const auto wait = [&] {
    // One frame is stepped before the first question, so that a change just asked for can begin.
    // The frame after the loop is not counted in longest.
    do longest = std::max(longest, client.Frame());
    while (client.Scene()->IsBuilding());
    client.Frame();
  };
  for (auto _ : state)
    for (int i = 0; i < 12; ++i) {
      client.Scene()->ShowCharacterSelect(characters);
      wait();
      client.Scene()->LeaveCharacterSelect();
      wait();
      held.push_back(WhatIsHeld(client));
    }
  // held[1] was taken after the second round and the last after the twelfth, so ten rounds lie
  // between them.
  const Held &before = held[1], &after = held.back();
  state.counters["objects before"] = before.Objects;
  state.counters["objects after"] = after.Objects;
  state.counters["textures before"] = before.Textures;
  state.counters["textures after"] = after.Textures;
  state.counters["MB before"] = before.Megabytes;
  state.counters["MB after"] = after.Megabytes;
  state.counters["longest frame ms"] = longest;
}
// One iteration only: a second would add twelve more rounds between the two compared states.
BENCHMARK(TenLoginsAndLogouts)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
