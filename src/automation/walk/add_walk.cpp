/*
 * Puts a single map walker into the feature table and hands it to two other features as plain
 * functions. Walks around things in the way come in through `GoAround`, walks to a shared position
 * through `WalkTo`. Both functions hold a reference to the walker, so the table has to keep it
 * alive as long as they can be called.
 */
#include "automation/walk/add_walk.h"

#include <utility>

#include "automation/walk/map_walker.h"
#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/items/pick_ups.h"
#include "features/npc/destinations.h"
#include "features/npc/npc_talk.h"
#include "features/players/location_sharing.h"
#include "features/targets/view_turn.h"
#include "world/terrain/world_settings.h"

namespace automation {

void AddWalk(features::FeatureTable& table, const features::Basics& basics) {
  const engine::PhoneLayer& phone = basics.Engine.Phone();
  auto& walker = table.Make<MapWalker>(
      "map walker",
      MapWalker::Services{.Kit = basics.Kit,
                          .Time = basics.Engine.Time(),
                          .Data = basics.Data,
                          .Settings = table.Get<world::WorldSettings>(),
                          .Own = basics.Own,
                          .Talk = table.Get<features::NpcTalk>(),
                          .Ferries = table.Get<features::Destinations>(),
                          .View = table.Get<features::ViewTurn>(),
                          .Land = {phone.Folders().Cache / "land", phone.Identity().AppVersion}});
  // Since `Failed` goes along, a failed walk is told to whoever asked, and the player reads
  // nothing of it.
  table.Get<features::PickUps>().GoAround = [&walker](features::PickUps::Around way) {
    return walker.GoAround(way.Point, way.Short, std::move(way.Arrived), std::move(way.Failed));
  };
  // Nobody listens for a failure here, so the walker itself tells the player.
  table.Get<features::LocationSharing>().WalkTo = [&walker](engine::Vec2 point, std::string label) {
    return walker.WalkTo({.To = point, .Label = std::move(label), .Short = MapWalker::Beside});
  };
}

}  // namespace automation
