#pragma once

namespace app {
class TornvaleApp;
}

namespace devtools {

// Switches that let the chat hear what no server says, in many channels and scripts.
void AddChatStaging(app::TornvaleApp& app);

}  // namespace devtools
