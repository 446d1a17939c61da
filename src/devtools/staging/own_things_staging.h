#pragma once

#include "devtools/staging/stage.h"

namespace devtools {

// Somebody who wears, carries and knows a bit of everything that the game has.
net::OwnCharacterState MadeUpCharacter(const gamedata::ReferenceData& data);
// The own character becomes again who he is now, unless a server knows better.
TakeBack OwnAsNow(const Stage& stage);
// He becomes somebody who wears, carries and knows all that.
TakeBack StageOwnThings(const Stage& stage);
// A storage, or what can be bought back, becomes again what it is now.
TakeBack BagAsNow(const Stage& stage, net::BagId id);

void AddOwnThingsStaging(Stage& stage);

}  // namespace devtools
