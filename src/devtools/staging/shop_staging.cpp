/*
 * Leads the character through a visit to an NPC and his shop. The scene "-fakenpc" runs VisitNpc
 * as a routine, which talks to him, picks an option, turns the pages of the store and at last
 * hands the value of "-fakebox" to StageBox, with a pause between the steps. Sales go as an order
 * to the realm, so nothing is sold where a server is. Both scenes that can sell note the bag
 * before the sale, so that it can be put back.
 */
#include "devtools/staging/shop_staging.h"

#include <algorithm>
#include <fmt/format.h>
#include <limits>

#include "devtools/console/member_path.h"
#include "devtools/staging/own_things_staging.h"
#include "devtools/staging/pet_staging.h"
#include "engine/core/routine.h"
#include "engine/log/app_log.h"
#include "engine/platform/hex_numbers.h"
#include "engine/platform/texts.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "features/npc/shop.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/shop_table.h"
#include "hud/game_hud.h"
#include "hud/windows/store/store_window.h"
#include "hud/windows/trade/trade_info_panel.h"
#include "net/records/bag_rules.h"
#include "net/records/own_character.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace devtools {

namespace {

// Seconds.
constexpr double BeforeTalk = 4, BetweenSteps = 3;

// The pointer leads into the inventory itself, so use it only until that changes. Null when
// nothing lies in the bag, even if there are things in the slots before it.
const net::InventoryItem* FirstOfBag(const Stage& stage) {
  const auto& things = stage.Own().Inventory;
  const auto first = std::ranges::find_if(
      things, [](const net::InventoryItem& item) { return item.Slot >= net::FirstBagSlot; });
  return first == things.end() ? nullptr : &*first;
}

void HangOver(const Stage& stage, engine::Vec2 point) {
  const net::InventoryItem* item = FirstOfBag(stage);
  if (!item) return;
  hud::GameHud& hud = stage.Hud();
  hud.Drag.Hang({.From = hud::DragSource::BagItem,
                 .Item = *item,
                 .Slot = item->Slot,
                 .Icon = hud.Skin().Data().Textures().ItemIcon(item->RefId)},
                point);
}

// Page is the tab here, the member that VisitNpc sets from its second wish. GoodsPage is left as
// it is.
void PressFirstGood(const Stage& stage) {
  hud::StoreWindow& store = *stage.Hud().Store;
  store.Page = 0;
  store.PressGood(0);
}

std::string DescribeBag(const net::OwnCharacterState& own) {
  std::string bag;
  for (const net::InventoryItem& item : own.Inventory)
    bag += fmt::format("{}={}x{} ", item.Slot, item.RefId, item.Count);
  return bag;
}

std::size_t TabsOf(const Stage& stage, const gamedata::ObjectRow* npc) {
  return npc ? stage.Data().Shops->TabsOf(npc->CodeName).size() : 0;
}

// What he has sold can be bought back.
void ShowSales(const Stage& stage) {
  SellFirstThings(stage);
  hud::StoreWindow& store = *stage.Hud().Store;
  store.Page = std::numeric_limits<int>::max();  // the last one
  store.Changed();
}

// "1,0,2": the first one of the town is asked for that option, then for a tab and a page of his
// shop, or "1,s" for what he buys. Without an option he is only talked to.
engine::Routine VisitNpc(const Stage& stage, Words words) {
  // The wishes below are views into this string, so it has to live in the routine through all its
  // pauses. The words come by value for a like reason: the caller has returned long before the
  // last step.
  const std::string list = words.Value();
  const world::EntityManager& around = stage.Entities();
  const std::uint32_t id = world::FirstUniqueIdOfKind(around, net::EntityKind::Npc);
  const world::EntityRecord* npc = around.Entities.Find(id);
  if (!npc) co_return engine::LogGame("FAKENPC no NPC near");
  const std::uint32_t refId = npc->Spawn.RefId;
  stage.Entities().Taps.SelectEntity(id);
  stage.Get<features::NpcTalk>().TalkTo(id);
  engine::LogGame(fmt::format("FAKENPC talking to {}, shop tabs {}", refId,
                              TabsOf(stage, stage.Data().ObjectById(refId))));

  const std::vector<std::string_view> wishes = engine::Split(list, ',');
  // Read as hexadecimal: "10" asks for option 16. Text that is no such number ends the visit after
  // the talk.
  const auto option = engine::ParseHex<std::uint8_t>(wishes[0]);
  if (!option) co_return;
  co_await engine::Seconds(BetweenSteps);
  stage.Get<features::NpcMenu>().PickNpcTalkOption(net::TalkOption{*option});
  constexpr std::string_view Members[] = {"Page", "GoodsPage"};
  // The limit of 3 keeps i - 1 within the two Members, and a fourth wish is passed over. "1,0,2"
  // sets Page to 0 and then GoodsPage to 2; with "1,s" the one turn is ShowSales.
  for (std::size_t i = 1; i < std::min<std::size_t>(wishes.size(), 3); ++i) {
    co_await engine::Seconds(BetweenSteps);
    if (wishes[i] == "s")
      ShowSales(stage);
    else
      SetMemberByReflection(*stage.Hud().Store, Members[i - 1], wishes[i]);
  }
  co_await engine::Seconds(BetweenSteps);
  if (const auto kind = words.ValueOf("-fakebox")) StageBox(stage, *kind);
  engine::LogGame(
      fmt::format("FAKENPC bag: {}gold {}", DescribeBag(stage.Own()), stage.Own().Gold));
}

}  // namespace

