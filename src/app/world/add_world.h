#pragma once

namespace app {

class TornvaleApp;

// Views of a world, with or without a character in it.
void AddWorldViews(TornvaleApp& app);
// The own character's way into one. After the session: a world opens in the frame in which its
// entry has arrived.
void AddWorldEntry(TornvaleApp& app);

}  // namespace app
