#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/core/handle.h"

namespace net {
class GameSession;
}
namespace render {
class SoundPlayer;
}
namespace world {
class EntityManager;
}

namespace features {

// What is seen and heard when a pet comes or a beast is caught. Owned by the app; main thread only.
class Arrivals {
 public:
  explicit Arrivals(render::SoundPlayer& sounds) : sounds_(sounds) {}

  void OnSession(net::GameSession& session);
  void OnRegistry(world::EntityManager& registry);

 private:
  render::SoundPlayer& sounds_;
  engine::Handle<world::EntityManager> registry_;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
