#pragma once

namespace app {

class TornvaleApp;

// What is heard and seen of things that are used and worn, joined to who uses them.
void MakeItemCues(TornvaleApp& app);

}  // namespace app
