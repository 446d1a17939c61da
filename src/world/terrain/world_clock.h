#pragma once

#include <optional>

#include "engine/core/event.h"

namespace net {
class GameSession;
}

namespace world {

struct WorldSettings;

// Moves the world's time of day by the server's clock, unless the launch has fixed it. Owned by the
// app.
class WorldClock {
 public:
  explicit WorldClock(WorldSettings& settings) : settings_(settings) {}
  void OnSession(net::GameSession& session);
  void Tick(double now);

 private:
  WorldSettings& settings_;
  std::optional<double> minutes_;  // of the server's day, when `since_` was
  double since_ = -1;              // below 0: the next tick says
  engine::Subscription clock_;
};

}  // namespace world
