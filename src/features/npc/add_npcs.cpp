/*
 * Builds the features around talks with NPCs and ties them together. The talk and the menu are
 * made first, because the later ones hold references to both; repairs come before the shop, and
 * the shop before the trade with pets, for the same reason. Features of other areas, such as the
 * bag and the stall, are fetched and not made here, so they are expected in the table already.
 * What the talk, the transfers and the tidying need from one another is set afterwards through
 * callbacks.
 */
#include "engine/core/engine.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/items/bag.h"
#include "features/items/bag_transfers.h"
#include "features/items/tidying.h"
#include "features/npc/custom_lines.h"
#include "features/npc/destinations.h"
#include "features/npc/fortress_desk.h"
#include "features/npc/gate_talk.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "features/npc/open_market.h"
#include "features/npc/pet_sale.h"
#include "features/npc/repairs.h"
#include "features/npc/shop.h"
#include "features/npc/storage.h"
#include "features/npc/trade_goods.h"
#include "features/npc/trade_lines.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_bar.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_page.h"
#include "features/players/player_stall.h"
#include "features/targets/own_side.h"
#include "features/trade/silk_prices.h"
#include "net/guard/guard_values.h"

namespace features {

namespace {

// What a merchant takes from pets, and what carts bring him.
void AddPetTrade(FeatureTable& table, const Basics& basics) {
  // The talk and the shop are fetched from the table instead of being passed in, so this may run
  // only after both have been made. The named fields must keep the order in which Services
  // declares them, or it doesn't compile.
  table.Make<PetSale>("sale of pets", PetSale::Services{.Kit = basics.Kit,
                                                        .Keys = basics.Engine.Inputs(),
                                                        .Own = basics.Own,
                                                        .Tables = basics.Tables,
                                                        .Pets = table.Get<PetList>(),
                                                        .Servants = table.Get<OwnServants>(),
                                                        .Bar = table.Get<PetBar>(),
                                                        .Talk = table.Get<NpcTalk>(),
                                                        .Store = table.Get<Shop>()});
  // Works with the same pet list, talk and shop as the sale of pets above, so both see one state.
  table.Make<TradeGoods>("trade goods", TradeGoods::Services{.Kit = basics.Kit,
                                                             .Own = basics.Own,
                                                             .Tables = basics.Tables,
                                                             .Pets = table.Get<PetList>(),
                                                             .Page = table.Get<PetPage>(),
                                                             .Talk = table.Get<NpcTalk>(),
                                                             .Menu = table.Get<NpcMenu>(),
                                                             .Store = table.Get<Shop>()});
}

}  // namespace

void AddNpcs(FeatureTable& table, const Basics& basics) {
  auto& talk = table.Make<NpcTalk>("talks", basics.Kit);
  auto& stall = table.Get<PlayerStall>();
  // The talk is made with the kit alone and gets its link to the stall here, as callbacks. They
  // hold the stall by reference, so it must live as long as the talk may call them.
  talk.MayVisit = [&stall] { return stall.MayVisit(); };
  talk.AtStall = [&stall](std::uint32_t keeper) { stall.EnterStall(keeper); };
  // The talk goes in by reference: whoever gets the menu and the talk below works with this very
  // pair.
  auto& menu = table.Make<NpcMenu>("npc menu", basics.Kit, basics.Data, basics.Own, talk);
  auto& bag = table.Get<Bag>();
  // Has to come before the shop, which takes it as Mends.
  auto& repairs = table.Make<Repairs>("repairs", basics.Kit, basics.Own, basics.Tables, talk, menu);
  // The side is the same one that the destinations get further down, where it decides whose
  // fortress it is and so the tax.
  table.Make<Shop>("shop", Shop::Services{.Kit = basics.Kit,
                                          .Data = basics.Data,
                                          .Own = basics.Own,
                                          .Side = table.Get<OwnSide>(),
                                          .Talk = talk,
                                          .Menu = menu,
                                          .Mends = repairs,
                                          .Bag = bag});
  auto& transfers = table.Get<BagTransfers>();
  auto& tidying = table.Get<Tidying>();
  // Both get the same question, and it is asked anew at each use: the answer is the NPC of that
  // moment, not the one at setup. Without it the bag's features would have no way here to learn
  // whose storage is meant.
  transfers.Keeper = tidying.Keeper = [&talk] { return talk.NpcId(); };
  // Takes the transfers and the tidying whose Keeper has just been set, so the storage and those
  // two speak of the same NPC.
  table.Make<Storage>("storage", Storage::Services{.Kit = basics.Kit,
                                                   .Data = basics.Data,
                                                   .Own = basics.Own,
                                                   .Guard = table.Get<net::GuardValueTable>(),
                                                   .Talk = talk,
                                                   .Menu = menu,
                                                   .Bag = bag,
                                                   .Transfers = transfers,
                                                   .Tidy = tidying});
  table.Make<GateTalk>(
      "gate talk",
      GateTalk::Services{
          .Kit = basics.Kit, .Data = basics.Data, .Own = basics.Own, .Talk = talk, .Menu = menu});
  // Its constructor registers its offers and a page with the menu at once, so the menu has to be
  // ready by now.
  table.Make<Destinations>("destinations", Destinations::Services{.Kit = basics.Kit,
                                                                  .Data = basics.Data,
                                                                  .Own = basics.Own,
                                                                  .Tables = basics.Tables,
                                                                  .Side = table.Get<OwnSide>(),
                                                                  .Talk = talk,
                                                                  .Menu = menu});
  table.Make<FortressDesk>("fortress desk", basics.Kit, basics.Data, talk, menu);
  // Takes the menu before the talk, while the desk above and the custom lines below take the talk
  // first.
  table.Make<TradeLines>("trade lines", menu, talk, basics.Data, basics.Messages);
  // This one too hooks into the menu while it is constructed, by adding a source of rows.
  table.Make<NpcCustomLines>("custom lines", talk, menu);
  // Shares the guard values with the storage, and the prices in silk come from a feature made
  // elsewhere.
  table.Make<OpenMarket>("market",
                         OpenMarket::Services{.Kit = basics.Kit,
                                              .Data = basics.Data,
                                              .Tables = basics.Tables,
                                              .Messages = basics.Messages,
                                              .Silk = table.Get<SilkPrices>(),
                                              .Talk = talk,
                                              .Menu = menu,
                                              .Guard = table.Get<net::GuardValueTable>()});
  // Stays at the end, or at least after the shop, which it looks up in the table.
  AddPetTrade(table, basics);
}

}  // namespace features
