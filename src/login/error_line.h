#pragma once

#include <string>

#include "engine/core/event.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
}

namespace login {

// The one line of errors and news that every start screen shows. Whoever sends a request clears it.
class ErrorLine {
 public:
  explicit ErrorLine(const gamedata::GameDataContext& data) : data_(data) {}

  std::string ErrorText;

  void OnSession(net::GameSession& session);

 private:
  const gamedata::GameDataContext& data_;
  engine::Subscription errors_;
};

}  // namespace login
