/*
 * Times the step from loaded game data to a finished start check, with local servers that answer
 * after a delay of 30 ms. Two practice gateways and a host for the operator's lists are started
 * once, and each iteration boots a new client against them. The yardstick has a bare session ask
 * one such gateway until it is ready for a login. Both wait by polling and report the time by
 * hand, so that the preparation before the wait stays out.
 */
#include <benchmark/benchmark.h>
#include <chrono>
#include <fmt/format.h>
#include <thread>

#include "app/tornvale_app.h"
#include "engine/core/engine.h"
#include "engine/log/log.h"
#include "engine/platform/files.h"
#include "full_size_game.h"
#include "gamedata/store/game_data_context.h"
#include "gamefiles/local/local_game_files_server.h"
#include "login/connection/start_check.h"
#include "net/session/game_session.h"
#include "sample/server/practice_server.h"

namespace {

using std::chrono::milliseconds;
using Clock = std::chrono::steady_clock;

// Two gateways and the operator's lists, each an answer of a good network away.
constexpr milliseconds NetworkDelay{30};

// Port 0 lets the system choose a free port, so several gateways can run at once. The port in use
// is asked for later with Port().
sample::Scenario Gateway() {
  sample::Scenario scenario;
  scenario.Port = 0;
  scenario.Crowd = 0;
  scenario.Delay = NetworkDelay;
  return scenario;
}

// Asks first and sleeps afterwards, so a condition that already holds costs no sleep. Otherwise
// the result can be late by about a millisecond. It returns only when the condition holds.
double SecondsUntil(const std::function<bool()>& come) {
  const auto began = Clock::now();
  while (!come()) std::this_thread::sleep_for(milliseconds(1));
  return std::chrono::duration<double>(Clock::now() - began).count();
}

// From the game data to the form with its servers, regions measured and versions checked on the
// way: below one second.
void LoginFormAfterGameData(benchmark::State& state) {
  engine::SetLogEcho(false);
  const sample::PracticeServer europe(Gateway()), asia(Gateway());
  const auto folder = std::filesystem::temp_directory_path() / "tornvale-bench-connection";
  engine::MakeFolders(folder / "host");
  const auto write = [&](const char* name, const std::string& text) {
    engine::WriteFile(folder / "host" / name, engine::AsBytes(text));
  };
  write("app.json", R"({"minBuild":1})");
  // Doubled braces are literal ones for fmt, and the two single pairs take the ports that the
  // gateways were given.
  write("regions.json",
        fmt::format(R"({{"regions":[{{"name":"Europe","host":"127.0.0.1","port":{}}},)"
                    R"({{"name":"Asia","host":"127.0.0.1","port":{}}}]}})",
                    europe.Port(), asia.Port()));
  const gamefiles::LocalGameFilesServer host(folder / "host", {.Delay = NetworkDelay});
  for (auto _ : state) {
    // Each iteration begins with an empty client folder, so nothing stored by the one before can
    // shorten the check. The host's folder stays.
    std::filesystem::remove_all(folder / "client");
    engine::Engine engine(
        {.Arguments = {"-pk2dir", FullSizeGame::Folder().string(), "-gamefilesurl", host.Address()},
         .width = 320,  // the wait counts, not the drawing
         .height = 180,
         .Screen = engine::ScreenKind::Offscreen,
         .Folder = folder / "client"});
    const app::TornvaleApp& app = app::TornvaleApp::Boot(engine);
    // Steps one frame before each look at the condition, because the client gets on with its work
    // only while frames run.
    const auto frames = [&](const std::function<bool()>& come) {
      return SecondsUntil([&] {
        engine.StepFrame();
        return come();
      });
    };
    const auto& data = app.Features.Get<gamedata::GameDataContext>();
    // The returned time is dropped on purpose: loading the game data isn't part of the result.
    frames([&] { return data.State() == gamedata::StoreState::Ready; });
    const auto& check = app.Features.Get<login::StartCheck>();
    // The clock starts when the data is ready. What the check has already done during the loading
    // isn't counted.
    state.SetIterationTime(frames([&] { return check.IsDone(); }));
  }
  std::filesystem::remove_all(folder);
}
BENCHMARK(LoginFormAfterGameData)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

// The same gateway asked for its servers and nothing else.
void LoginFormAfterGameDataYardstickBareSession(benchmark::State& state) {
  const sample::PracticeServer server(Gateway());
  for (auto _ : state) {
    net::GameSession session;
    session.ConnectGateway("127.0.0.1", server.Port());
    // Pump() takes the place of the frames here: it runs before each look at the state.
    state.SetIterationTime(SecondsUntil([&] {
      session.Pump();
      return session.State() == net::SessionState::ReadyToLogin;
    }));
  }
}
BENCHMARK(LoginFormAfterGameDataYardstickBareSession)
    ->UseManualTime()
    ->Iterations(5)
    ->Unit(benchmark::kMillisecond);

}  // namespace
