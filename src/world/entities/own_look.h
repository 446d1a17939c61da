#pragma once

#include "net/records/spawn_record.h"

namespace net {
struct OwnCharacterState;
}

namespace world {

// The own character as everybody else sees it: what it wears, with its costumes over it.
net::SpawnRecord OwnLookOf(const net::OwnCharacterState& own);
// Brings that up to date, but for its model. Whether its clothes have changed.
bool RefreshOwnLook(const net::OwnCharacterState& own, net::SpawnRecord& look);

}  // namespace world
