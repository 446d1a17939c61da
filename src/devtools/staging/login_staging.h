#pragma once

namespace app {
class TornvaleApp;
}

namespace devtools {

// Switches that open the boxes of the login screen, and the tour that photographs them all.
void AddLoginStaging(app::TornvaleApp& app);

}  // namespace devtools
