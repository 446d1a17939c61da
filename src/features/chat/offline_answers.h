#pragma once

namespace net {
class GameSession;
}
namespace rules {
class Tables;
}

namespace features {

// What comes of the own words where no server hears them: they come back to whoever says them.
// Owned by the app; main thread only.
class ChatAnswers {
 public:
  explicit ChatAnswers(const rules::Tables& tables) : tables_(tables) {}

  void OnSession(net::GameSession& session) const;

 private:
  const rules::Tables& tables_;
};

}  // namespace features
