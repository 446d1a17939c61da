#include <benchmark/benchmark.h>
#include <cstdio>
#include <string>

#include "engine/log/log.h"

namespace {

constexpr const char* Text = "[Tornvale] walk to region 25000 at 960, 1210 refused: no path";

// What a line costs the thread that logs it, with others doing the same.
void LogLineOnTheCallingThread(benchmark::State& state) {
  if (state.thread_index() == 0) {
    engine::SetLogEcho(false);
    engine::WriteLogTo("/dev/null");
  }
  for (auto _ : state) engine::Log(Text);
  if (state.thread_index() == 0) engine::FlushLog();
}
BENCHMARK(LogLineOnTheCallingThread)->Threads(1)->Threads(8)->UseRealTime();

void LogYardstickStandardIo(benchmark::State& state) {
  static std::FILE* const file = std::fopen("/dev/null", "w");
  for (auto _ : state) {
    std::fputs(Text, file);
    std::fputc('\n', file);
    std::fflush(file);
  }
}
BENCHMARK(LogYardstickStandardIo)->Threads(1)->Threads(8)->UseRealTime();

}  // namespace
