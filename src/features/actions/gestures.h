#pragma once

#include <cstdint>

#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace net {
class GameSession;
}
namespace world {
class EntityManager;
}

namespace features {

class ActionCommandSet;

// Greets, laughs, bows: what the player asks for in the window of actions, and what anybody in view
// is seen to do. Owned by the app; main thread only.
class Gestures {
 public:
  explicit Gestures(ActionCommandSet& actions);

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

 private:
  void Show(std::uint32_t uniqueId, std::uint8_t gesture) const;
  bool MayGesture() const;

  net::GameSession* session_ = nullptr;
  engine::Subscription heard_;
  world::Surroundings around_;
};

}  // namespace features
