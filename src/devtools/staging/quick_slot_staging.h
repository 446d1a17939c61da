#pragma once

namespace app {
class TornvaleApp;
}

namespace devtools {

// Fills the quick slots, has them wait, turns their pages and presses one.
void AddQuickSlotStaging(app::TornvaleApp& app);

}  // namespace devtools
