#pragma once

#include <string>
#include <string_view>

#include "devtools/staging/stage.h"

namespace devtools {

// A window with made-up contents, by its name; the words are its own.
TakeBack StageWindow(const Stage& stage, std::string_view name, const std::string& words = "");
// One of the boxes that ask for a name or an answer, which goes to the log: "pet", "stall", "ask".
TakeBack StageInputBox(const Stage& stage, const std::string& kind);
TakeBack StageNotices(const Stage& stage, const std::string& note);  // one of each kind
TakeBack StageSystemLog(const Stage& stage);
TakeBack StageGuides(const Stage& stage);  // every small notice beside the minimap
// "grid,square": how the player has laid out the HUD.
TakeBack StageHudStyle(const Stage& stage, const std::string& words);

void AddHudStaging(Stage& stage);

}  // namespace devtools
