#include <benchmark/benchmark.h>
#include <fmt/format.h>
#include <malloc.h>

#include "app/in_the_world.h"

namespace {

// What the heap has handed out.
double UsedMegabytes() {
  const auto heap = mallinfo2();
  return static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6;
}

// In, to another place, and out again, by turns with two characters: memory
// stays level.
void EnterAndLeaveTheWorld(benchmark::State& state) {
  InTheWorld client;
  double afterTwelve = 0;
  int round = 0;
  for (auto _ : state) {
    if (round % 2 == 0)
      client.Enter("anna", "Aldis");
    else
      client.Enter("cleo", "Tamsin");
    const engine::Vec2 there(6300 + 10 * round, 960);
    client.Say(fmt::format("/go {} {}", there.x, there.y));
    client.Until([&] { return glm::distance(client.Place(), there) < 1; }, "the new place");
    client.Session().Close();
    client.Until([&] { return !client.Entry().Player(); });
    if (++round == 12) afterTwelve = UsedMegabytes();
  }
  state.counters["MB after 12"] = afterTwelve;
  state.counters["MB at the end"] = UsedMegabytes();
}
BENCHMARK(EnterAndLeaveTheWorld)->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace
