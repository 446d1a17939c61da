#include "sample/server/practice_server.h"

#include "gamedata/format_keys.h"
#include "gamedata/version_file.h"
#include "net/connection/game_connection.h"
#include "realm/features.h"
#include "sample/server/doors.h"
#include "sample/server/entry/accounts.h"
#include "sample/server/game_tables.h"
#include "sample/server/land_files.h"

namespace sample {
namespace {

// How long a message may wait at most before the server looks.
constexpr std::chrono::milliseconds Rest{2};

// What an older client has to fetch: always the file that names the new version, too.
gamefiles::LocalPatch UpdateOf(const Scenario& scenario) {
  gamefiles::LocalPatch update(scenario.Update, scenario.Version);
  update.Add("Media", "SV.T", gamedata::EncodeVersionFile(scenario.Version, {}));
  return update;
}

Scenario WithLand(Scenario scenario) {
  if (!scenario.Land.empty()) scenario.Files = [game = scenario.Land] { return OpenLand(game); };
  return scenario;
}

}  // namespace

PracticeServer::PracticeServer(Scenario scenario)
    : scenario_(WithLand(std::move(scenario))),
      entrance_{scenario_, {}},
      downloads_(UpdateOf(scenario_), {.Offers = net::SecurityFlags::FromByte(scenario_.Security),
                                       .Delay = scenario_.Delay,
                                       .Drop = scenario_.Drop,
                                       .Cut = scenario_.Cut}),
      realm_(scenario_, GameTables::Get(), SampleAccounts()),
      gateway_(scenario_.Line.Any() ? std::uint16_t{0} : scenario_.Port) {
  if (scenario_.Line.Any()) {
    gatewayLine_.emplace(scenario_.Port, gateway_.Port(), scenario_.Line);
    agentLine_.emplace(std::uint16_t{0}, agent_.Port(), scenario_.Line);
  }
  entrance_.AgentPort = agentLine_ ? agentLine_->Port() : agent_.Port();
  entrance_.Update = downloads_.Demand();
  for (auto add : realm::Features) add(realm_);
  for (auto add : Doors) add(realm_, entrance_);
  gatewayDoor_ = engine::Worker("Gateway door", [this](const std::stop_token&) {
    Welcome(net::ServerKind::Gateway, gateway_);
  });
  agentDoor_ = engine::Worker(
      "Agent door", [this](const std::stop_token&) { Welcome(net::ServerKind::Agent, agent_); });
  desk_ = engine::Worker("Practice", [this](const std::stop_token& stop) { Run(stop); });
}

PracticeServer::~PracticeServer() {
  gateway_.End();
  agent_.End();
}

void PracticeServer::Welcome(net::ServerKind server, engine::TcpListener& listener) {
  while (auto socket = listener.Accept()) newcomers_.Push({server, std::move(*socket)});
}

void PracticeServer::Run(const std::stop_token& stop) {
  while (!stop.stop_requested()) {
    for (auto& newcomer : newcomers_.WaitForAll(Rest)) {
      auto line = std::make_shared<net::GameConnection>("Client", net::ConnectionRules{});
      line->Serve(std::move(newcomer.Socket), net::SecurityFlags::FromByte(scenario_.Security));
      realm_.Clients.emplace_back(++clients_, newcomer.Server, std::move(line), scenario_);
    }
    realm_.Step();
  }
  realm_.Clients.clear();
}

}  // namespace sample
