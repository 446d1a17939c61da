#pragma once

#include <cstdint>

#include "world/player/surroundings.h"

namespace net {
class GameSession;
}

namespace features {

// What is known of whoever is chosen where no server tells it. Owned by the app; main thread only.
class TargetAnswers {
 public:
  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

 private:
  void Select(net::GameSession& session, std::uint32_t id) const;

  world::Surroundings around_;
};

}  // namespace features
