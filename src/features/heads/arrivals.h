#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace engine {
class Clocks;
}
namespace net {
class GameSession;
struct SpawnRecord;
}  // namespace net
namespace render {
class SoundPlayer;
}
namespace features {

// What is seen and heard when a pet comes or a beast is caught. Owned by the app; main thread only.
class Arrivals {
 public:
  Arrivals(const engine::Clocks& time, render::SoundPlayer& sounds)
      : time_(time), sounds_(sounds) {}

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around);
  void OnLeaveWorld();

 private:
  // Beside somebody who has stood there for a while. Others come into view with their masters.
  bool IsCalled(const net::SpawnRecord& pet) const;

  const engine::Clocks& time_;
  render::SoundPlayer& sounds_;
  world::Surroundings around_;
  std::map<std::uint32_t, double> cameAt_;  // the players in view, and oneself
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
