#pragma once

#include <vector>

#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace net {
class GameSession;
struct RideChanged;
struct SpeedChanged;
}  // namespace net

namespace features {

// Has the own character move as fast as the server says: on foot by its own speeds, in the saddle
// by those of its ride. Owned by the app; main thread only.
class OwnSpeeds {
 public:
  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

 private:
  void Hear(const net::SpeedChanged& speed) const;
  void Hear(const net::RideChanged& ride) const;

  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
