#include <benchmark/benchmark.h>

#include "automation/quest/quest_atlas.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "net/records/own_character.h"
#include "rules/quests/quest_goals.h"
#include "sample/server/game_tables.h"

namespace {

// Once for each state of the game's data.
void JoinQuestTables(benchmark::State& state) {
  const gamedata::ReferenceData& data = sample::GameTables::Get().Data();
  for (auto _ : state) benchmark::DoNotOptimize(automation::QuestAtlas(data));
}
BENCHMARK(JoinQuestTables);

// Twice a second, for as long as a quest goes on by itself.
void PlanQuestWalk(benchmark::State& state) {
  constexpr std::uint32_t Finds = 54;
  const sample::GameTables& tables = sample::GameTables::Get();
  const automation::QuestAtlas atlas(tables.Data());
  const net::OwnCharacterState own;
  const net::QuestEntry quest =
      rules::BeginQuest(own, tables, *tables.Data().QuestWalks->Quests().Find(Finds));
  for (auto _ : state) benchmark::DoNotOptimize(atlas.PlanQuestWalk(own, quest, {{6418, 1019}}));
}
BENCHMARK(PlanQuestWalk);

}  // namespace
