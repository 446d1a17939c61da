#pragma once

#include "devtools/staging/stage.h"

namespace devtools {

// Somebody who wears, carries and knows a bit of everything that the game has.
net::OwnCharacterState MadeUpCharacter(const gamedata::ReferenceData& data);
// The own character becomes him, unless a server knows better.
TakeBack StageOwnThings(const Stage& stage);

void AddOwnThingsStaging(Stage& stage);

}  // namespace devtools
