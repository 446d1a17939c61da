/*
 * Works the quick slots by dragging and tapping, and makes the automatic drinking necessary. The
 * places of the bar are turned into slots by the page shown, and into points on the screen by the
 * window they are drawn in. Each drag or tap is followed by a check that reads his own things
 * again later, against records copied beforehand. Drinking is built up over calls: he gets the
 * draught, opens the bag, drags the draught onto the bar, and taps it when a later call picks the
 * same one.
 */
#include <fmt/format.h>

#include "app/world/world_hud.h"
#include "automation/hunt/hunt_settings.h"
#include "dice/deeds.h"
#include "dice/own_things.h"
#include "engine/gui/gui_system.h"
#include "features/items/item_use.h"
#include "features/npc/npc_talk.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/windows/inventory/inventory_window.h"
#include "net/records/item_use.h"
#include "net/records/quick_slots.h"

namespace dice {
namespace {

using Item = net::InventoryItem;

// Places 0 to 3 are drawn in a window of their own, so this number decides which window a place is
// looked for in.
constexpr int DraughtSlots = 4;

std::optional<engine::Vec2> PointOf(Player& player, int place) {
  const engine::GuiId id(
      "slot", static_cast<std::uint64_t>(net::SlotAtPlace(place, player.Hud().Quick->Page())));
  return player.Engine().Interface().PointOn(
      player.Hud(), id.In(place < DraughtSlots ? "DraughtSlots" : "QuickSlots"));
}

// The slot number is left out on purpose: contents are compared between different slots, where it
// would differ.
bool IsSame(const net::QuickSlotRecord& one, const net::QuickSlotRecord& other) {
  return one.Kind == other.Kind && one.Value == other.Value;
}

// One's place is the other's then.
bool SwapSlots(Player& player) {
  if (!HasFreeHands(player)) return false;
  const auto& bar = player.Own().QuickSlots;
  const int page = player.Hud().Quick->Page();
  // Both ends come from the same group, so draughts change places only with draughts, and the rest
  // among themselves.
  const bool draughts = player.OneIn(2);
  const auto any = [&] {
    return draughts ? player.Dice.Integer(0, DraughtSlots)
                    : player.Dice.Integer(DraughtSlots, hud::QuickSlotBar::Places);
  };
  const int from = any(), to = any();
  const auto begin = PointOf(player, from), end = PointOf(player, to);
  // Read before the drag, as the check needs both old contents.
  const auto was = net::RecordOf(bar, net::SlotAtPlace(from, page)),
             there = net::RecordOf(bar, net::SlotAtPlace(to, page));
  // An empty source has nothing to drag, but an empty target is fine: the slots then swap a thing
  // for nothing.
  if (!begin || !end || from == to || was.Kind == 0) return false;
  player.With = fmt::format("{} to {}", was.Slot, there.Slot);
  player.Drag(*begin, *end);
  player.Sees.Expect("Quick slot " + player.With + " changes places",
                     [&see = player.Sees, own = OwnThings(player.Sees), was, there] {
                       if (see.Client.Get<features::NpcTalk>().NpcRef() != 0)
                         return true;  // a talk hides the bar
                       // Crosswise: if slot 1 held a draught and slot 3 was empty, then 3 must
                       // hold the draught and 1 must be empty.
                       return IsSame(net::RecordOf(own.Own().QuickSlots, there.Slot), was) &&
                              IsSame(net::RecordOf(own.Own().QuickSlots, was.Slot), there);
                     });
  return true;
}

bool EmptySlot(Player& player) {
  if (!HasFreeHands(player)) return false;
  // A point out in the world. If a window covers it, the drop would land there instead of emptying
  // the slot, which is why IsClaimed is asked below.
  constexpr engine::Vec2 Land{640, 300};
  const int place = player.Dice.Integer(0, hud::QuickSlotBar::Places);
  const int slot = net::SlotAtPlace(place, player.Hud().Quick->Page());
  const auto begin = PointOf(player, place);
  if (!begin || net::RecordOf(player.Own().QuickSlots, slot).Kind == 0 ||
      player.Engine().Interface().IsClaimed(Land))
    return false;
  player.With = fmt::format("{}", slot);
  player.Drag(*begin, Land);
  player.Sees.Expect("He empties quick slot " + player.With, [own = OwnThings(player.Sees), slot] {
    return net::RecordOf(own.Own().QuickSlots, slot).Kind == 0;
  });
  return true;
}

// Out of the bag onto the bar, and drinks it there.
bool DrinkFromBar(Player& player) {
  if (!HasFreeHands(player)) return false;
  constexpr std::uint32_t Draughts[] = {61401, 61411, 61421, 61431};
  const std::uint32_t draught = *player.Any(Draughts);
  const OwnThings own(player.Sees);
  // Looks for the draught on the bar first. The first slot that holds it and can be reached is
  // tapped; the steps below this loop are only for when there is none.
  for (int place = 0; place < DraughtSlots; ++place) {
    const int slot = net::SlotAtPlace(place, 0);
    const auto record = net::RecordOf(player.Own().QuickSlots, slot);
    const Item* item = net::ThingOf(player.Own(), record);
    const auto at = PointOf(player, place);
    if (!item || !at || item->RefId != draught) continue;
    const auto& row = *player.Get<gamedata::GameDataContext>().Data().ObjectById(draught);
    // Found, but not to be drunk now: he declines instead of putting a second one on the bar. A
    // wait still running would also make the check below pass without a drink.
    if (player.Own().LifeState == 2 || player.Get<features::ItemUse>().Busy() ||
        rules::IsLaidOut(player.Own(), item->Slot) || player.Hud().Quick->WaitOf(row).Left > 0)
      return false;
    player.With = fmt::format("{} in slot {}", draught, slot);
    player.Tap(*at);
    player.Sees.Expect("He drinks " + player.With,
                       [&see = player.Sees, row = &row, own, draught, had = own.Count(draught)] {
                         // He may have drunk another one by himself a moment before.
                         return own.Count(draught) < had ||
                                see.Client.Get<app::WorldHud>().Kit().Quick->WaitOf(*row).Left > 0;
                       });
    return true;
  }
  // Orders nine and stops there, since they have to arrive before they can be dragged.
  if (own.Count(draught) == 0) {
    player.Say(fmt::format("!give {} 9", draught));
    return true;
  }
  if (!player.Hud().Inventory->IsOpen()) return player.Hud().OpenWindowByName("Inventory");
  // Find can be dereferenced only because the count above wasn't zero; keep that test in front.
  const Item& item = *std::ranges::find(player.Own().Inventory, draught, &Item::RefId);
  const auto from = player.Engine().Interface().PointOn(
      player.Hud(), engine::GuiId("slot", item.Slot).In("Inventory"));
  const int place = player.Dice.Integer(0, DraughtSlots);
  const auto to = PointOf(player, place);
  // A thing that is laid out is bound elsewhere and isn't dragged.
  if (!from || !to || rules::IsLaidOut(player.Own(), item.Slot)) return false;
  player.With = fmt::format("puts {} there", draught);
  player.Drag(*from, *to);
  player.Sees.Expect(
      "He puts a draught into a quick slot", [own, draught, slot = net::SlotAtPlace(place, 0)] {
        // Goes through the slot's record to the thing it stands for, so a record that leads to
        // nothing doesn't pass.
        const Item* there = net::ThingOf(own.Own(), net::RecordOf(own.Own().QuickSlots, slot));
        return there && there->RefId == draught;
      });
  return true;
}

// Says when he wants to drink by himself, and of what; then he needs it. Some have nothing left of
// one kind.
bool GetThirsty(Player& player) {
  // The 0 in front is a choice like the others. Index 1 is used further down as the draught to be
  // given, so the order matters.
  constexpr std::uint32_t Reds[] = {0, 61401, 61402, 61404}, Blues[] = {0, 61411, 61412};
  auto& settings = player.Get<automation::HuntSettings>();
  if (!player.Hud().Chat || player.Own().LifeState == 2) return false;
  // Changes a copy and hands it back whole, so that settings other than those for potions stay as
  // they were.
  automation::MacroSettings macro = settings.Macro();
  macro.Potion.On = !player.OneIn(8);
  macro.Potion.Hp = !player.OneIn(6);
  macro.Potion.Mp = !player.OneIn(6);
  macro.Potion.Cure = !player.OneIn(6);
  macro.Potion.HpPercent = player.Dice.Integer(20, 90);
  macro.Potion.MpPercent = player.Dice.Integer(20, 90);
  macro.Potion.HpItem = *player.Any(Reds);
  macro.Potion.MpItem = *player.Any(Blues);
  settings.AdoptMacroSettings(macro);
  player.With = macro.Potion.ToText();
  if (player.OneIn(3) && HasFreeHands(player)) {
    const std::uint32_t gone = player.OneIn(2) ? 61401 : 61411;
    // A copy of the bag, because dropping things may change the inventory while the loop still
    // runs over it.
    const std::vector<Item> bag = player.Own().Inventory;
    for (const Item& item : bag)
      if (item.Slot >= net::FirstBagSlot && item.RefId / 10 == gone / 10) {
        player.Hud().Inventory->DropToGround(item);
        // Dropping asks first; each question is answered before the next thing is dropped.
        player.Hud().Questions.Confirm();
      }
  } else {
    player.Say(fmt::format("!give {} 3", player.OneIn(2) ? Reds[1] : Blues[1]));
  }
  // Comes last, when the settings are in force and the draughts are ordered or gone. Multiplying
  // before dividing keeps small numbers right: 7 gives 56 / 10 = 5, where 7 / 10 * 8 would give 0.
  player.Say(player.OneIn(4) ? std::string("!state poison 20")
                             : fmt::format("!hurt {}", player.Own().MaxHp * 8 / 10));
  return true;
}

constexpr Deed Rows[] = {{"swap quick slots", 12, SwapSlots},
                         {"empty a quick slot", 2, EmptySlot},
                         {"drink from the bar", 16, DrinkFromBar},
                         {"get thirsty", 4, GetThirsty}};

}  // namespace

std::span<const Deed> BarDeeds() {
  return Rows;
}

}  // namespace dice
