/*
 * Plays his errands in town: he talks to people, picks lines, buys, sells, buys back, answers
 * whatever question or amount box is open, and sets how the hunt sends him home. One errand is
 * spread over several deeds: Talk opens a window, ChooseLine leads on to a store, PressGood or
 * SellThing brings up a price, and Confirm or ConfirmAmount may end it. Each step asks only
 * whether its window is open, so they can come in any order and mix with other deeds.
 */
#include <fmt/format.h>

#include "automation/hunt/hunt_settings.h"
#include "dice/deeds.h"
#include "features/items/bag.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/npc/npc_window.h"
#include "hud/windows/store/store_window.h"

namespace dice {
namespace {

bool Talk(Player& player) {
  // Three times out of four an open window is left alone, so that ChooseLine gets to use it before
  // he turns to somebody else.
  if (player.Hud().Npc->Open && !player.OneIn(4)) return false;
  const std::uint32_t who = player.Anybody([](const world::EntityRecord& one) {
    return one.Kind() == net::EntityKind::Npc || one.Kind() == net::EntityKind::Gate;
  });
  if (who == 0) {
    // With nobody to talk to in reach he goes to town, but only one time in three, as he may have
    // something else to do where he is.
    if (!player.Hud().Chat || !player.OneIn(3)) return false;
    player.GoToTown();
    return true;
  }
  player.With = player.Registry().Entities.Find(who)->CodeName;
  player.Registry().Taps.TapEntity(who, {.Point = {640, 360}});
  return true;
}

bool ChooseLine(Player& player) {
  hud::NpcWindow& window = *player.Hud().Npc;
  const auto lines = window.NpcOptionLabels();
  if (!window.Open || lines.empty()) return false;
  // Integer leaves out its upper end, or lines[line] would reach past the last label. With 4 lines
  // it gives 0 to 3; the check for an empty list above keeps the range valid.
  const int line = player.Dice.Integer(0, static_cast<int>(lines.size()));
  player.With = lines[static_cast<std::size_t>(line)];
  return window.PressOptionAt(line);
}

bool PressGood(Player& player) {
  hud::StoreWindow& store = *player.Hud().Store;
  if (!store.Open) return false;
  const int slot = player.Dice.Integer(0, 12);
  player.With = fmt::format("slot {}", slot);
  store.PressGood(slot);
  return true;
}

// Most go through with it; some leave it to whoever confirms amounts.
void AgreeToPrice(Player& player) {
  player.SayYes();
  // The box is looked at after the yes, since a question may stand before it. One time in four it
  // stays open for ConfirmAmount, which may also close it.
  if (hud::StoreAmountBox& box = *player.Hud().StoreBox; box.Open && !player.OneIn(4))
    box.ConfirmAmount();
}

bool SellThing(Player& player) {
  // Nothing is drawn while the store is closed: the bag would send the thing wherever else is
  // open, and that wouldn't be a sale.
  const net::InventoryItem* thing = player.Hud().Store->Open ? player.Thing() : nullptr;
  if (!thing) return false;
  player.Get<features::Bag>().RouteItemToOpenWindow(net::InventoryItem(*thing));
  AgreeToPrice(player);
  return true;
}

// Out of the last tab, where it lies.
bool BuyBack(Player& player) {
  hud::StoreWindow& store = *player.Hud().Store;
  if (!store.Open) return false;
  const auto sold = store.Sold();
  const auto* thing = player.Any(sold);
  if (!thing) return false;
  player.With = fmt::format("{} in slot {}", thing->Thing.RefId, thing->Thing.Slot);
  // Set before the press, because PressGood gets only a slot and not the page. The sold things lie
  // one past the ordinary tabs: with 3 of them, pages 0 to 2 sell and page 3 buys back.
  store.Page = static_cast<int>(store.Tabs().size());
  store.PressGood(thing->Thing.Slot);
  AgreeToPrice(player);
  return true;
}

bool Confirm(Player& player) {
  // What he still types is the answer to this one, not to the next.
  if (!player.Hud().Questions.BoxShown() || !player.HasFreeHands()) return false;
  player.With = player.Hud().Questions.BoxText();
  // One time in four he closes the box without a yes, so that refusing is played too.
  player.OneIn(4) ? player.Hud().Questions.CloseBox() : player.SayYes();
  return true;
}

bool ConfirmAmount(Player& player) {
  hud::StoreAmountBox& box = *player.Hud().StoreBox;
  if (!box.Open) return false;
  player.With = fmt::format("{}", box.Value());
  player.OneIn(5) ? box.Close() : box.ConfirmAmount();
  return true;
}

// As the hunt's window has it set.
bool PlanTrips(Player& player) {
  auto& settings = player.Get<automation::HuntSettings>();
  // Changed as a copy and adopted as a whole, so settings that aren't drawn here keep their
  // values.
  automation::TownLoopSettings town = settings.Town();
  town.On = !player.OneIn(5);
  town.FreeSlots = player.Dice.Integer(0, 30);
  // Drawn as a number below 1 << 17, so any mix of the lowest 17 bits can come up, none included.
  // The report shows both masks in hex.
  town.Sells = static_cast<std::uint64_t>(player.Dice.Integer(0, 1 << 17));
  town.Stores = static_cast<std::uint64_t>(player.Dice.Integer(0, 1 << 17));
  town.Buys[0].Count = player.Dice.Integer(0, 400);
  player.With = fmt::format("{} free {} sells {:x} stores {:x}", town.On ? "on" : "off",
                            town.FreeSlots, town.Sells, town.Stores);
  settings.Adopt(std::move(town));
  return true;
}

constexpr Deed Rows[] = {{"confirm an amount", 60, ConfirmAmount},
                         {"plan trips", 3, PlanTrips},
                         {"talk", 12, Talk},
                         {"choose a line", 60, ChooseLine},
                         {"press a good", 40, PressGood},
                         {"sell a thing", 40, SellThing},
                         {"buy back", 40, BuyBack},
                         {"answer a question", 60, Confirm}};

}  // namespace

std::span<const Deed> TownDeeds() {
  return Rows;
}

}  // namespace dice
