#pragma once

#include "devtools/staging/stage.h"

namespace devtools {

// The own character leads a guild of made-up people. Nothing while a server is there: that has
// guilds of its own.
TakeBack StageGuild(const Stage& stage);
// Two others stand with it.
TakeBack StageUnion(const Stage& stage);
// Beside it stands another one, whose master does that: "ask", "war" or "gold".
TakeBack StageGuildWar(const Stage& stage, std::string_view deed);

void AddGuildStaging(Stage& stage);

}  // namespace devtools
