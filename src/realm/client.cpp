#include "realm/client.h"

namespace realm {
namespace {

// Long enough for a client whose frames take seconds, as in a debugger or on a crowded machine.
constexpr std::chrono::seconds LongestSilence{120};

// Sockets know nothing of the time that players let pass.
Client::RealTime Now() {
  return std::chrono::steady_clock::now();
}

}  // namespace

Client::Client(int number, net::ServerKind server, engine::TcpConnection socket,
               const Scenario& scenario)
    : Number(number),
      Server(server),
      scenario_(scenario),
      connection_("Client", {}),
      jitter_(scenario.Seed),
      lastHeard_(Now()) {
  connection_.Serve(std::move(socket), net::SecurityFlags::FromByte(scenario.Security));
}

void Client::SendPacket(net::Packet packet) {
  if (gone_ || scenario_.Drop.contains(packet.Opcode())) return;
  if (scenario_.Cut.contains(packet.Opcode())) return Cut();
  if (copies_) copies_->push_back(packet);
  auto due = Now() + scenario_.Delay;
  if (scenario_.Jitter.count() > 0)
    due += std::chrono::milliseconds(jitter_() % (scenario_.Jitter.count() + 1));
  if (!waiting_.empty()) due = std::max(due, waiting_.back().Due);
  waiting_.push_back({due, std::move(packet)});
  LetGo();
}

void Client::LetGo() {
  const RealTime now = Now();
  while (!waiting_.empty() && waiting_.front().Due <= now) {
    connection_.Send(std::move(waiting_.front().Message));
    waiting_.pop_front();
  }
  connection_.TakeSentOpcodes();
}

std::optional<net::Packet> Client::TryTake() {
  auto packet = connection_.TryTakeReceived();
  if (packet) lastHeard_ = Now();
  return packet;
}

std::vector<net::Packet> Client::SentBy(const std::function<void()>& deed) {
  std::vector<net::Packet> sent;
  copies_ = &sent;
  deed();
  copies_ = nullptr;
  return sent;
}

bool Client::Gone() const {
  return gone_ || connection_.CloseReason() || Now() - lastHeard_ > LongestSilence;
}

}  // namespace realm
