#pragma once

#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace net {
class GameSession;
}

namespace features {

// Who sits in a saddle gets off when his mount dies or goes, whether the server has said so or not.
// Owned by the app; main thread only.
class Riding {
 public:
  static constexpr bool RunsInBackground = true;

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around);
  void Tick() const;

 private:
  void GetOff() const;

  world::Surroundings around_;
  engine::Subscription gone_;
};

}  // namespace features