// The count goes up for bag things only, because the slot is tested first. With bag things in
// slots 20, 21, 25 and 30 the order is "!sell 20 21 25"; with an empty bag it is "!sell" alone.
void SellFirstThings(const Stage& stage) {
  std::string order = "!sell";
  int sold = 0;
  for (const net::InventoryItem& item : stage.Own().Inventory)
    if (item.Slot >= net::FirstBagSlot && sold++ < 3) order += fmt::format(" {}", item.Slot);
  stage.Order(order);
}

void StageBox(const Stage& stage, std::string_view kind) {
  const engine::Vec2 screen = stage.Hud().Screen().Size;
  if (kind == "info") {
    for (const char* price : {"!price 2147 118", "!price 2148 96"}) stage.Order(price);
    stage.Get<features::NpcMenu>().ShowMenu();  // the prices close with it
    stage.Hud().TradeInfo->Open = true;
  }
  if (kind == "cart") {
    StageCart(stage);
    PressFirstGood(stage);
  }
  if (kind == "keypad") PressFirstGood(stage);
  if (const auto* item = FirstOfBag(stage); item && kind == "sell")
    stage.Get<features::Shop>().OfferItemForSale(*item);
  // The points are parts of the screen: at 1920 by 1080 this one is 864, 324 and the next about
  // 250, 432.
  if (kind == "ground") HangOver(stage, screen * engine::Vec2(0.45f, 0.3f));
  if (kind == "drag") HangOver(stage, screen * engine::Vec2(0.13f, 0.4f));
  if (kind == "slot") HangOver(stage, stage.Hud().Store->DrawnAt.Center());
}

void AddShopStaging(Stage& stage) {
  using enum app::SwitchMoment;
  const auto bought = [&stage] { return BagAsNow(stage, {net::BagKind::BuyBack}); };
  stage.Scene("-fakesold", HudBuilt, [&stage, bought] {
    TakeBack before = bought();
    SellFirstThings(stage);
    stage.Hud().Store->Sample("sold");
    return before;
  });
  stage.Scene("-fakerepair", HudBuilt, {"open Store.Sample(repair)"}, {});
  stage.Details({"-fakebox"});
  stage.Scene(
      "-fakenpc", SpawnsPlaced,
      [&stage, bought](const Words& words) {
        // The list is made from left to right, so the bag is noted before the routine starts.
        // AllOf goes the other way: the routine stops, the talk ends, and then the bag is put
        // back.
        return AllOf({bought(), [&stage] { stage.Get<features::NpcTalk>().EndTalk(); },
                      stage.Run(VisitNpc(stage, words))});
      },
      BeforeTalk);
}

}  // namespace devtools
