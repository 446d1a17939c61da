#pragma once

namespace app {
class TornvaleApp;
}

namespace devtools {

// Adds everything that watches and drives the app from outside.
void JoinDevTools(app::TornvaleApp& app);

}  // namespace devtools
