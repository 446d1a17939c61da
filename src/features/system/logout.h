#pragma once

#include <functional>
#include <vector>

#include "engine/core/event.h"
#include "net/records/characters.h"

namespace net {
class GameSession;
}

namespace features {

// The way out of the world: the server counts down, and the player may think better of it. Owned by
// the app; main thread only.
class Logout {
 public:
  struct Host {
    std::function<void()> Leave;  // back to the login form
    std::function<void()> Quit;   // the whole app
  };
  explicit Logout(Host host) : host_(std::move(host)) {}

  void OnSession(net::GameSession& session);

  // While the server counts down it takes the request back.
  void RequestLogout(net::LogoutMode mode);

 private:
  Host host_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  bool counting_ = false;
};

}  // namespace features
