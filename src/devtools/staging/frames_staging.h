#pragma once

namespace app {
class TornvaleApp;
}

namespace devtools {

// Switches that make something befall the own character, or others speak, where no server does.
void AddFramesStaging(app::TornvaleApp& app);

}  // namespace devtools
