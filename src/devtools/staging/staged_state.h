#pragma once

namespace app {
class TornvaleApp;
}

namespace devtools {

// Switches that put the staged character into a state worth looking at.
void AddOwnStateStaging(app::TornvaleApp& app);

}  // namespace devtools
