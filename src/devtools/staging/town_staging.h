#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "devtools/staging/stage.h"
#include "net/records/selection.h"

namespace devtools {

// "1a,03": what staged NPCs offer. None without a number that can be read.
std::optional<std::vector<net::TalkOption>> ParseFakeNpcOptions(std::string_view text);

// Things of many kinds lie around the own character, his own and others'.
TakeBack StageDrops(Stage& stage);
// The own storage opens, full of all kinds of things.
TakeBack StageStorage(const Stage& stage);
// All people of the town offer this, "1a,03", and nothing else.
TakeBack StageOffers(const Stage& stage, std::string_view options);

void AddTownStaging(Stage& stage);

}  // namespace devtools
