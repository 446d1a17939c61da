#pragma once

namespace app {
class TornvaleApp;
}

namespace devtools {

// Switches that stage what the server would say about the world.
void AddWorldStaging(app::TornvaleApp& app);

}  // namespace devtools
