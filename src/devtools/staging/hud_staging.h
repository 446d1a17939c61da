#pragma once

namespace app {
class TornvaleApp;
}

namespace devtools {

// Switches that show the game's interface and its windows, also without a server.
void AddHudStaging(app::TornvaleApp& app);

}  // namespace devtools
