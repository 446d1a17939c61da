/*
 * Holds the connections to the gateway and the agent, and carries requests to them. A typed
 * request passes MaySend, which checks the state, and then SendPacket, which hands it to a capture
 * hook or to the server's connection. The gateway and agent steps work on this object: they
 * subscribe to its events and call back into it to send, connect and change the state. A new login
 * first drops what the last one left, then raises SessionRestarted with the next number.
 */
#include "net/session/game_session.h"

#include <fmt/format.h>

#include "engine/log/hidden_texts.h"
#include "net/connection/game_connection.h"
#include "net/records/characters.h"
#include "net/records/world.h"
#include "net/session/agent_steps.h"
#include "net/session/gateway_steps.h"
#include "net/session/own_belongings.h"
#include "net/session/own_changed.h"

namespace net {
namespace {

constexpr std::size_t GatewayPacketsPerSecond = 40, AgentPacketsPerSecond = 90;

const char* NameOf(ServerKind server) {
  return server == ServerKind::Agent ? "Agent" : "Gateway";
}

}  // namespace

// Members are built in the order of the header, not of this list. events_ has to stand before the
// steps there, because GatewaySteps subscribes in its constructor, and its subscriptions then also
// go before events_ does.
GameSession::GameSession(GameSessionSettings settings, Clock clock)
    : Settings(std::move(settings)),
      clock_(std::move(clock)),
      events_([this](const std::exception& error) { ReportFailure(error); }),
      own_(std::make_unique<OwnCharacterState>()),
      ownChanged_(std::make_unique<OwnChanged>(OwnChanged{})),
      gatewaySteps_(std::make_unique<GatewaySteps>(*this)),
      agentSteps_(std::make_unique<AgentSteps>(*this)),
      belongings_(std::make_unique<OwnBelongings>(*this)) {}

// Defined here, where the types behind the unique_ptr members are complete; the header only
// declares them.
GameSession::~GameSession() = default;

void GameSession::ConnectGateway(const std::string& host, std::uint16_t port) {
  DropConnections();
  // Marks all parts as changed, then empties the character through the returned reference.
  ChangeOwn(OwnChanged::All()) = {};
  Raise(SessionRestarted{++logins_});
  Log(fmt::format("Connecting to gateway {}:{}", host, port));
  gatewayHost_ = host;
  Connect(ServerKind::Gateway, host, port);
  SetState(SessionState::ConnectingGateway);
}

void GameSession::EnterAlone(std::shared_ptr<Line> line, const std::string& character) {
  DropConnections();
  *own_ = {};
  Raise(SessionRestarted{++logins_});
  agentSteps_->MeetServer();
  agent_ = std::move(line);
  agent_->GatherFor(gathering_);
  alone_ = true;
  gatewayHost_.clear();
  lastLogin_ = {{}, character, 0};
  SetState(SessionState::JoiningGame);
  // SendPacket goes past the state check that Send makes.
  SendPacket(ServerKind::Agent, table_.Build(net::JoinGame{character}));
}

void GameSession::Login(const std::string& user, const std::string& password,
                        std::uint16_t shardId) {
  // The subscription lives until the next login replaces it or DropConnections ends it.
  hiddenPassword_ = engine::HideText(password);
  lastLogin_ = {user, {}, shardId};
  gatewaySteps_->Login(user, password, shardId);
}

void GameSession::SendImageCode(const std::string& text) {
  gatewaySteps_->SendImageCode(text);
}

void GameSession::JoinGame(const std::string& character) {
  lastLogin_.Character = character;
  agentSteps_->JoinGame(character);
}

void GameSession::Close() {
  DropConnections();
  SetState(SessionState::Closed);
}

void GameSession::SetState(SessionState state) {
  // Setting the same state again raises nothing. Otherwise state_ changes before the event, so a
  // listener that asks State() gets the new one.
  if (state == state_) return;
  state_ = state;
  Log(fmt::format("state {}", net::NameOf(state)));
  Raise(SessionStateChanged{state});
}

OwnCharacterState& GameSession::ChangeOwn(const OwnChanged& parts) {
  // Parts add up over several calls. The caller writes through the reference after they are
  // marked.
  ownChanged_->Add(parts);
  return *own_;
}

void GameSession::ShowError(SessionError error) {
  Log("ERROR: " + error.Text);
  Raise(error);
}

void GameSession::Connect(ServerKind server, const std::string& host, std::uint16_t port) {
  // With Dial set, the connection rules and the time-out below play no part.
  if (Dial) {
    Of(server) = Dial(server, host, port);
    return Of(server)->GatherFor(gathering_);
  }
  auto perSecond = server == ServerKind::Agent ? AgentPacketsPerSecond : GatewayPacketsPerSecond;
  auto connection = std::make_shared<GameConnection>(
      NameOf(server), ConnectionRules{.PacketsPerSecond = perSecond,
                                      .KeepAlive = Settings.KeepAlive,
                                      .Unconfirmed = Settings.Unconfirmed,
                                      .NeedsCipher = !Settings.PlainLogin});
  // GatherFor reaches only the connections that exist when it is called, so a new one is given the
  // current delay here.
  connection->GatherFor(gathering_);
  connection->Connect(host, port, Settings.ConnectTimeOut);
  Of(server) = std::move(connection);
}

void GameSession::GatherFor(std::chrono::milliseconds time) {
  gathering_ = time;
  for (const auto* connection : {&gateway_, &agent_})
    if (*connection) (*connection)->GatherFor(time);
}

std::vector<std::string_view> GameSession::Unheard() const {
  std::vector<std::string_view> names;
  for (const OpcodeRow* row : table_.Events())
    if (!row->Heard(events_)) names.push_back(row->Name);
  return names;
}

std::size_t GameSession::PendingPackets() const {
  std::size_t count = 0;
  for (const auto* connection : {&gateway_, &agent_})
    if (*connection) count += (*connection)->PendingCount();
  return count;
}

void GameSession::DropConnections() {
  // The log line needs both the hold and the agent's connection, so it comes before either is
  // cleared.
  if (HoldsAgent() && agent_)
    Log(fmt::format("Agent hold dropped {} packets: the connection was reset",
                    agent_->PendingCount()));
  ReleaseAgentHold();
  gatewaySteps_->TakeTicket();  // the password stays no longer than its login
  hiddenPassword_.End();
  gateway_.reset();
  agent_.reset();
  alone_ = false;
}

bool GameSession::MaySend(const OpcodeRow& row) {
  if (CaptureRequests || row.States.Has(state_)) return true;
  Log(fmt::format("{} not sent (state {})", row.Name, net::NameOf(state_)));
  return false;
}

bool GameSession::SendPacket(ServerKind server, Packet packet) {
  if (CaptureRequests) {
    packet.Lock();
    CaptureRequests(packet);
    return true;
  }
  // A copy of the shared pointer: the connection outlives this call even if a log listener or the
  // hook drops it from the session.
  auto connection = Of(server);
  if (!connection) return false;
  if (PacketLogHook) PacketLogHook(packet, true);
  if (LogsPackets) {
    const auto* row = table_.FindRequest(server, packet);
    Log(fmt::format("-> {:04X} ({} bytes){}", packet.Opcode(), packet.GetBytes().size(),
                    row ? " " + std::string(row->Name) : ""));
  }
  // Asked before the packet is moved into Send, as its opcode is read here.
  if (packet.Opcode() == table_.RowOf<Ping>().Opcode) agentSteps_->TellPing();
  connection->Send(std::move(packet));
  return true;
}

}  // namespace net
