#pragma once

#include <cstdint>
#include <optional>

#include "engine/core/event.h"

namespace net {
class GameSession;
}

namespace world {

struct ViewState;
struct WorldSettings;

// Moves the world's time of day and the moon by the server's clock, unless the launch has fixed the
// time. Owned by the app.
class WorldClock {
 public:
  static constexpr bool RunsInBackground = false;

  WorldClock(WorldSettings& settings, ViewState& view) : settings_(settings), view_(view) {}
  void OnSession(net::GameSession& session);
  void Tick(double now);

 private:
  WorldSettings& settings_;
  ViewState& view_;
  std::optional<double> minutes_;  // of the server's day, when `since_` was
  double since_ = -1;              // below 0: the next tick says
  std::uint32_t day_ = 0;          // of the server's calendar, when the character came
  engine::Subscription clock_, character_;
};

}  // namespace world
