#pragma once

namespace hud {
class GameHud;
}

namespace features {

// Hands the world map to each new HUD and puts the own character and everybody in view on it. Owned
// by the app.
class WorldMap {
 public:
  void OnHud(hud::GameHud& hud);
};

}  // namespace features
