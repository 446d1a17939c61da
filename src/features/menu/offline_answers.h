#pragma once

namespace net {
class GameSession;
}

namespace features {

// The way out of a world without a server. Owned by the app; main thread only.
class LogoutAnswers {
 public:
  void OnSession(net::GameSession& session);

 private:
  int asked_ = 0;  // a later wish, or its end, outdoes the one before
};

}  // namespace features
