#pragma once

#include <vector>

#include "engine/core/event.h"

namespace net {
class GameSession;
struct RideChanged;
struct SpeedChanged;
}  // namespace net

namespace app {

class SessionOwner;
class WorldEntry;

// Has the own character move as fast as the server says: on foot by its own speeds, in the saddle
// by those of its ride. Owned by the app; main thread only.
class OwnSpeeds {
 public:
  OwnSpeeds(const SessionOwner& session, const WorldEntry& entry)
      : session_(session), entry_(entry) {}

  void OnSession(net::GameSession& session);

 private:
  void Hear(const net::SpeedChanged& speed) const;
  void Hear(const net::RideChanged& ride) const;

  const SessionOwner& session_;
  const WorldEntry& entry_;
  std::vector<engine::Subscription> heard_;
};

}  // namespace app
