#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/handle.h"

namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}

namespace features {

// Measures how long the server takes to answer, for the status line. Owned by the app; main thread
// only.
class PingWatch {
 public:
  static constexpr double Pause = 5;  // seconds between two questions

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void OnLeaveWorld();
  void Tick(double now);

  int Milliseconds() const { return ping_; }  // negative: unknown

 private:
  net::GameSession* session_ = nullptr;
  engine::Handle<hud::GameHud> hud_;
  std::vector<engine::Subscription> heard_;
  std::uint32_t stamp_ = 0;  // of the last question
  bool waits_ = false, answered_ = false;
  double askedAt_ = -1;
  int ping_ = -1;
};

}  // namespace features
