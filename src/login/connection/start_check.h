#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>

#include "net/session/session_state.h"

namespace login {

class ErrorLine;
class GatewayRegions;
class ServerAddress;

// Asks the gateway for the game's version before the login form shows, so that an update comes
// first; then keeps the gateway at hand while the form waits. Owned by the app; main thread only.
class StartCheck {
 public:
  static constexpr bool RunsInBackground = false;

  enum class Mode { Off, Staged, Normal };  // staged: no gateway is asked before the form
  struct Choice {
    Mode Kind = Mode::Normal;
    std::string Reason;  // the switch that decided
  };
  static Choice StartCheckMode(std::span<const std::string> arguments);

  struct Host {
    std::function<net::SessionState()> State;
    std::function<void()> Connect;
    std::function<std::uint32_t()> Version;  // of the game, as the gateway is told
    std::function<bool()> Ready;      // the game's files are loaded, and no box wants an answer
    std::function<bool()> FilesBusy;  // they are being updated
    std::function<bool()> UpdateCalledOff;  // by the player: only he asks for it again
    std::function<bool()> ListsRead;        // the operator's word on the app's build is in
    std::function<bool()> FormShown;        // the login form, free for the player
    std::function<bool()> LoginRuns;
  };
  StartCheck(Host host, GatewayRegions& regions, const ServerAddress& server, ErrorLine& errors);

  double FakeWait = 0;                     // seconds of a staged check
  std::function<void()> FakeVersionCheck;  // runs in place of asking the gateway

  void BeginStartCheck(const Choice& choice);
  void RestartStartCheck();  // before the form shows again
  void Tick(double now);
  bool IsChecking() const;  // and the login form waits
  bool IsDone() const { return stage_ == Stage::Done; }

  // What a check does next.
  enum class Decision { Wait, Retry, End };
  struct Question {
    bool Busy = false, Staged = false, ShardListIn = false, Idle = false, ErrorShown = false;
    int Tries = 0;
    double Elapsed = 0, FakeWait = 0;
  };
  static Decision StartCheckDecision(const Question& now);

  struct Watch {
    bool FormReady = false, LoginRuns = false;
    double ClosedFor = -1;  // seconds; below 0: open
    double SinceRetry = 0;
    bool UpdateCalledOff = false;
  };
  static bool GatewayReconnectDue(const Watch& now);

 private:
  enum class Stage { Begin, Waiting, Checking, Done };

  void Enter(Stage stage, double now);
  bool MayBegin(double now) const;
  void StartVersionCheck();
  void Connect();
  void StepStartCheck(double now);
  void WatchStartGateway(double now);

  Host host_;
  GatewayRegions& regions_;
  const ServerAddress& server_;
  ErrorLine& errors_;
  bool wanted_ = true, staged_ = false;
  Stage stage_ = Stage::Begin;
  double since_ = 0;
  int tries_ = 0;
  double closedSince_ = -1;
  double lastRetry_;
};

}  // namespace login
