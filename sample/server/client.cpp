/*
 * Carries packets between the practice server and one client, with the scenario's troubles on the
 * way out. SendPacket drops a packet, cuts the connection or queues the packet with a due time;
 * LetGo sends what is due and has to be called again later for the rest. TryTake notes when the
 * client was last heard, from which Gone judges its silence.
 */
#include "sample/server/client.h"

namespace sample {
namespace {

// Long enough for a client whose frames take seconds, as in a debugger or on a crowded machine.
constexpr std::chrono::seconds LongestSilence{120};

}  // namespace

Client::Client(net::ServerKind server, engine::TcpConnection socket, const Scenario& scenario)
    : Server(server),
      scenario_(scenario),
      connection_("Client", {}),
      jitter_(scenario.Seed),
      lastHeard_(std::chrono::steady_clock::now()) {
  connection_.Serve(std::move(socket), net::SecurityFlags::FromByte(scenario.Security));
}

void Client::SendPacket(net::Packet packet) {
  if (gone_ || scenario_.Drop.contains(packet.Opcode())) return;
  if (scenario_.Cut.contains(packet.Opcode())) return Cut();
  auto due = std::chrono::steady_clock::now() + scenario_.Delay;
  if (scenario_.Jitter.count() > 0)
    due += std::chrono::milliseconds(jitter_() % (scenario_.Jitter.count() + 1));
  // LetGo looks only at the front, so due times must not fall. If one packet is due at 140 ms and
  // the next would be at 110, it waits until 140 too.
  if (!waiting_.empty()) due = std::max(due, waiting_.back().Due);
  waiting_.push_back({due, std::move(packet)});
  LetGo(std::chrono::steady_clock::now());
}

void Client::LetGo(Time now) {
  while (!waiting_.empty() && waiting_.front().Due <= now) {
    connection_.Send(std::move(waiting_.front().Message));
    waiting_.pop_front();
  }
  connection_.TakeSentOpcodes();
}

std::optional<net::Packet> Client::TryTake(Time now) {
  auto packet = connection_.TryTakeReceived();
  if (packet) lastHeard_ = now;
  return packet;
}

bool Client::Gone(Time now) const {
  return gone_ || connection_.CloseReason() || now - lastHeard_ > LongestSilence;
}

// Needs a Body.
net::Place Client::Aside(float east, float north) const {
  const net::Place at = Body->At(std::chrono::steady_clock::now());
  WorldPoint point = ToWorld(at);
  point.X += east;
  point.Z += north;
  return ToPlace(point, at.InDungeon() ? at.Region : std::uint16_t{0});
}

}  // namespace sample
