#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/event.h"

namespace engine {
class Clocks;
}
namespace hud {
class HudKit;
}
namespace net {
class GameSession;
}

namespace features {

// Measures how long the server takes to answer, for the status line: the line's own time, however
// seldom frames are drawn. Owned by the app; main thread only.
class PingWatch {
 public:
  static constexpr bool RunsInBackground = false;
  static constexpr double Pause = 5;  // seconds between two questions

  PingWatch(hud::HudKit& kit, const engine::Clocks& time) : kit_(kit), time_(time) {}

  void OnSession(net::GameSession& session);
  void Tick(double now);

  int Milliseconds() const { return ping_; }  // negative: unknown

 private:
  hud::HudKit& kit_;
  const engine::Clocks& time_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::uint32_t stamp_ = 0;  // of the last question
  bool waits_ = false, answered_ = false;
  double askedAt_ = -1, cameAt_ = 0, tickedAt_ = 0;
  double lay_ = 0;  // the present packet, until this frame
  int ping_ = -1;
};

}  // namespace features
