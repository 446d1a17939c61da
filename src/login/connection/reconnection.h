#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "login/connection/reconnect_job.h"
#include "net/session/session_events.h"

namespace login {

class ErrorLine;

// Brings the player back into the world when the connection to it is lost. Who logged out stays
// out. Owned by the app; main thread only.
class Reconnection {
 public:
  static constexpr bool RunsInBackground = true;

  struct Host {
    std::function<void()> Connect;
    std::function<bool()> FilesBusy;  // the game's files are being updated
    std::function<bool()> PinAsked;
    std::function<std::string()> Password;
    std::function<void()> ForgetPassword;
  };
  Reconnection(Host host, ErrorLine& errors);

  engine::Event<bool> Finished;  // whether the character is in the world again

  void OnSession(net::GameSession& session);
  void Tick(double now);
  void Cancel();  // by the player, who types the password again
  void Drop();    // without a word

  bool IsReconnecting() const { return job_ && job_->IsActive(); }
  int Tries() const { return job_ ? job_->Tries() : 0; }

 private:
  void OnConnectionLost(const net::SessionLost& lost);
  void ShowFailure(bool wasRefused);

  Host host_;
  ErrorLine& errors_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  bool leaving_ = false;  // the player has asked to log out
  double now_ = 0;
  std::unique_ptr<ReconnectJob> job_;
};

}  // namespace login
