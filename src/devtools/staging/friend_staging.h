#pragma once

#include "devtools/staging/stage.h"

namespace devtools {

// The own character has four made-up friends, of whom two are here. Nothing while a server is
// there.
TakeBack StageFriends(const Stage& stage);
// One of those tells him where he is, and he taps on it after a while ("line") or at once ("box").
// Or he chooses whom he tells himself ("pick"), or can't go there any more ("refuse").
TakeBack StageSharedLocation(const Stage& stage, std::string_view how);

void AddFriendStaging(Stage& stage);

}  // namespace devtools
