#pragma once

namespace app {

class TornvaleApp;

// The one list of what the app is made of, in the order of making and of each frame. A new feature
// is one row here.
void MakeFeatures(TornvaleApp& app);
// The launch switches that set its values at start.
void AddStartSwitches(TornvaleApp& app);

}  // namespace app
