#pragma once

#include <cstdint>

#include "engine/core/callback.h"
#include "world/player/surroundings.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
struct Walk;
}  // namespace net
namespace world {
struct WalkRequests;
}

namespace features {

class OwnCharacterSource;

// Asks the server for what the own character does with its legs, or for his mount's; and knows when
// it can't move at all. Owned by the app; main thread only.
class OwnWalk {
 public:
  OwnWalk(const gamedata::GameDataContext& data, OwnCharacterSource& own)
      : data_(data), own_(own) {}

  void OnSession(net::GameSession& session) { session_ = &session; }
  void OnWorld(const world::Surroundings& around);

  engine::Callback<bool()> Held;  // what he does lets him stand where he is
  bool IsRooted() const;          // by that, his stall, his end, a state or a buff

 private:
  void Join(world::WalkRequests& requests);
  std::uint32_t Mount() const;  // 0: on foot
  void Walk(const net::Walk& way) const;

  const gamedata::GameDataContext& data_;
  OwnCharacterSource& own_;
  net::GameSession* session_ = nullptr;
  world::Surroundings around_;
};

}  // namespace features
