/*
 * Compares the main thread's time for a frame among a hundred stall keepers with that among a
 * hundred seated people. Market puts made-up players straight into the client's registry, waits
 * for their bodies, times 300 frames and removes the players again. HundredStalls puts the empty
 * driver in place first, then measures both kinds by turns and keeps the lowest mean of each.
 */
#include <benchmark/benchmark.h>

#include "app/in_the_world.h"
#include "net/records/own_character.h"
#include "realm/world/movement.h"
#include "realm/world/outfits.h"
#include "world/entities/entity_manager.h"

namespace {

// The main thread's work in a frame with a hundred people around, without that of the driver.
class Market {
 public:
  explicit Market(InTheWorld& client)
      : client_(client), registry_(*client.App.Features.Get<app::SessionOwner>().Registry()) {}

  double Seconds(bool withStalls) {
    constexpr int People = 100, Row = 10, Frames = 300;
    constexpr float Apart = 30;
    constexpr std::uint32_t FirstId = 900'000;
    const net::Place middle = client_.Session().OwnCharacter().Position;
    for (int i = 0; i < People; ++i) {
      net::SpawnRecord one = realm::MadeUpPlayer(fmt::format("Keeper {}", i));
      // The ids run from 900000 to 900099, so that the loop at the end can remove just these
      // people and the next call can use the ids again.
      one.UniqueId = FirstId + static_cast<std::uint32_t>(i);
      // Ten to a row: number 37 stands in column 37 % 10 - 5 = 2 and row 3 + 1 = 4, so 60 to the
      // side and 120 ahead.
      one.Position = realm::Aside(middle, static_cast<float>(i % Row - Row / 2) * Apart,
                                  static_cast<float>(i / Row + 1) * Apart);
      if (withStalls)
        one.StallTitle = "Odds and ends";
      else
        one.MotionState = realm::Movement::Seated;
      registry_.SpawnOrQueue(one);
    }
    const engine::Stopwatch watch;
    client_.Until([&] { return watch.Seconds() > 5; });  // their bodies and stands have come
    Bodies = 0;
    // Counts whoever in the registry has a body, not the keepers alone. Each call starts anew, so
    // the benchmark reports the count of its last, seated round.
    registry_.Entities.Each([&](const world::EntityRecord& one) { Bodies += one.Body != nullptr; });
    const double before = InTheWorld::OwnSeconds();
    for (int i = 0; i < Frames; ++i) client_.Engine.StepFrame();
    const double took = InTheWorld::OwnSeconds() - before;
    for (int i = 0; i < People; ++i)
      registry_.DespawnEntity(FirstId + static_cast<std::uint32_t>(i), false);
    return took / Frames;
  }

  int Bodies = 0;  // that have come

 private:
  InTheWorld& client_;
  world::EntityManager& registry_;
};

// Beside as many people who only sit.
void HundredStalls(benchmark::State& state) {
  InTheWorld client({.Crowd = 0});
  client.Enter("anna", "Aldis");
  engine::gl = engine::EmptyGlFunctions();
  Market market(client);
  double stalls = 1, seated = 1;
  for (auto _ : state) {
    // Other load on the machine only adds time, so the lowest of the three rounds is the nearest
    // to the real cost.
    stalls = std::min(stalls, market.Seconds(true));
    seated = std::min(seated, market.Seconds(false));
  }
  state.counters["bodies"] = market.Bodies;
  state.counters["ms"] = stalls * 1000;
  state.counters["of seated people"] = stalls / seated;
}
BENCHMARK(HundredStalls)->Unit(benchmark::kMillisecond)->Iterations(3);

}  // namespace
