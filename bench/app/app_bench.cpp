/*
 * Measures three costs of the app outside a game world: a tick of its idle features, the way from
 * start to first frame, and a log line with a listener attached. The first two set up their own
 * engine with the shared settings and folder; the third needs none, only the log and one report
 * store that its threads share. Setup stays out of the timed loop, except in the start benchmark,
 * where setup is what is measured.
 */
#include <benchmark/benchmark.h>
#include <filesystem>

#include "app/tornvale_app.h"
#include "devtools/dev_tools.h"
#include "devtools/diagnostics/error_report_store.h"
#include "engine/core/allocations.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/log/log.h"

namespace {

const std::filesystem::path Folder = std::filesystem::temp_directory_path() / "tornvale-bench";

engine::EngineSettings Settings(engine::ScreenKind screen) {
  engine::SetLogEcho(false);
  return {.Screen = screen, .Folder = Folder};
}

// All features with nothing to do: below 0.1 ms, and nothing from the heap.
void FeatureTicksIdle(benchmark::State& state) {
  engine::Engine engine(Settings(engine::ScreenKind::None));
  app::TornvaleApp& app = app::TornvaleApp::Boot(engine, devtools::JoinDevTools);
  // A hundred frames first, so that what the features allocate while starting falls before the
  // count is taken.
  for (int i = 0; i < 100; ++i) engine.StepFrame();
  const auto before = engine::Allocations::SoFar().Count;
  for (auto _ : state) app.Features.Tick(engine.Time().RealTime());
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(engine::Allocations::SoFar().Count - before),
                         benchmark::Counter::kAvgIterations);
}
BENCHMARK(FeatureTicksIdle)->Unit(benchmark::kMicrosecond);

// From nothing to the first picture, without the game's files: below 0.3 s.
void StartToFirstFrame(benchmark::State& state) {
  // Engine and app are made and destroyed within each iteration, so their teardown is timed too.
  for (auto _ : state) {
    engine::Engine engine(Settings(engine::ScreenKind::Window));
    app::TornvaleApp::AddLoadHooks(engine, devtools::JoinDevTools);
    engine.StepFrame();
  }
}
BENCHMARK(StartToFirstFrame)->Unit(benchmark::kMillisecond)->Iterations(5);

// What a line costs its thread with the error reports listening: below 5 microseconds.
void LogLineWithReports(benchmark::State& state) {
  // Static, because with eight threads this function runs eight times at once and all must share
  // one store. Thread 0 alone subscribes; no thread enters the timed loop until all have reached
  // it.
  static engine::Subscription hears;
  static devtools::ErrorReportStore store(Folder);
  if (state.thread_index() == 0) {
    engine::SetLogEcho(false);
    hears = engine::ReceiveLog(engine::LogThread::Logging,
                               [](const engine::LogLine& line) { store.AddRecentLine(line.Text); });
  }
  for (auto _ : state) engine::Log("[Tornvale] walk to region 25000 at 960, 1210 refused: no path");
  if (state.thread_index() == 0) {
    hears.End();
    engine::FlushLog();
  }
}
BENCHMARK(LogLineWithReports)->Threads(1)->Threads(8)->UseRealTime();

}  // namespace
