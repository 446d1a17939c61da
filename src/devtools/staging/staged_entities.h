#pragma once

namespace app {
class TornvaleApp;
}

namespace devtools {

// Made-up players, creatures and NPCs around a staged character, and whom he faces.
void AddEntityStaging(app::TornvaleApp& app);

}  // namespace devtools
