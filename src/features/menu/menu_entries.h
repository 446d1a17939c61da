#pragma once

#include <vector>

#include "hud/windows/menu/main_menu_window.h"

namespace hud {
class GameHud;
}

namespace features {

class GuardFeatures;
class PlayerNews;

// Everything that the main menu can lead to, in its order.
std::vector<hud::MenuEntry> MakeMenuEntries(hud::GameHud& hud, const GuardFeatures& guard,
                                            const PlayerNews& news);

}  // namespace features
