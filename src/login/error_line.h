#pragma once

#include <string>

#include "engine/core/event.h"

namespace net {
class GameSession;
}

namespace login {

// The one line of errors and news that every start screen shows. Whoever sends a request clears it.
class ErrorLine {
 public:
  std::string ErrorText;

  void OnSession(net::GameSession& session);

 private:
  engine::Subscription errors_;
};

}  // namespace login
