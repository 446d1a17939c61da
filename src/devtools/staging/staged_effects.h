#pragma once

namespace app {
class TornvaleApp;
}

namespace devtools {

// Switches that play effects on the own character.
void AddEffectStaging(app::TornvaleApp& app);

}  // namespace devtools
