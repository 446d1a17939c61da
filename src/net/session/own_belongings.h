#pragma once

#include <vector>

#include "engine/core/event.h"

namespace net {

class GameSession;

// Keeps what the own character has and how it feels as the server tells it; before everybody else
// hears the same messages. Part of the session.
class OwnBelongings {
 public:
  explicit OwnBelongings(GameSession& session);

 private:
  std::vector<engine::Subscription> heard_;
};

}  // namespace net
