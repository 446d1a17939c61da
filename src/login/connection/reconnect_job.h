#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "net/session/session_state.h"

namespace net {
class GameSession;
}

namespace login {

enum class ReconnectStep : std::uint8_t {
  Idle,
  Waiting,  // for the next try
  Connecting,
  LoggingIn,
  Joining,
  Succeeded,
  Failed,
};
enum class ReconnectResult : std::uint8_t {
  None,
  Succeeded,
  GaveUp,
  LoginRefused,
  LoginDenied,
  ImageCodeAsked,
  NoCharacter,
  GameFilesUpdating,
  Cancelled,
  PinAsked,
  StallStands,
};
std::string_view NameOf(ReconnectStep step);
std::string_view NameOf(ReconnectResult result);

// Leads a lost session back into the world: the same login, server and character, up to ten times.
// Knows no screen. Main thread only.
class ReconnectJob {
 public:
  struct Login {
    std::string User, Password, Character;
    std::uint16_t ShardId = 0;
  };
  struct Host {
    std::function<void()> Connect;   // to the gateway
    std::function<bool()> Blocked;   // ends the job: the game's files are being updated
    std::function<bool()> PinAsked;  // ends it too: the player must answer
  };
  ReconnectJob(net::GameSession& session, Host host);

  void Start(double now, Login login);
  void Tick(double now);
  void Cancel();

  bool IsActive() const;
  ReconnectStep Step() const { return step_; }
  ReconnectResult Result() const { return result_; }
  int Tries() const { return tries_; }
  static constexpr int MaxTries = 10;
  const std::string& LastError() const { return lastError_; }
  bool WasRefused() const { return loginCode_ != 0; }  // the login of the last try

  static int RetryDelay(int tries);  // seconds

  // What a step leads to, by what the session shows.
  struct View {
    net::SessionState State = net::SessionState::Disconnected;
    int LoginCode = 0;          // of a refused login
    bool HasCharacter = false;  // on the account's list
    bool PinAsked = false;
    bool StallStands = false;  // a character of the account keeps one without him
    double Waited = 0;         // seconds in this step
  };
  struct Verdict {
    enum class Kind { Wait, Next, Fail, Finish };
    Kind Then = Kind::Wait;
    ReconnectResult Result = ReconnectResult::None;  // of Finish
    std::string_view Reason;                         // unless the session knows a better one
    bool Closes = false;                             // the session
  };
  static Verdict Judge(ReconnectStep step, const View& view);

 private:
  void Enter(ReconnectStep step, double now);
  void Next(double now);
  void FailTry(std::string reason, double now);
  void Finish(ReconnectResult result, std::string reason = {});

  net::GameSession& session_;
  Host host_;
  Login login_;
  std::vector<engine::Subscription> heard_;
  std::string sessionError_;  // of this try
  int loginCode_ = 0;
  bool hasCharacter_ = false, stallStands_ = false;

  ReconnectStep step_ = ReconnectStep::Idle;
  ReconnectResult result_ = ReconnectResult::None;
  double stepStartedAt_ = 0, nextTryAt_ = 0;
  int tries_ = 0;
  std::string lastError_;
};

}  // namespace login
