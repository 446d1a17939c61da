#pragma once

namespace app {

class TornvaleApp;

// All that carries the player from the start of the app into the world.
void AddLogin(TornvaleApp& app);
void AddLoginSwitches(TornvaleApp& app);
// Once features and session stand.
void ShowStartScreens(TornvaleApp& app);

}  // namespace app
