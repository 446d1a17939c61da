/*
 * Sends each packet of a client to the handler that On registered for its kind, and holds what the
 * features share for finding players and letting them leave.
 */
#include "sample/server/realm.h"

#include <cstdio>
#include <fmt/format.h>

#include "net/records/entities.h"
#include "net/records/login.h"
#include "net/records/world.h"

namespace sample {
namespace {

constexpr std::uint16_t KeepAliveOpcode = 0x2002;

}  // namespace

void Realm::TellHealth(const net::OwnCharacterState& own) {
  net::EntityStatus status;
  status.UniqueId = own.UniqueId;
  status.Flags = 1 | 2;
  status.Hp = own.Hp;
  status.Mp = own.Mp;
  Announce(status);
}

// Compares the exact name and skips clients without a body. The pointer stays good until that
// client is erased, because Clients is a std::list.
Client* Realm::FindPlayer(std::string_view name) {
  for (auto& client : Clients)
    if (client.Body && client.Character->State.Name == name) return &client;
  return nullptr;
}

Client* Realm::FindPlayer(std::uint32_t id) {
  for (auto& client : Clients)
    if (client.Body && client.UniqueId() == id) return &client;
  return nullptr;
}

// Listeners still need the body, so it goes last. A second call does nothing, and Left is raised
// once per body.
void Realm::Leave(Client& client) {
  if (!client.Body) return;
  Left.Raise(client);
  client.Body.reset();
}

void Realm::Answer(Client& client, const net::Packet& packet) {
  if (packet.Opcode() == KeepAliveOpcode) return;
  if (packet.Opcode() == net::Identity::Opcode) {
    if (client.Server == net::ServerKind::Agent) {
      client.Send(net::AgentIdentity{{"AgentServer"}});
    } else {
      client.Send(net::GatewayIdentity{{"GatewayServer"}});
    }
    return;
  }
  const auto* row = net::OpcodeTable::Game().FindRequest(client.Server, packet);
  // On stores only addresses of real rows, so a null row finds no handler, and row can be used
  // below.
  auto answer = answers_.find(row);
  if (answer == answers_.end()) {
    // The agent refuses what nobody answers, except the guard's opcode; the gateway stays silent.
    if (client.Server == net::ServerKind::Agent && packet.Opcode() != net::GuardOpcode)
      client.Send(net::RequestRefused{packet.Opcode(), 1, 1});
    return;
  }
  try {
    // The catch covers both reading the body and the handler itself; either way the client is cut
    // off and the server goes on.
    answer->second(client, row->BodyOf(packet));
  } catch (const std::exception& error) {
    fmt::print(stderr, "0x{:04X} not understood: {}\n", packet.Opcode(), error.what());
    client.Cut();
  }
}

}  // namespace sample
