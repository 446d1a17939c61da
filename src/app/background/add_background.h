#pragma once

namespace app {

class TornvaleApp;

// What goes on while the player is in another app.
void AddBackground(TornvaleApp& app);

}  // namespace app
