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
void StageStorage(const Stage& stage);

void AddTownStaging(Stage& stage);

}  // namespace devtools
