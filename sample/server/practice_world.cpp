/*
 * Builds a realm from a scenario, adds its features and doors, and lets clients in through any
 * net::Line, be it a socket or one end of a joined pair. Nothing here steps the realm; that is up
 * to the owner.
 */
#include "sample/server/practice_world.h"

#include "net/records/field_writer.h"
#include "net/records/identity.h"
#include "realm/features.h"
#include "sample/server/entry/accounts.h"
#include "sample/server/game_tables.h"
#include "sample/server/land_files.h"

namespace sample {
namespace {

Scenario WithLand(Scenario scenario) {
  // Files that were set already take precedence over the folder. The lambda holds its own copy of
  // the path, as the scenario is moved on.
  if (!scenario.Files && !scenario.Land.empty())
    scenario.Files = [game = scenario.Land] { return OpenLand(game); };
  return scenario;
}

}  // namespace

PracticeWorld::PracticeWorld(Scenario scenario)
    : scenario_(WithLand(std::move(scenario))),
      Entrance{scenario_, {}},
      Realm(scenario_, GameTables::Get(), SampleAccounts()) {
  realm::AddFeatures(Realm);
  for (auto add : Doors) add(Realm, Entrance);
}

void PracticeWorld::Welcome(net::ServerKind server, std::shared_ptr<net::Line> line) {
  Realm.Clients.emplace_back(++clients_, server, std::move(line), scenario_);
}

// Keeps one end as a client of the realm and returns the other, on which the identity has already
// been sent.
std::shared_ptr<net::Line> PracticeWorld::Dial(net::ServerKind server) {
  auto [inside, outside] = net::JoinedLines();
  Welcome(server, std::move(inside));
  // As every connection begins, once it is safe.
  net::Packet identity(net::Identity::Opcode);
  net::FieldWriter writer(identity);
  net::ListFields(net::Identity{}, writer);
  outside->Send(std::move(identity));
  return outside;
}

}  // namespace sample
