#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/event.h"
#include "net/packet/packet.h"
#include "net/session/answer_watch.h"
#include "net/session/game_session_settings.h"
#include "net/session/message_events.h"
#include "net/session/opcode_table.h"
#include "net/session/session_events.h"
#include "net/session/session_state.h"

namespace net {

class AgentSteps;
class GatewaySteps;
class Line;
class OwnBelongings;
class OwnChanged;
struct OwnCharacterState;

// The client's whole view of the game servers. A message is its type: `Send(Walk{...})` asks, and
// `On<EntityMoved>(...)` hears; the records stand in net/records. One object serves the whole run,
// on the main thread: a new login starts it anew and the subscriptions stay.
class GameSession {
 public:
  using Time = std::chrono::steady_clock::time_point;
  using Clock = std::function<Time()>;
  explicit GameSession(GameSessionSettings settings = {},
                       Clock clock = std::chrono::steady_clock::now);
  GameSession(const GameSession&) = delete;
  GameSession& operator=(const GameSession&) = delete;
  ~GameSession();

  GameSessionSettings Settings;
  // Reaches a server that answers in this process; none: they are somewhere on the network.
  std::function<std::shared_ptr<Line>(ServerKind server, const std::string& host,
                                      std::uint16_t port)>
      Dial;

  // The steps of a login. Each needs its state, else it logs why and sends nothing.
  void ConnectGateway(const std::string& host, std::uint16_t port);
  void Login(const std::string& user, const std::string& password, std::uint16_t shardId);
  void SendImageCode(const std::string& text);
  void JoinGame(const std::string& character);
  void Close();
  // In the present step, for the server's answer; too long ends the session.
  std::chrono::duration<double> WaitedForAnswer() const { return silence_.Waited(); }
  bool PlayerAsked = false;  // the server waits for him, not he for it
  const std::string& GatewayHost() const { return gatewayHost_; }  // of the last login

  // What was asked last, for a login that repeats it after a lost connection.
  struct LastLogin {
    std::string User, Character;
    std::uint16_t ShardId = 0;
  };
  const LastLogin& LoggedInAs() const { return lastLogin_; }

  // Into a world without a server: whoever holds the line's other end answers like one, and lets
  // the character of this name in.
  void EnterAlone(std::shared_ptr<Line> line, const std::string& character);

  SessionState State() const { return state_; }
  void SetState(SessionState state);
  bool IsInWorld() const { return state_ == SessionState::InGame || CaptureRequests; }
  bool IsAlone() const { return alone_; }  // no server is there, and none is missing
  bool IsOnline() const { return IsInWorld() && !IsAlone(); }
  const OwnCharacterState& OwnCharacter() const { return *own_; }
  // For whoever changes it, and says which parts: everybody else hears `OwnChanged`. None: values
  // that are read anew each time, such as health.
  OwnCharacterState& ChangeOwn(const OwnChanged& parts);

  // False, and nothing is sent, when the message isn't allowed in this state.
  template <class Message>
  bool Send(const Message& message) {
    const auto& row = table_.RowOf<Message>();
    return MaySend(row) && SendPacket(row.Server, table_.Build(message));
  }
  bool SendPacket(ServerKind server, Packet packet);

  template <class Message>
  [[nodiscard]] engine::Subscription On(std::function<void(const Message&)> listener) {
    return events_.On<Message>(std::move(listener));
  }
  // As if a server had said it.
  template <class Message>
  void Raise(const Message& message) {
    events_.Raise(message);
  }

  // Once a frame: handles what has come, for at most `PacketBudgetMs` plus one handler; the rest
  // waits for the next frame. 0: no limit.
  void Pump();
  int PacketBudgetMs = 25;

  // What the servers say may come so late: for an app that nobody looks at.
  void GatherFor(std::chrono::milliseconds time);

  std::vector<std::string_view> Unheard() const;  // what servers send and nobody listens to
  std::size_t PendingPackets() const;             // received, not handled yet

  // With the world still closed, what the agent sends after the entry waits for ReleaseAgentHold.
  bool HoldAgentUntilWorld = false;
  void ReleaseAgentHold() { holdSince_.reset(); }
  bool HoldsAgent() const { return holdSince_.has_value(); }

  // A packet as if the agent had sent it, in any state.
  void InjectIncomingPacket(Packet packet);
  // When set, requests go there in place of the servers, and the session counts as in the world.
  std::function<void(const Packet&)> CaptureRequests;

  const RecordTables* Tables = nullptr;  // of the loaded game data; items can't be read without
  bool LogsPackets = false;
  // For developers, who compare bytes: each packet on its way to a server, or from one.
  std::function<void(const Packet& packet, bool sent)> PacketLogHook;
  void Log(std::string line) { Raise(SessionLogLine{std::move(line)}); }
  void ShowError(SessionError error);

 private:
  friend AgentSteps;
  friend GatewaySteps;
  using Connection = std::shared_ptr<Line>;

  Connection& Of(ServerKind server) { return server == ServerKind::Agent ? agent_ : gateway_; }
  void Connect(ServerKind server, const std::string& host, std::uint16_t port);
  void BeginAgentHold();
  void DropConnections();
  void CheckAgentHold();
  void CheckAnswer();
  void PumpConnection(ServerKind server, Time deadline);
  void TakeNotes(ServerKind server);
  void Lose(ServerKind server, const std::string& reason);
  bool MaySend(const OpcodeRow& row);
  void Handle(ServerKind server, const Packet& packet, bool checkState);
  void HandleUnlisted(const Packet& packet);
  template <class Act>
  void WhileHandled(const Packet& packet, const OpcodeRow* row, const Act& act);
  void TellOwnChanged();
  void ReportFailure(const std::exception& error);

  const OpcodeTable& table_ = OpcodeTable::Game();
  Clock clock_;
  MessageEvents events_;
  bool alone_ = false;
  SessionState state_ = SessionState::Disconnected;
  int logins_ = 0;
  std::string gatewayHost_;
  LastLogin lastLogin_;
  std::chrono::milliseconds gathering_{0};
  Connection gateway_, agent_;
  std::optional<Time> holdSince_;
  AnswerWatch silence_;
  const Packet* handled_ = nullptr;  // while its listeners run
  const OpcodeRow* handledRow_ = nullptr;
  engine::Subscription hiddenPassword_;  // from reports
  std::unique_ptr<OwnCharacterState> own_;
  std::unique_ptr<OwnChanged> ownChanged_;  // since it was last told
  std::unique_ptr<GatewaySteps> gatewaySteps_;
  std::unique_ptr<AgentSteps> agentSteps_;
  std::unique_ptr<OwnBelongings> belongings_;
};

}  // namespace net
