#pragma once

namespace app {
class TornvaleApp;
}

namespace devtools {

// "-fakeroom": a room for voices, joined without a party; and the console's "voice".
void JoinVoiceTools(app::TornvaleApp& app);

}  // namespace devtools
