#pragma once

namespace app {

class TornvaleApp;

// All that the app is made of, in the order of making and of each frame. The features of the game
// are listed by subject in features/subjects.h.
void MakeFeatures(TornvaleApp& app);
// The launch switches that set its values at start.
void AddStartSwitches(TornvaleApp& app);

}  // namespace app
