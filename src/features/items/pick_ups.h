#pragma once

#include <cstdint>

#include "world/player/surroundings.h"

namespace hud {
class HudKit;
}
namespace net {
class GameSession;
}

namespace features {

// The way to what lies on the ground, for whoever may take it, and the wish to have it. Owned by
// the app; main thread only.
class PickUps {
 public:
  explicit PickUps(hud::HudKit& kit) : kit_(kit) {}

  void OnSession(net::GameSession& session) { session_ = &session; }
  void OnRegistry(world::EntityManager& registry);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

  void PickUpGroundItem(std::uint32_t id);

 private:
  bool MayTake(std::uint32_t id) const;  // why not is said, if there is something to say

  hud::HudKit& kit_;
  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
};

}  // namespace features
