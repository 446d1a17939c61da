#pragma once

#include "engine/core/event.h"
#include "engine/core/handle.h"
#include "world/player/surroundings.h"

namespace engine {
class Clocks;
}
namespace net {
class GameSession;
}

namespace features {

// The flash with which a lasting skill begins on somebody. What the own character has brought along
// is told again as he enters: that begins without one. Owned by the app; main thread only.
class BuffStarts {
 public:
  explicit BuffStarts(const engine::Clocks& time) : time_(time) {}

  void OnSession(net::GameSession& session);
  void OnRegistry(world::EntityManager& registry);
  void OnWorld(const world::Surroundings& around);

 private:
  const engine::Clocks& time_;
  engine::Handle<world::EntityManager> registry_;
  engine::Subscription heard_;
  double quietUntil_ = 0;  // game time
};

}  // namespace features
