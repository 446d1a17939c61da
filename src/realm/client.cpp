/*
 * Carries packets between the realm and one line, with the delays, losses and cuts that the
 * scenario asks for. SendPacket queues, and LetGo passes on what is due, so it has to be called
 * again later for delayed packets. Delays follow the scenario's clock, while silence is measured
 * in real time from the last packet that TryTake got.
 */
#include "realm/client.h"

namespace realm {
namespace {

// Whether somebody is still there, only the real time tells: sockets know nothing of what players
// let pass. What is slow on purpose goes by the realm's clock.
Client::RealTime Now() {
  return std::chrono::steady_clock::now();
}

}  // namespace

Client::Client(int number, net::ServerKind server, std::shared_ptr<net::Line> line,
               const Scenario& scenario)
    : Number(number),
      Server(server),
      scenario_(scenario),
      line_(std::move(line)),
      jitter_(scenario.Seed),
      lastHeard_(Now()) {}

void Client::Play(PracticeCharacter* character) {
  // Both sides point at each other, so the former character is released before the new one is
  // bound.
  if (Character) Character->Player = nullptr;
  Character = character;
  if (Character) Character->Player = this;
}

void Client::SendPacket(net::Packet packet) {
  if (gone_ || scenario_.Drop.contains(packet.Opcode())) return;
  if (scenario_.Cut.contains(packet.Opcode())) return Cut();
  auto due = scenario_.Clock() + scenario_.Delay;
  // The added share is 0 up to and including Jitter: a Delay of 100 ms and a Jitter of 50 give 100
  // to 150.
  if (scenario_.Jitter.count() > 0)
    due += std::chrono::milliseconds(jitter_() % (scenario_.Jitter.count() + 1));
  // Keeps the order: a packet due at 110 behind one due at 140 waits until 140 too.
  if (!waiting_.empty()) due = std::max(due, waiting_.back().Due);
  waiting_.push_back({due, std::move(packet)});
  LetGo();
}

void Client::LetGo() {
  const RealTime now = scenario_.Clock();
  while (!waiting_.empty() && waiting_.front().Due <= now) {
    line_->Send(std::move(waiting_.front().Message));
    waiting_.pop_front();
  }
  line_->TakeSentOpcodes();
}

std::optional<net::Packet> Client::TryTake() {
  auto packet = line_->TryTakeReceived();
  if (packet) lastHeard_ = Now();
  return packet;
}

// A Patience of 0 turns the timeout off.
bool Client::Gone() const {
  const auto patience = scenario_.Patience;
  return gone_ || line_->CloseReason() || (patience.count() > 0 && Now() - lastHeard_ > patience);
}

}  // namespace realm
