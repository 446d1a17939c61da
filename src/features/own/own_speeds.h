#pragma once

#include <vector>

#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace net {
class GameSession;
struct SpeedChanged;
}  // namespace net

namespace features {

// Has the own character move as fast as the server says: on foot by its own speeds, in the saddle
// by those of its ride. It looks in each frame who carries him, so nobody keeps a horse's speed
// whose horse has gone without a word. Owned by the app; main thread only.
class OwnSpeeds {
 public:
  static constexpr bool RunsInBackground = true;

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void Tick() const;

 private:
  void Hear(const net::SpeedChanged& speed) const;

  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
  engine::Subscription heard_;
};

}  // namespace features
