/*
 * Builds the town loop inside the feature table and wires it to the rest of the program. What is
 * common to the features comes from basics, the walker, the talks, the shop, the storage and the
 * like come from the table by their type, and the loop also gets the engine of the hunt, so that
 * both work on the same one.
 */
#include "automation/town/add_town.h"

#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_rights.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/town/town_loop.h"
#include "automation/walk/map_walker.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/items/bag_transfers.h"
#include "features/items/item_use.h"
#include "features/items/weapon_sets.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "features/npc/repairs.h"
#include "features/npc/shop.h"
#include "features/npc/storage.h"
#include "features/scrolls/scrolls.h"
#include "features/targets/own_side.h"
#include "world/terrain/view_state.h"

namespace automation {

// All lookups are arguments of Make, so they are done before the loop is constructed; whatever it
// relies on has to be in the table by then, the hunt included. The fields are named initializers,
// which C++ accepts only in the order in which TownServices declares them: a field moved there
// must be moved here too. The caller gets the very reference that Make returns.
TownLoop& AddTown(features::FeatureTable& table, const features::Basics& basics) {
  return table.Make<TownLoop>("town loop",
                              TownServices{.Engine = basics.Engine,
                                           .Kit = basics.Kit,
                                           .Data = basics.Data,
                                           .Tables = basics.Tables,
                                           .Own = basics.Own,
                                           .Side = table.Get<features::OwnSide>(),
                                           .Settings = table.Get<HuntSettings>(),
                                           .Rights = table.Get<HuntRights>(),
                                           .Walker = table.Get<MapWalker>(),
                                           .Talk = table.Get<features::NpcTalk>(),
                                           .Menu = table.Get<features::NpcMenu>(),
                                           .Shop = table.Get<features::Shop>(),
                                           .Storage = table.Get<features::Storage>(),
                                           .Mends = table.Get<features::Repairs>(),
                                           .Use = table.Get<features::ItemUse>(),
                                           .Transfers = table.Get<features::BagTransfers>(),
                                           .Scrolls = table.Get<features::Scrolls>(),
                                           .Sets = table.Get<features::WeaponSets>(),
                                           .View = table.Get<world::ViewState>()},
                              table.Get<AutoHunt>().Engine());
}

}  // namespace automation
