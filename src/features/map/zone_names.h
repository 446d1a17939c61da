#pragma once

#include <string>

#include "engine/core/handle.h"

namespace gamedata {
class GameDataContext;
}
namespace hud {
class GameHud;
}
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
  ZoneNames(const gamedata::GameDataContext& data, const login::WorldLoading& loading)
      : data_(data), loading_(loading) {}

  void OnWorld(const world::Surroundings& around);
  void OnHud(hud::GameHud& hud);

 private:
  const gamedata::GameDataContext& data_;
  const login::WorldLoading& loading_;
  engine::Handle<hud::GameHud> hud_;
  std::string here_;
};

}  // namespace features
