#include "features/map/zone_names.h"

#include "engine/core/object.h"
#include "features/map/zone_banner.h"
#include "hud/game_hud.h"
#include "login/world_loading.h"
#include "world/player/player_controller.h"
#include "world/player/surroundings.h"

namespace features {

void ZoneNames::OnWorld(const world::Surroundings& around) {
  auto& banner = around.Player->Owner().Add<ZoneBanner>(data_, [this] { return loading_.Builds; });
  around.Player->WatchRegion([this, &banner](std::uint16_t region) {
    here_ = banner.RegionName(region);
    if (hud_) hud_->ZoneName = here_;
    banner.EnterRegion(region);
  });
}

void ZoneNames::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  hud.ZoneName = here_;
}

}  // namespace features
