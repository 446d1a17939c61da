#pragma once

namespace app {
class TornvaleApp;
}

namespace devtools {

// Switches that open the windows of the own things, and make up a character for them where no
// server sends one.
void AddOwnThingsStaging(app::TornvaleApp& app);

}  // namespace devtools
