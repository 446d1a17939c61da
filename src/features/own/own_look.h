#pragma once

#include "engine/core/event.h"
#include "net/records/item_moves.h"
#include "net/records/spawn_record.h"
#include "world/player/surroundings.h"

namespace net {
class GameSession;
struct OwnCharacterState;
}  // namespace net

namespace features {

class OwnCharacterSource;

// The own character as everybody else sees it: what it wears, with its costumes over it.
net::SpawnRecord OwnLookOf(const net::OwnCharacterState& own);

// Has the own body follow what is put on and taken off. Owned by the app; main thread only.
class OwnLook {
 public:
  explicit OwnLook(OwnCharacterSource& own);

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

 private:
  void RefreshOwnLook() const;

  OwnCharacterSource& own_;
  world::Surroundings around_;
  engine::Subscription moved_, changed_;
};

}  // namespace features
