#pragma once

#include "devtools/staging/stage.h"

namespace devtools {

// The own character has two made-up friends, of whom one is here. Nothing while a server is there.
TakeBack StageFriends(const Stage& stage);

void AddFriendStaging(Stage& stage);

}  // namespace devtools
