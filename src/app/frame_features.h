#pragma once

namespace app {

class TornvaleApp;

// What fills the frames of the HUD: the own character's, the target's, the minimap, small notices.
void MakeFrameFeatures(TornvaleApp& app);

}  // namespace app
