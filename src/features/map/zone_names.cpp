#include "features/map/zone_names.h"

#include "engine/core/object.h"
#include "features/map/zone_banner.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/notices_panel.h"
#include "login/world_loading.h"
#include "world/player/player_controller.h"
#include "world/player/surroundings.h"

namespace features {

// Notices stand where its last line is.
bool ZoneNames::IsCovered() const {
  return loading_.Builds || kit_.UiHidden || (hud_ && hud_->Notices->DrawnAt.width > 0);
}

void ZoneNames::OnWorld(const world::Surroundings& around) {
  auto& banner = around.Player->Owner().Add<ZoneBanner>(data_, [this] { return IsCovered(); });
  around.Player->WatchRegion([this, &banner](std::uint16_t region) {
    kit_.ZoneName = banner.RegionName(region);
    banner.EnterRegion(region);
  });
}

}  // namespace features
