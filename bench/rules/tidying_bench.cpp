/*
 * Times the planning of one tidying move in a full bag, either merging stacks or compacting and
 * sorting. The bag is never changed, so each iteration plans the same move.
 */
#include <benchmark/benchmark.h>
#include <random>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_table.h"
#include "rules/things.h"
#include "rules/tidying.h"
#include "sample/server/game_tables.h"

// The next move in a full bag of 255 slots: 0.05 ms at most.
namespace {

std::vector<net::InventoryItem> MixedBag() {
  std::vector<const gamedata::ObjectRow*> rows;
  for (const auto& row : sample::GameTables::Get().Items().All())
    if (row.AsItem()) rows.push_back(&row);
  // The fixed seed gives the same bag in every run, so results can be compared.
  std::minstd_rand dice(7);
  std::vector<net::InventoryItem> things;
  for (int slot = 0; slot < 255; ++slot)
    things.push_back(rules::NewItem(*rows[dice() % rows.size()], static_cast<std::uint8_t>(slot)));
  return things;
}

void NextMove(benchmark::State& state) {
  const auto things = MixedBag();
  const auto& tables = sample::GameTables::Get();
  // Argument 0 plans the stack merge, 1 the sorting.
  for (auto _ : state)
    benchmark::DoNotOptimize(state.range(0) == 0 ? rules::PlanStackMerge(things, 255, tables)
                                                 : rules::PlanCompactAndSort(things, 255, tables));
}
BENCHMARK(NextMove)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
