#include <benchmark/benchmark.h>
#include <map>

#include "net/connection/line.h"
#include "realm/features.h"
#include "realm/realm.h"
#include "sample/server/entry/accounts.h"
#include "sample/server/game_tables.h"
#include "sample/server/land_files.h"
#include "sample/server/scenario.h"
#include "world/vale_files.h"

// A quarter of a second on the practice server, in which it looks once who sees whom: more than any
// of its ticks has to do. A thousand creatures walk about on the real ground, half of them before
// the eyes of a player.
namespace {

using namespace std::chrono_literals;

constexpr int Creatures = 1'000, Fields = 5;
constexpr auto Step = 250ms;

class Vale {
 public:
  Vale() : realm_(scenario_, sample::GameTables::Get(), sample::SampleAccounts()) {
    realm::AddFeatures(realm_);
    Enter();
    Pass();
  }

  void Pass() {
    now_ += Step;
    realm_.Clock.Run();
    realm_.Clients.front().LetGo();
  }
  void Read() {
    while (visitor_->TryTakeReceived()) {
    }
  }
  std::size_t Count() const { return realm_.Entities.Count(); }

 private:
  sample::Scenario Crowded() {
    sample::Scenario scenario;
    scenario.Files = [game = folder_.Path] { return sample::OpenLand(game); };
    scenario.Crowd = Creatures / 2;
    scenario.Monsters = Creatures / 2 / Fields;
    scenario.Clock = [this] { return now_; };
    return scenario;
  }
  void Enter() {
    auto [inside, outside] = net::JoinedLines();
    visitor_ = std::move(outside);
    realm::Client& client =
        realm_.Clients.emplace_back(1, net::ServerKind::Agent, std::move(inside), scenario_);
    client.Play(&realm_.Accounts.front().Characters.front());
    net::OwnCharacterState& own = client.Character->State;
    own.UniqueId = realm_.Entities.NewId();
    client.Shown = {.UniqueId = own.UniqueId, .Position = own.Position};
    client.Body = &realm_.Entities.Add(client.Shown, client.Character);
  }

  const ValeFolder folder_;
  realm::Time now_ = std::chrono::steady_clock::now();
  const sample::Scenario scenario_ = Crowded();
  realm::Realm realm_;
  std::shared_ptr<net::Line> visitor_;
};

void ServerTick(benchmark::State& state) {
  static Vale vale;
  for (auto _ : state) {
    vale.Pass();
    state.PauseTiming();
    vale.Read();
    state.ResumeTiming();
  }
  state.counters["entities"] = static_cast<double>(vale.Count());
}
BENCHMARK(ServerTick)->Unit(benchmark::kMicrosecond);

// How far each of as many is from one of them.
void ServerTickYardstick(benchmark::State& state) {
  std::map<int, realm::WorldPoint> all;
  for (int i = 0; i < Creatures; ++i)
    all[i] = {static_cast<float>(i * 7'919 % 3'000), 0, static_cast<float>(i)};
  for (auto _ : state) {
    int near = 0;
    for (const auto& [id, point] : all) near += realm::Distance(all[0], point) < 1'500;
    benchmark::DoNotOptimize(near);
  }
}
BENCHMARK(ServerTickYardstick)->Unit(benchmark::kMicrosecond);

}  // namespace
