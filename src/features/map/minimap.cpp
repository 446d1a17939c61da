#include "features/map/minimap.h"

#include "engine/core/clock.h"
#include "hud/game_hud.h"
#include "hud/panels/minimap/minimap.h"
#include "hud/windows/map/world_map_window.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace features {

void Minimap::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  const hud::GameHud::Services& around = hud.World();
  auto map = std::make_shared<hud::Minimap>(
      hud.Skin(), hud, hud::Minimap::Surroundings{around.World, around.Player, around.Entities});
  map->ToggleWorldMap = [&hud] {
    if (hud.WorldMap) hud.WorldMap->Open = !hud.WorldMap->Open;
  };
  map->Tapped = [&hud](engine::Vec2 point) {
    if (hud.WorldMap) hud.WorldMap->ShowPlace(point);
  };
  hud.Minimap = std::move(map);
}

void Minimap::Tick(double now) {
  if (hud_) hud_->Minimap->Step(now, time_.RealFrameTime());
}

}  // namespace features
