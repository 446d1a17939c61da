/*
 * Connects the player's region to the name beside the minimap and to the banner. OnWorld puts a
 * ZoneBanner on the player's object and watches his region; each region told sets the kit's zone
 * name and goes on to the banner. The banner asks back here whether it is covered and how wide it
 * may be.
 */
#include "features/map/zone_names.h"

#include <algorithm>

#include "engine/core/object.h"
#include "features/map/zone_banner.h"
#include "hud/game_hud.h"
#include "hud/overlay/name_plates.h"
#include "hud/panels/messages/notices_panel.h"
#include "login/world_loading.h"
#include "world/player/player_controller.h"
#include "world/player/surroundings.h"

namespace features {

// Notices stand where its last line is.
bool ZoneNames::IsCovered() const {
  return loading_.Builds || kit_.UiHidden || (hud_ && hud_->Notices->DrawnAt.width > 0);
}

// Quests lie beside it, wherever the player has put them.
float ZoneNames::FreeWidth(float screenWidth) const {
  constexpr std::string_view Quests = "quest";
  constexpr float Gap = 8;
  const engine::Rect quests = kit_.Layout.RectOf(Quests);
  const float middle = screenWidth / 2;
  // Takes the wider side of the quests. On a screen of 1000 with quests from 800 to 990, half is
  // 300 - 8 = 292 and the width 584. Quests across the middle make it negative, and the whole
  // screen is used.
  const float half = std::max(quests.x - middle, middle - quests.Right()) - Gap;
  return half <= 0 || kit_.Layout.IsHidden(Quests) ? screenWidth : 2 * half;
}

void ZoneNames::OnWorld(const world::Surroundings& around) {
  auto& banner = around.Player->Owner().Add<ZoneBanner>(
      data_, ZoneBanner::Room{[this] { return IsCovered(); },
                              [this](float screenWidth) { return FreeWidth(screenWidth); },
                              [this](engine::Rect at) {
                                // The HUD is looked up at each call, so it may come after the
                                // world.
                                auto* names =
                                    hud_ ? hud_->Owner().Find<hud::NamePlates>() : nullptr;
                                if (names) names->Sight.StandBehind(at);
                              }});
  around.Player->WatchRegion([this, &banner](std::uint16_t region) {
    kit_.ZoneName = banner.RegionName(region);
    banner.EnterRegion(region);
  });
}

}  // namespace features
