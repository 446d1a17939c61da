#include <benchmark/benchmark.h>
#include <fmt/format.h>
#include <random>

#include "hud/windows/stall_network/stall_network_results.h"

// What a tap on a heading costs when a search has found a thousand offers: all are sorted, and the
// first page is there.
namespace {

void SortedOffers(benchmark::State& state) {
  using Results = hud::StallNetworkResults;
  std::minstd_rand random(1);
  Results results;
  for (std::uint64_t serial = 1; serial <= 1'000;) {
    std::vector<hud::ShownOffer> page(Results::PerPage);
    for (hud::ShownOffer& one : page) {
      one.Name = fmt::format("Sword of somebody {}", random() % 500);
      one.Offer.Price = random() % 100'000 + 1;
      one.Offer.Serial = serial++;
    }
    results.Take(67, std::move(page));
  }
  bool descending = false;
  for (auto _ : state) {
    descending = !descending;
    results.Sort(state.range(0) == 0 ? Results::Order::Name : Results::Order::Price, descending);
    for (int row = 0; row < results.CountOn(0); ++row)
      benchmark::DoNotOptimize(results.At(0, row).Offer.Price);
  }
}
BENCHMARK(SortedOffers)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
