/*
 * Puts the parts of the automatic hunt into the feature table and joins them to each other and to
 * the game's features. The order follows what each part needs: settings and rights first, then the
 * hunt, which takes both, then the town trips, the potions and the company, and the windows last,
 * since they show something of nearly all of these. The parts hold on to references to one
 * another, so what the table has made must stay where it is for as long as they live.
 */
#include "automation/hunt/add_hunt.h"

#include "automation/company/add_company.h"
#include "automation/company/hunt_statistics.h"
#include "automation/company/skill_plan.h"
#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/auto_potion.h"
#include "automation/hunt/hunt_rights.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/town/add_town.h"
#include "automation/walk/map_walker.h"
#include "automation/window/hunt_windows.h"
#include "engine/core/engine.h"
#include "features/basics.h"
#include "features/death/revival.h"
#include "features/feature_table.h"
#include "features/fights/fights.h"
#include "features/growth/character_sheet.h"
#include "features/items/bag.h"
#include "features/items/item_use.h"
#include "features/items/pick_ups.h"
#include "features/npc/npc_talk.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_orders.h"
#include "features/pets/pet_pick_up.h"
#include "features/scrolls/scrolls.h"
#include "features/skills/skill_info.h"
#include "net/guard/guard_values.h"

namespace automation {

// The pieces fetched with Get that aren't made here, such as the walker, the fights, the bag and
// the pets, have to be in the table before this runs.
void AddHunt(features::FeatureTable& table, const features::Basics& basics) {
  // One settings object serves the hunt, the potions and the windows, so a change made in a window
  // counts for the others at once.
  auto& settings = table.Make<HuntSettings>("hunt settings", basics.Engine.Stored());
  // The rights read the table of guard values, which has to be there already.
  auto& rights = table.Make<HuntRights>(
      "hunt rights", HuntRights::Services{.Values = table.Get<net::GuardValueTable>(),
                                          .Own = basics.Own,
                                          .Messages = basics.Messages,
                                          .Data = basics.Data,
                                          .Time = basics.Engine.Time()});
  // These services go to the HuntWorld inside AutoHunt, through which the engine sees and acts;
  // the settings are passed beside them because AutoHunt loads them itself when a world opens.
  auto& hunt =
      table.Make<AutoHunt>("hunt",
                           HuntWorld::Services{.Engine = basics.Engine,
                                               .Kit = basics.Kit,
                                               .Data = basics.Data,
                                               .Own = basics.Own,
                                               .Messages = basics.Messages,
                                               .Rights = rights,
                                               .Walker = table.Get<MapWalker>(),
                                               .Fights = table.Get<features::Fights>(),
                                               .Use = table.Get<features::ItemUse>(),
                                               .Things = table.Get<features::Bag>(),
                                               .Scrolls = table.Get<features::Scrolls>(),
                                               .PickUps = table.Get<features::PickUps>(),
                                               .Gathering = table.Get<features::PetPickUp>(),
                                               .Pets = table.Get<features::PetOrders>(),
                                               .Revival = table.Get<features::Revival>(),
                                               .Talk = table.Get<features::NpcTalk>()},
                           settings);
  // AddTown gets nothing but the table and the basics, so whatever it needs of the hunt it has to
  // find in the table: it comes after the hunt. The loop that it returns is kept for the windows.
  TownLoop& trips = AddTown(table, basics);
  table.Make<AutoPotion>("auto potion", AutoPotion::Services{.Settings = settings,
                                                             .Rights = rights,
                                                             .Own = basics.Own,
                                                             .Use = table.Get<features::ItemUse>(),
                                                             .Pets = table.Get<features::PetList>(),
                                                             .Data = basics.Data});
  // Has to run before the windows are made, since they look up the statistics and the skill plan.
  AddCompany(table, basics);
  // The skills part gets the hunt's own world, not a second one, so both see the same state of the
  // game.
  table.Make<HuntWindows>(
      "hunt windows", HuntWindows::Services{.Kit = basics.Kit,
                                            .Settings = settings,
                                            .Rights = rights,
                                            .Hunt = hunt,
                                            .Gathering = table.Get<features::PetPickUp>(),
                                            .Trips = trips,
                                            .Statistics = table.Get<HuntStatistics>(),
                                            .Learning = table.Get<SkillPlan>(),
                                            .Sheet = table.Get<features::CharacterSheet>(),
                                            .Skills = {.Data = basics.Data,
                                                       .Own = basics.Own,
                                                       .Things = table.Get<features::Bag>(),
                                                       .World = hunt.World(),
                                                       .Info = table.Get<features::SkillInfo>()}});
}

}  // namespace automation
