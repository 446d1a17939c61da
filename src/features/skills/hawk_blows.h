#pragma once

#include "engine/core/event.h"
#include "engine/core/handle.h"

namespace net {
class GameSession;
}
namespace world {
class EntityManager;
}

namespace features {

// Sends people's hawks where the server says, and shows what they strike. Owned by the app; main
// thread only.
class HawkBlows {
 public:
  void OnSession(net::GameSession& session);
  void OnRegistry(world::EntityManager& registry);

 private:
  engine::Handle<world::EntityManager> registry_;
  engine::Subscription heard_;
};

}  // namespace features
