/*
 * Puts sockets and threads around a PracticeWorld. Two door threads accept connections, one for
 * the gateway and one for the agent, and push them into a queue. The desk thread takes them out,
 * makes each a served line, and steps the realm. The world therefore needs no lock: once the
 * threads run, only the desk touches it.
 */
#include "sample/server/practice_server.h"

#include "gamedata/format_keys.h"
#include "gamedata/version_file.h"
#include "net/connection/game_connection.h"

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

}  // namespace

// Reads scenario_ throughout, as the parameter has been moved from. If the line is to be spoilt,
// the gateway takes a free port and the spoilt line gets the requested one in front of it.
PracticeServer::PracticeServer(Scenario scenario)
    : scenario_(std::move(scenario)),
      downloads_(UpdateOf(scenario_), {.Offers = net::SecurityFlags::FromByte(scenario_.Security),
                                       .Delay = scenario_.Delay,
                                       .Drop = scenario_.Drop,
                                       .Cut = scenario_.Cut}),
      world_(scenario_),
      gateway_(scenario_.Line.Any() ? std::uint16_t{0} : scenario_.Port) {
  if (scenario_.Line.Any()) {
    gatewayLine_.emplace(scenario_.Port, gateway_.Port(), scenario_.Line);
    agentLine_.emplace(std::uint16_t{0}, agent_.Port(), scenario_.Line);
  }
  // Clients must be sent to the spoilt line if there is one. Entrance has to be complete before
  // the workers start, since the desk reads the world without a lock.
  world_.Entrance.AgentPort = agentLine_ ? agentLine_->Port() : agent_.Port();
  world_.Entrance.Update = downloads_.Demand();
  gatewayDoor_ = engine::Worker("Gateway door", [this](const std::stop_token&) {
    Welcome(net::ServerKind::Gateway, gateway_);
  });
  agentDoor_ = engine::Worker(
      "Agent door", [this](const std::stop_token&) { Welcome(net::ServerKind::Agent, agent_); });
  desk_ = engine::Worker("Practice", [this](const std::stop_token& stop) { Run(stop); });
}

// The doors ignore their stop token and run until Accept gives nothing, so the listeners are ended
// here, before the members are destroyed.
PracticeServer::~PracticeServer() {
  gateway_.End();
  agent_.End();
}

void PracticeServer::Welcome(net::ServerKind server, engine::TcpListener& listener) {
  while (auto socket = listener.Accept()) newcomers_.Push({server, std::move(*socket)});
}

void PracticeServer::Run(const std::stop_token& stop) {
  while (!stop.stop_requested()) {
    // Waits at most 2 ms for newcomers, so the realm is stepped even when nobody comes.
    for (auto& newcomer : newcomers_.WaitForAll(Rest)) {
      auto line = std::make_shared<net::GameConnection>("Client", net::ConnectionRules{});
      line->Serve(std::move(newcomer.Socket), net::SecurityFlags::FromByte(scenario_.Security));
      world_.Welcome(newcomer.Server, std::move(line));
    }
    world_.Realm.Step();
  }
  // Done here so that the clients end on the thread that served them.
  world_.Realm.Clients.clear();
}

}  // namespace sample
