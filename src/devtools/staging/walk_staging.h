#pragma once

namespace app {
class TornvaleApp;
}

namespace devtools {

// Walks and cameras that a launch asks for.
void AddWalkStaging(app::TornvaleApp& app);

}  // namespace devtools
