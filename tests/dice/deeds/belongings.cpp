/*
 * Handles what he wears and carries: clothes, stacks, gold and weapon sets. A deed picks something
 * that fits out of his inventory, and where there is nothing it may order it by chat and leave the
 * rest to a later call. What he picks is copied before he acts, because the inventory changes
 * under it, and the copy goes into a check that compares it with his things afterwards. Bag and
 * worn things share one list and are told apart by slot, with worn ones below FirstBagSlot.
 */
#include <fmt/format.h>

#include "dice/deeds.h"
#include "dice/own_things.h"
#include "dice/typing.h"
#include "engine/gui/gui_system.h"
#include "features/items/bag.h"
#include "features/items/weapon_sets.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/panels/weapon_sets/weapon_sets_panel.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/inventory/inventory_window.h"
#include "hud/windows/weapon_sets/weapon_set_box.h"
#include "world/entities/entity_lookups.h"

namespace dice {
namespace {

using Item = net::InventoryItem;

constexpr int Stack = 50;  // of plain things

const gamedata::ObjectRow* RowOf(Player& player, std::uint32_t thing) {
  return player.Get<gamedata::GameDataContext>().Data().ObjectById(thing);
}

// A tap in the bag means that he wears it, or doesn't any more.
bool MayChange(Player& player) {
  // With another window open to take things, the same tap would send the item there. The free slot
  // is needed for whatever has to come off.
  return HasFreeHands(player) && net::FirstFreeSlot(player.Own()) &&
         !player.Get<features::Bag>().Targets.FindOpen();
}

int WornAt(Player& player, const Item& item) {
  const gamedata::ObjectRow* row = RowOf(player, item.RefId);
  // Gives -1 for unknown things, for what isn't an item and for costumes. Callers compare it with
  // real slots, so those drop out by themselves.
  return row && row->AsItem() && !row->IsCostume() ? row->AsItem()->Slot : -1;
}

bool PutOn(Player& player) {
  constexpr const char* Clothes[] = {"!give 71 1",    "!give 251 1",  "!give 107 1", "!give 143 1",
                                     "!give 215 1 3", "!give 3632 1", "!give 1805 2"};
  if (!MayChange(player)) return false;
  std::vector<Item> fits;
  for (const Item& item : player.Own().Inventory) {
    const int slot = item.Slot >= net::FirstBagSlot ? WornAt(player, item) : -1;
    const gamedata::ObjectRow* row = RowOf(player, item.RefId);
    // The order matters: a slot of 0 or more means that the row was found, so its level may be
    // read after it.
    if (slot >= 0 && row->Level <= player.Own().Level && !rules::IsLaidOut(player.Own(), item.Slot))
      fits.push_back(item);
  }
  // Now and then new clothes are ordered although something fits, so that the choice keeps
  // growing. An empty list ends up in the same branch.
  const Item* any = player.OneIn(8) ? nullptr : player.Any(fits);
  if (!any) {
    player.Say(*player.Any(Clothes));
    return true;
  }
  player.With = fmt::format("{} out of slot {}", any->RefId, any->Slot);
  player.Get<features::Bag>().RouteItemToOpenWindow(*any);
  player.Sees.Expect(
      fmt::format("He puts on {}", any->RefId),
      [own = OwnThings(player.Sees), thing = *any, slot = WornAt(player, *any)] {
        // Sort and plus level must both match, as another piece of the same sort may have been
        // worn before.
        const auto is = [&](const Item* there) {
          return there && there->RefId == thing.RefId && there->PlusLevel == thing.PlusLevel;
        };
        // A ring may end up on either hand, so for the first ring slot the second counts as well.
        return is(own.At(slot)) || (slot == net::FirstRingSlot && is(own.At(net::SecondRingSlot)));
      });
  return true;
}

bool TakeOff(Player& player) {
  if (!MayChange(player)) return false;
  std::vector<Item> worn;
  // Everything below FirstBagSlot is on his body.
  for (const Item& item : player.Own().Inventory)
    if (item.Slot < net::FirstBagSlot) worn.push_back(item);
  const Item* any = player.Any(worn);
  if (!any) return false;
  player.With = fmt::format("{} from {}", any->RefId, any->Slot);
  player.Get<features::Bag>().RouteItemToOpenWindow(*any);
  const OwnThings own(player.Sees);
  player.Sees.Expect(fmt::format("He takes off {}, and has it in his bag", any->RefId),
                     [own, thing = *any, had = own.Count(any->RefId)] {
                       // An empty slot alone could also mean that the thing is lost, so the bag
                       // must hold one more of it, too.
                       return !own.At(thing.Slot) && own.Count(thing.RefId) == had + 1;
                     });
  return true;
}

// By the button of its tip, and a number.
bool Split(Player& player) {
  if (!HasFreeHands(player) || !net::FirstFreeSlot(player.Own())) return false;
  // At least two are needed, or there is nothing to split. With none found the call still counts
  // as done.
  const Item* found = PlainThing(player, 2);
  if (!found) return true;
  const Item stack = *found;
  // The upper end isn't rolled, so something is left on both sides: 5 may become 3 and 2, but not
  // 0 and 5.
  const int part = player.Dice.Integer(1, stack.Count);
  // The new stack is expected in the first free slot, so this is read before the split fills it.
  const int to = *net::FirstFreeSlot(player.Own());
  player.With = fmt::format("{} of {} in slot {}", part, stack.Count, stack.Slot);
  // This opens the box for the amount, which then has to be filled before it is confirmed.
  player.Hud().Inventory->SplitItem(stack);
  player.Hud().StoreBox->FillAmounts(0, part);
  player.Hud().StoreBox->ConfirmAmount();
  // Both stacks are checked with their exact counts: 2 out of 5 must leave 3 in the old slot and 2
  // in the new one.
  player.Sees.Expect(fmt::format("He splits {}", player.With), [own = OwnThings(player.Sees), stack,
                                                                part, to] {
    return own.Has(stack.RefId, stack.Slot, stack.Count - part) && own.Has(stack.RefId, to, part);
  });
  return true;
}

// With a finger, from slot to slot: equal things are joined, others change places.
bool Carry(Player& player) {
  if (!HasFreeHands(player)) return false;
  if (!player.Hud().Inventory->IsOpen()) return player.Hud().OpenWindowByName("Inventory");
  const Item* found = PlainThing(player);
  if (!found) return true;
  const Item thing = *found;
  const int to = player.Dice.Integer(net::FirstBagSlot, player.Own().BagSize);
  const auto point = [&player](int slot) {
    return player.Engine().Interface().PointOn(
        player.Hud(), engine::GuiId("slot", static_cast<std::uint64_t>(slot)).In("Inventory"));
  };
  const auto from = point(thing.Slot), end = point(to);
  // Dropping a thing on its own slot does nothing to check, and a slot whose thing is laid out
  // can't take part.
  if (!from || !end || to == thing.Slot || rules::IsLaidOut(player.Own(), to)) return false;
  const OwnThings own(player.Sees);
  // For an empty target a default Item stands in, so the check below can treat all cases alike.
  const Item there = own.At(to) ? *own.At(to) : Item();
  const bool joins = there.RefId == thing.RefId;
  // Things of one sort that may not be joined, or a target that is already full, would give
  // neither a join nor a swap.
  if (joins && (!net::Joins(thing, there) || there.Count == Stack)) return false;
  player.With = fmt::format("{} from slot {} to {}", thing.RefId, thing.Slot, to);
  player.Drag(*from, *end);
  player.Sees.Expect("He carries " + player.With, [own, thing, there, joins, to] {
    // 30 carried onto 40 make 70: 50 lie in the target and the other 20 stay behind, so the old
    // slot keeps the same sort. 10 onto 20 make 30, and the old slot is empty. With different
    // things the old slot holds what lay in the target, or nothing if that was empty.
    const int whole = thing.Count + (joins ? there.Count : 0), lies = std::min(whole, Stack);
    const Item* left = own.At(thing.Slot);
    const std::uint32_t other = whole > lies ? thing.RefId : joins ? 0 : there.RefId;
    return own.Has(thing.RefId, to, lies) && (left ? left->RefId : 0) == other;
  });
  return true;
}

bool DropPlain(Player& player) {
  if (!HasFreeHands(player)) return false;
  const Item* found = PlainThing(player);
  if (!found) return true;
  const Item thing = *found;
  player.With = fmt::format("{} out of slot {}", thing.RefId, thing.Slot);
  // Opens a question, which the next line answers; without that nothing would be dropped.
  player.Hud().Inventory->DropToGround(thing);
  player.Hud().Questions.Confirm();
  player.Sees.Expect(
      "He drops " + player.With, [own = OwnThings(player.Sees), &see = player.Sees, thing] {
        bool lies = false;
        see.Client.Get<app::SessionOwner>().Registry()->Entities.Each([&](const auto& one) {
          // Looks through all entities for an item of the same sort on the ground. One may have
          // lain there before, so the emptied slot is required as well.
          lies |= one.Kind() == net::EntityKind::Item && one.Spawn.RefId == thing.RefId;
        });
        return lies && !own.At(thing.Slot);
      });
  return true;
}

bool DropGold(Player& player) {
  // At least 10 gold covers whatever the roll below gives.
  if (!player.Hud().Inventory->MayDropGold() || player.Hud().Inventory->StoresGold() ||
      player.Own().Gold < 10 || !HasFreeHands(player))
    return false;
  const int gold = player.Dice.Integer(1, 10);
  player.With = fmt::format("{}", gold);
  player.Sees.ExpectAsk<net::ItemMove>(
      fmt::format("He drops {} gold", gold), [gold](const net::ItemMove& ask) {
        // The amount is compared as well as the kind, so a wrong number out of the box is noticed.
        return ask.Kind == net::MoveKind::DropGold && ask.Gold == static_cast<std::uint64_t>(gold);
      });
  player.Hud().Inventory->DropGold();
  // With a screen, half of the calls type the number and confirm by keyboard; the others fill in
  // the same box directly. Both ways have to lead to the same request.
  if (player.HasScreen() && player.OneIn(2)) {
    TypeLine(player, player.With, 0.2);
    TypeLine(player, "", 0.6);  // to the question whether he means it
    return true;
  }
  player.Hud().StoreBox->FillAmounts(0, gold);
  player.Hud().StoreBox->ConfirmAmount();
  player.Hud().Questions.Confirm();
  return true;
}

bool TakesShield(Player& player, std::uint32_t weapon) {
  const gamedata::ObjectRow* row = weapon != 0 ? RowOf(player, weapon) : nullptr;
  // An empty hand or an unknown weapon leaves room for a shield; otherwise the kind of weapon
  // decides.
  return !row || net::ShieldAllowedWith(row->AsItem()->WeaponKind);
}

// Drags a weapon onto a set's button, then a shield, where that isn't for both hands.
bool FillWeaponSet(Player& player, int set) {
  constexpr const char* Weapons[] = {"!give 71 1", "!give 107 1", "!give 215 1"};
  hud::WeaponSet wanted = player.Get<features::WeaponSets>().Sets().At(set);
  // A shield is looked for only when the set has a weapon, lacks a shield and the weapon leaves a
  // hand free. In all other cases a weapon is chosen, also to replace the one in the set.
  const bool shield =
      wanted.Weapon != 0 && wanted.Shield == 0 && TakesShield(player, wanted.Weapon);
  std::vector<Item> arms;
  for (const Item& item : player.Own().Inventory)
    if (item.Slot >= net::FirstBagSlot &&
        WornAt(player, item) == (shield ? net::ShieldSlot : net::WeaponSlot) &&
        RowOf(player, item.RefId)->Level <= player.Own().Level)
      arms.push_back(item);
  const Item* any = player.Any(arms);
  if (!any) {
    player.Say(shield ? "!give 251 1" : *player.Any(Weapons));
    return true;
  }
  if (shield)
    wanted.Shield = any->RefId;
  else
    wanted = {any->RefId, TakesShield(player, any->RefId) ? wanted.Shield : 0};
  player.Hud().WeaponSets->StoreDroppedInSet(
      set, {.From = hud::DragSource::BagItem, .Item = *any, .Slot = any->Slot});
  player.With = fmt::format("{}: {} and {}", set, wanted.Weapon, wanted.Shield);
  player.Sees.Expect("He makes up weapon set " + player.With, [&see = player.Sees, set, wanted] {
    return see.Client.Get<features::WeaponSets>().Sets().At(set) == wanted;
  });
  return true;
}

// Whatever a set holds, both hands hold after a tap on it.
bool ChangeWeapons(Player& player) {
  if (!MayChange(player)) return false;
  const int set = player.Dice.Integer(0, hud::WeaponSetStore::Count);
  const hud::WeaponSet wanted = player.Get<features::WeaponSets>().Sets().At(set);
  const OwnThings own(player.Sees);
  // Holds its own copy of own, so it can be handed on to the check below. An empty hand gives 0,
  // the same as an empty place in a set.
  const auto held = [own](int slot) { return own.At(slot) ? own.At(slot)->RefId : 0; };
  player.With = fmt::format("{}: {} and {}", set, wanted.Weapon, wanted.Shield);
  const bool lacksShield = wanted.Shield == 0 && TakesShield(player, wanted.Weapon);
  // An empty set has to be filled first. One that lacks a possible shield is worked on half of the
  // time, a complete one only one time in twelve.
  if (wanted.Empty() || player.OneIn(lacksShield ? 2 : 12)) return FillWeaponSet(player, set);
  if (player.OneIn(12)) {
    // With no weapon in hand there is nothing to keep.
    if (held(net::WeaponSlot) == 0) return false;
    player.Hud().WeaponSetBox->Save(set);
    player.Sees.Expect("He keeps what his hands hold as set " + player.With,
                       [&see = player.Sees, set, weapon = held(net::WeaponSlot)] {
                         return see.Client.Get<features::WeaponSets>().Sets().At(set).Weapon ==
                                weapon;
                       });
    return true;
  }
  // Orders at most one missing thing per call, the weapon before the shield. What he already holds
  // doesn't count as missing, though it isn't in the bag.
  for (const std::uint32_t thing : {wanted.Weapon, wanted.Shield}) {
    if (thing != 0 && RowOf(player, thing)->Level > player.Own().Level) return false;
    if (thing == 0 || own.Count(thing) > 0 || held(net::WeaponSlot) == thing ||
        held(net::ShieldSlot) == thing)
      continue;
    player.Say(fmt::format("!give {} 1", thing));
    return true;
  }
  const auto at = player.Engine().Interface().PointOn(
      player.Hud(), engine::GuiId("set", static_cast<std::uint64_t>(set)).In("WeaponSets"));
  // A set with a shield but no weapon isn't tapped.
  if (!at || (wanted.Weapon == 0 && wanted.Shield != 0)) return false;
  player.Tap(*at);
  player.Sees.Expect(
      "He takes set " + player.With + " into his hands",
      [held, wanted] {
        // A set without a shield says nothing about the other hand, so that is checked only when a
        // shield is wanted.
        return held(net::WeaponSlot) == wanted.Weapon &&
               (wanted.Shield == 0 || held(net::ShieldSlot) == wanted.Shield);
      },
      5);
  return true;
}

constexpr Deed Rows[] = {{"put on", 10, PutOn},
                         {"take off", 4, TakeOff},
                         {"split", 4, Split},
                         {"carry", 16, Carry},
                         {"drop it", 4, DropPlain},
                         {"drop gold", 2, DropGold},
                         {"change weapons", 24, ChangeWeapons}};

}  // namespace

// The span only points at the table, which has static storage, so it stays valid after the call.
std::span<const Deed> BelongingDeeds() {
  return Rows;
}

}  // namespace dice
