#include <benchmark/benchmark.h>
#include <dlfcn.h>

#include "app/in_the_world.h"
#include "engine/graphics/texture.h"
#include "gamedata/store/game_data_context.h"

namespace {

// What the client keeps in memory in the town, at the first entry and at the last of many, with
// nothing of the driver and the server. Who keeps it, tells
//   heaptrack build/bin/bench --benchmark_filter=TownMemory/1
//   heaptrack_print -f FILE -p0 -a0 -T0 -F stacks.txt --flamegraph-cost-type leaked
void TownMemory(benchmark::State& state) {
  for (auto _ : state) {
    InTheWorld client({.Crowd = 300, .Width = 1280, .Height = 720, .Driver = false});
    client.App.Features.Get<gamedata::GameDataContext>().Textures().DecodeAside(true);
    client.Until([&] { return client.Engine.Time().RealTime() > 3; });
    const auto tell = [&](const std::string& when) {
      const double standing = client.Engine.Time().RealTime() + 8;
      client.Until([&] { return client.Engine.Time().RealTime() > standing; });
      state.counters["heap MB" + when] = client.HeapMegabytes();
      state.counters["texture MB" + when] = static_cast<double>(engine::Texture::LiveBytes()) / 1e6;
    };
    client.Enter("anna", "Aldis");
    tell("");
    for (int entry = 1; entry < state.range(0); ++entry) {
      client.Session().Close();
      client.Until([&] { return !client.Entry().Player(); });
      client.Enter("anna", "Aldis");
    }
    if (state.range(0) > 1) tell(" at the end");
    if (void* stop = dlsym(RTLD_DEFAULT, "heaptrack_stop")) reinterpret_cast<void (*)()>(stop)();
  }
}
BENCHMARK(TownMemory)->Arg(1)->Arg(20)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
