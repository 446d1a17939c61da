#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/event.h"

namespace hud {
class HudKit;
}
namespace net {
class GameSession;
}

namespace features {

// Measures how long the server takes to answer, for the status line. Owned by the app; main thread
// only.
class PingWatch {
 public:
  static constexpr bool RunsInBackground = false;
  static constexpr double Pause = 5;  // seconds between two questions

  explicit PingWatch(hud::HudKit& kit) : kit_(kit) {}

  void OnSession(net::GameSession& session);
  void Tick(double now);

  int Milliseconds() const { return ping_; }  // negative: unknown

 private:
  hud::HudKit& kit_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::uint32_t stamp_ = 0;  // of the last question
  bool waits_ = false, answered_ = false;
  double askedAt_ = -1, tickedAt_ = 0;
  int ping_ = -1;
};

}  // namespace features
