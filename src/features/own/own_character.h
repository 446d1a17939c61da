#pragma once

#include <optional>
#include <vector>

#include "engine/core/event.h"
#include "net/records/world.h"

namespace net {
class GameSession;
}

namespace features {

// Who plays, and the way to whoever answers him: a server, or those in its place. Owned by the app;
// main thread only.
class OwnCharacterSource {
 public:
  void OnSession(net::GameSession& session);
  net::GameSession& Session() const { return *session_; }

  // Null: nobody yet.
  const net::OwnCharacterState* OwnCharacter() const;
  // For what the client itself keeps of it: the quick slots.
  net::OwnCharacterState* Changeable() const;
  void Check() const;  // no thing is in two places, and none where nothing can be
  const net::CharacterStats* Stats() const { return stats_ ? &*stats_ : nullptr; }  // null: not yet

 private:
  net::GameSession* session_ = nullptr;
  std::optional<net::CharacterStats> stats_;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
