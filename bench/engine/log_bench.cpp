#include <benchmark/benchmark.h>
#include <cstdio>
#include <string>

#include "engine/core/clock.h"
#include "engine/log/log.h"

namespace {

constexpr const char* Text = "[Tornvale] walk to region 25000 at 960, 1210 refused: no path";

// The column of times divides by the threads; what one of them waits for its line stands here.
void Tell(benchmark::State& state, const engine::Stopwatch& watch) {
  state.counters["wait"] = {watch.Seconds() / static_cast<double>(state.iterations()),
                            benchmark::Counter::kAvgThreads};
}

// What a line costs the thread that logs it, with others doing the same.
void LogLineOnTheCallingThread(benchmark::State& state) {
  if (state.thread_index() == 0) {
    engine::SetLogEcho(false);
    engine::WriteLogTo("/dev/null");
  }
  const engine::Stopwatch watch;
  for (auto _ : state) engine::Log(Text);
  Tell(state, watch);
  if (state.thread_index() == 0) engine::FlushLog();
}
BENCHMARK(LogLineOnTheCallingThread)->Threads(1)->Threads(8)->UseRealTime();

void LogYardstickStandardIo(benchmark::State& state) {
  static std::FILE* const file = std::fopen("/dev/null", "w");
  const engine::Stopwatch watch;
  for (auto _ : state) {
    std::fputs(Text, file);
    std::fputc('\n', file);
    std::fflush(file);
  }
  Tell(state, watch);
}
BENCHMARK(LogYardstickStandardIo)->Threads(1)->Threads(8)->UseRealTime();

}  // namespace
