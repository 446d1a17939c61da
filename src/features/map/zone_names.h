#pragma once

namespace gamedata {
class GameDataContext;
}
namespace hud {
class GameHud;
class HudKit;
}  // namespace hud
namespace login {
struct WorldLoading;
}
namespace world {
struct Surroundings;
}

namespace features {

// Tells the player which land he is in: beside the minimap, and across the screen when he comes to
// another one. Owned by the app; main thread only.
class ZoneNames {
 public:
  ZoneNames(hud::HudKit& kit, const gamedata::GameDataContext& data,
            const login::WorldLoading& loading)
      : kit_(kit), data_(data), loading_(loading) {}

  void OnHud(hud::GameHud& hud) { hud_ = &hud; }
  void OnWorld(const world::Surroundings& around);

 private:
  bool IsCovered() const;
  float FreeWidth(float screenWidth) const;

  hud::HudKit& kit_;
  hud::GameHud* hud_ = nullptr;
  const gamedata::GameDataContext& data_;
  const login::WorldLoading& loading_;
};

}  // namespace features
