#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/core/callback.h"
#include "engine/core/geometry.h"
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
  void OnWorld(const world::Surroundings& around);

  // Where something is in the way: leads him around it, or says by `failed` that nobody can.
  struct Around {
    engine::Vec3 Point;
    float Short;  // of it
    std::function<void()> Arrived, Failed;
  };
  engine::Callback<bool(Around way)> GoAround;

  void PickUpGroundItem(std::uint32_t id);  // straight ahead
  void Fetch(std::uint32_t id);             // by any way
  // Of the things on the ground that one may take: first what lies free.
  void PickUpNearest();

 private:
  bool MayTake(std::uint32_t id) const;  // why not is said, if there is something to say
  bool MayGo(std::uint32_t id) const;
  bool IsWayOpen(engine::Vec3 point) const;
  void LeaveThere(std::uint32_t id);

  hud::HudKit& kit_;
  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
  std::vector<std::uint32_t> outOfReach_;  // nobody has found a way there
};

}  // namespace features
