#include <algorithm>
#include <fmt/format.h>

#include "engine/log/log.h"
#include "net/connection/line.h"
#include "net/guard/guard_messages.h"
#include "net/records/field_reader.h"
#include "net/records/world.h"
#include "net/session/agent_steps.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "net/session/packet_taken.h"

// The session's per-frame step: what has come is handled here, in order.
namespace net {
namespace {

constexpr std::size_t MostHeld = 20'000;
constexpr std::chrono::seconds LongestHold{30};
constexpr std::size_t LoggedBytes = 256;

}  // namespace

void GameSession::Pump() {
  auto deadline =
      PacketBudgetMs > 0 ? clock_() + std::chrono::milliseconds(PacketBudgetMs) : Time::max();
  TakeNotes(ServerKind::Gateway);
  TakeNotes(ServerKind::Agent);
  CheckAgentHold();
  PumpConnection(ServerKind::Agent, deadline);
  PumpConnection(ServerKind::Gateway, deadline);
  CheckAnswer();
  TellOwnChanged();
}

void GameSession::TellOwnChanged() {
  const OwnChanged changed = std::exchange(*ownChanged_, OwnChanged{});
  if (changed.Any()) Raise(changed);
}

void GameSession::TakeNotes(ServerKind server) {
  auto connection = Of(server);
  if (!connection) return;
  for (auto& line : connection->TakeLogLines()) Log(std::move(line));
  for (auto opcode : connection->TakeSentOpcodes())
    if (server == ServerKind::Agent) Raise(RequestSent{opcode});
}

void GameSession::PumpConnection(ServerKind server, Time deadline) {
  // A listener may close the session or start another login, so the connection is looked up anew.
  auto connection = Of(server);
  if (!connection) return;
  auto current = [&] { return Of(server) == connection; };
  while (current() && !(server == ServerKind::Agent && HoldsAgent()) && clock_() < deadline) {
    auto packet = connection->TryTakeReceived();
    if (!packet) break;
    agentSteps_->HearAnything();
    Raise(PacketTaken{connection->Waited()});
    Handle(server, *packet, true);
  }
  if (!current()) return;
  // The reason is set behind the last packet: that one, often, says why.
  auto reason = connection->CloseReason();
  if (!reason) return;
  if (connection->PendingCount() > 0 && !HoldsAgent()) return;
  TakeNotes(server);
  if (current()) Lose(server, *reason);
}

void GameSession::Lose(ServerKind server, const std::string& reason) {
  bool isAgent = server == ServerKind::Agent;
  Log(fmt::format("{} connection closed: {}", isAgent ? "Agent" : "Gateway", reason));
  auto state = state_;
  if (!isAgent && state >= SessionState::ConnectingAgent) {
    gateway_.reset();
    return;
  }
  DropConnections();
  if (state == SessionState::Closed) return;
  // What the gateway's failed connection means is told by its reason.
  const bool plain = state != SessionState::ConnectingGateway && !reason.starts_with('@');
  ShowError({plain ? "@TVM_NET_LOST|" + reason : reason, {}});
  SetState(SessionState::Closed);
  Raise(SessionLost{state, reason});
}

void GameSession::CheckAnswer() {
  const bool owes = state_ != SessionState::InGame || agentSteps_->OwesAnAnswer();
  silence_.Look(state_, PlayerAsked || !owes || (!gateway_ && !agent_) || PendingPackets() > 0,
                clock_());
  if (silence_.Waited() < AnswerWatch::Longest) return;
  Log(fmt::format("No answer in {} for {} s", net::NameOf(state_), AnswerWatch::Longest.count()));
  Lose(state_ >= SessionState::ConnectingAgent ? ServerKind::Agent : ServerKind::Gateway,
       "@TVM_NET_NOT_ANSWERING|The server is not answering right now. Please try again in a few "
       "minutes.");
}

void GameSession::BeginAgentHold() {
  if (!HoldAgentUntilWorld || HoldsAgent()) return;
  holdSince_ = clock_();
  Log(fmt::format("Agent hold: packets wait for the world (0x3020, uid {})", own_->UniqueId));
}

void GameSession::CheckAgentHold() {
  if (!HoldsAgent() || !agent_) return;
  std::string reason;
  if (agent_->PendingCount() >= MostHeld) {
    reason = fmt::format("over {} packets held", MostHeld);
  } else if (clock_() - *holdSince_ > LongestHold) {
    reason = fmt::format("held over {} s", LongestHold.count());
  } else {
    return;
  }
  Log("Agent hold given up: " + reason);
  ReleaseAgentHold();
}

void GameSession::InjectIncomingPacket(Packet packet) {
  packet.Lock();
  Handle(ServerKind::Agent, packet, false);
}

// Reports of what fails meanwhile name this packet. Others may be injected while it is handled.
template <class Act>
void GameSession::WhileHandled(const Packet& packet, const OpcodeRow* row, const Act& act) {
  auto before = std::pair(std::exchange(handled_, &packet), std::exchange(handledRow_, row));
  try {
    act();
  } catch (const std::exception& error) {
    ReportFailure(error);
  }
  std::tie(handled_, handledRow_) = before;
}

void GameSession::Handle(ServerKind server, const Packet& packet, bool checkState) {
  const auto* row = table_.FindEvent(server, packet);
  if (PacketLogHook) PacketLogHook(packet, false);
  WhileHandled(packet, row, [&] {
    if (LogsPackets)
      Log(fmt::format("<- {:04X} ({} bytes){}", packet.Opcode(), packet.GetBytes().size(),
                      !row             ? ""
                      : row->Private() ? " " + std::string(row->Name)
                                       : fmt::format(" {} {}", row->Name,
                                                     row->Describe(row->BodyOf(packet), Tables))));
    if (!row) {
      HandleUnlisted(packet);
    } else if (checkState && !row->States.Has(state_)) {
      Log(fmt::format("!! {}: not expected in state {}", row->Name, net::NameOf(state_)));
    } else {
      row->Deliver(row->BodyOf(packet), Tables, events_);
    }
  });
}

void GameSession::HandleUnlisted(const Packet& packet) {
  if (packet.Opcode() == GuardOpcode) {
    if (!packet.GetBytes().empty())
      Raise(GuardMessageUnknown{std::to_integer<std::uint8_t>(packet.GetBytes()[0])});
    return;
  }
  // An answer that nobody reads can still be a refusal, which the player should see. These begin
  // with something else, and some of them tell about others.
  constexpr std::uint16_t BodiesOfTheirOwn[] = {0xB05A, 0xB06D, 0xB0BC, 0xB160};
  if ((packet.Opcode() & 0xF000) != 0xB000 ||
      std::ranges::find(BodiesOfTheirOwn, packet.Opcode()) != std::end(BodiesOfTheirOwn))
    return;
  auto result = ReadRecord<Result>(packet.GetBytes());
  if (result.Done()) return;
  auto request = static_cast<std::uint16_t>(0x7000 | (packet.Opcode() & 0x0FFF));
  const auto* row = table_.FindRequest(ServerKind::Agent, request);
  Raise(RequestRefused{request, row ? row->Category : std::uint8_t{1}, result.Code});
}

void GameSession::ReportFailure(const std::exception& error) {
  const bool misread = dynamic_cast<const FieldError*>(&error) != nullptr;
  if (handledRow_ && misread) return Log(fmt::format("!! {}: {}", handledRow_->Name, error.what()));
  // A fault of the client's own: checks and error reports hear of it, with the place.
  if (!misread) engine::LogException();
  if (!handled_) return Log(fmt::format("!! {}", error.what()));
  auto line = fmt::format("!! Failed to handle {:04X}: {}", handled_->Opcode(), error.what());
  if (handledRow_ && !handledRow_->Private()) {
    engine::ByteView body = handled_->GetBytes();
    line += "\n" + engine::ToHex(body.first(std::min(body.size(), LoggedBytes)));
  }
  Log(line);
}

}  // namespace net
