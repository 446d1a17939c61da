#pragma once

namespace hud {
class GameHud;
}

namespace features {

// Hands the column of small notices to each new HUD. What they announce is filled by whoever knows
// of it. Owned by the app.
class SideNotices {
 public:
  void OnHud(hud::GameHud& hud);
};

}  // namespace features
