#pragma once

#include <cstdint>

#include "engine/core/event.h"
#include "engine/core/handle.h"

namespace engine {
class Clocks;
}
namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}

namespace features {

// Measures how long the server takes to answer, for the status line. Owned by the app; main thread
// only.
class ServerPing {
 public:
  explicit ServerPing(const engine::Clocks& time) : time_(time) {}

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void Tick(double now);
  void OnLeaveWorld();

 private:
  std::uint32_t Now() const;  // ms

  const engine::Clocks& time_;
  net::GameSession* session_ = nullptr;
  engine::Handle<hud::GameHud> hud_;
  double nextAt_ = 0;
  std::uint32_t asked_ = 0;  // when, in ms
  engine::Subscription heard_;
};

}  // namespace features
