#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/core/event.h"
#include "net/session/session_state.h"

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
  std::function<bool()> HasNetwork = [] { return true; };

  void OnSession(net::GameSession& session);
  void Show(std::string_view key);  // of the game's texts

  // The key of what a failed connection to the gateway means to a player; empty in other states.
  static std::string_view NetErrorText(net::SessionState state, bool hasNetwork,
                                       std::string_view message);

 private:
  const gamedata::GameDataContext& data_;
  engine::Subscription errors_;
};

}  // namespace login
