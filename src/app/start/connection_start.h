#pragma once

namespace features {
class FeatureTable;
}

namespace app {

class TornvaleApp;

// All that keeps the connection, finds it again and answers for it.
void AddConnection(TornvaleApp& app);
void AddConnectionSwitches(TornvaleApp& app);
// Once features and session stand.
void ShowConnectionScreens(TornvaleApp& app);

bool LoginFormShown(const features::FeatureTable& all);  // free for the player

}  // namespace app
