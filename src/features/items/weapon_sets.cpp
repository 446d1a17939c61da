/*
 * Keeps sets of weapon and shield for a character and brings them into the hands by wearing things
 * from the bag. The sets live in panel_.Sets; panel and box reach this class through callbacks,
 * and edits pass through Changed, which stores them in the preferences. A switch selects its set
 * at once and leaves in pending_ what is still open: Before while the weapon waits for its answer,
 * Shield until the weapon in hand allows it. Hear and Tick settle that by success, refusal or
 * time, and TakeBack returns to the former set.
 */
#include "features/items/weapon_sets.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "engine/preferences/preferences.h"
#include "features/check_wait.h"
#include "features/items/bag.h"
#include "features/items/moves_under_way.h"
#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/hud_kit.h"
#include "net/records/bag_rules.h"
#include "net/session/game_session.h"

namespace features {

using hud::DragSource;

WeaponSets::WeaponSets(const Basics& basics, Bag& bag)
    : basics_(basics),
      bag_(bag),
      panel_(basics.Kit, basics.Engine.Phone().Folders().AppData / "art"),
      box_(basics.Kit) {
  FillPanel();
  FillBox();
  basics.Kit.Drag.ShieldLetGo = [this](int set) {
    panel_.Sets.ClearShield(set);
    Changed();
  };
  basics.Kit.Show(panel_);
  basics.Kit.Show(box_);
}

void WeaponSets::FillPanel() {
  panel_.SwitchWeaponSet = [this](int set) { SwitchWeaponSet(set); };
  panel_.OpenWeaponSetWindow = [this](int set) { box_.OpenFor(set); };
  panel_.StoreDroppedInSet = [this](int set, const Cargo& cargo) { StoreDroppedInSet(set, cargo); };
  panel_.MayTake = [this](int set, const Cargo& cargo) { return MayTake(set, cargo); };
  panel_.IsForHands = [this](const Cargo& cargo) {
    return cargo.From == DragSource::SetShield ||
           (cargo.From == DragSource::BagItem && SlotOf(cargo.Item.RefId) >= 0);
  };
}

void WeaponSets::FillBox() {
  box_.InHands = [this] { return InHands(); };
  box_.HoldsAnything = [this](int set) { return !panel_.Sets.At(set).Empty(); };
  box_.Save = [this](int set) { SaveHands(set); };
  box_.Clear = [this](int set) {
    panel_.Sets.ClearSet(set);
    Changed();
  };
}

void WeaponSets::OnSession(net::GameSession& session) {
  moved_ = session.On<net::ItemMoved>([this](const net::ItemMoved& moved) { Hear(moved); });
}

void WeaponSets::Hear(const net::ItemMoveRecord& moved) {
  if (pending_.Before < 0) return;
  // Copied first, because TakeBack empties pending_ and the set tapped meanwhile is still to be
  // served.
  const int next = pending_.Next;
  if (!moved.Result.Done())
    TakeBack();
  else if (InHands().Weapon == panel_.Sets.At(panel_.Sets.Active()).Weapon)
    pending_.Before = -1;
  else
    return;  // something else has moved
  // Before is -1 on both ways to this line; otherwise the switch would only be queued again.
  if (next >= 0) SwitchWeaponSet(next);
}

std::string WeaponSets::Key() const {
  const net::OwnCharacterState* own = basics_.Own.OwnCharacter();
  // The sets are stored under the character's name; as long as there is no name, "-" takes its
  // place.
  return "tornvale.weaponsets." + (own && !own->Name.empty() ? own->Name : "-");
}

void WeaponSets::OnWorld(const world::Surroundings&) {
  // A switch left open from before must not act on the sets read next.
  pending_ = {};
  panel_.Sets = hud::WeaponSetStore::ParseWeaponSets(basics_.Engine.Stored().Text(Key()));
}

void WeaponSets::Changed() {
  basics_.Engine.Stored().SetText(Key(), panel_.Sets.FormatWeaponSets());
  basics_.Engine.Stored().Save();
}

hud::WeaponSet WeaponSets::InHands() const {
  const net::OwnCharacterState* own = basics_.Own.OwnCharacter();
  const auto in = [own](int slot) {
    const net::InventoryItem* item = own ? net::ItemIn(own->Inventory, slot) : nullptr;
    return item ? item->RefId : 0;
  };
  return {in(net::WeaponSlot), in(net::ShieldSlot)};
}

int WeaponSets::SlotOf(std::uint32_t item) const {
  const gamedata::ObjectRow* row = basics_.Data.Data().ObjectById(item);
  const int slot = row && row->AsItem() ? row->AsItem()->Slot : -1;
  // Things worn anywhere but in the hands count as -1 too, so armour is no cargo for a set.
  return slot == net::WeaponSlot || slot == net::ShieldSlot ? slot : -1;
}

bool WeaponSets::IsShield(std::uint32_t item) const {
  return SlotOf(item) == net::ShieldSlot;
}

bool WeaponSets::ShieldFits(std::uint32_t weapon) const {
  const gamedata::ObjectRow* row = basics_.Data.Data().ObjectById(weapon);
  // An id without an item row forbids nothing, so the shield is let through.
  return !row || !row->AsItem() || net::ShieldAllowedWith(row->AsItem()->WeaponKind);
}

bool WeaponSets::MayTake(int set, const Cargo& cargo) const {
  // A shield dragged out of a set carries its id in Id, a thing from the bag in Item.RefId.
  // Weapons pass in any case, as StoreDroppedInSet lets the shield give way to them.
  const std::uint32_t item = cargo.From == DragSource::SetShield ? cargo.Id : cargo.Item.RefId;
  return !IsShield(item) || ShieldFits(panel_.Sets.At(set).Weapon);
}

void WeaponSets::StoreDroppedInSet(int set, const Cargo& cargo) {
  hud::WeaponSetStore& sets = panel_.Sets;
  if (!panel_.IsForHands(cargo)) return;
  if (!MayTake(set, cargo)) return panel_.FlashSetRefused(set);
  if (cargo.From == DragSource::SetShield) {
    if (!sets.MoveShield(cargo.Slot, set)) return;
  } else if (IsShield(cargo.Item.RefId)) {
    sets.SetShield(set, cargo.Item.RefId);
  } else {
    sets.SetWeapon(set, cargo.Item.RefId);
    // The new weapon wins: if it allows no shield, the one in the set is dropped.
    if (!ShieldFits(cargo.Item.RefId)) sets.ClearShield(set);
  }
  Changed();
}

void WeaponSets::SaveHands(int set) {
  const hud::WeaponSet held = InHands();
  panel_.Sets.SetWeapon(set, held.Weapon);
  // A shield that doesn't go with the weapon is stored as 0, the sign for none.
  panel_.Sets.SetShield(set, ShieldFits(held.Weapon) ? held.Shield : 0);
  Changed();
}

bool WeaponSets::WearFromBag(std::uint32_t item) {
  const net::OwnCharacterState* own = basics_.Own.OwnCharacter();
  if (!own) return false;
  const net::InventoryItem* best = nullptr;
  for (const net::InventoryItem& one : own->Inventory)
    if (one.Slot >= net::FirstBagSlot && one.RefId == item &&
        (!best || one.PlusLevel > best->PlusLevel))
      best = &one;
  if (!best || bag_.IsInventoryMoveBlocked(best->Slot, net::WeaponSlot)) return false;
  bag_.WearItem(net::InventoryItem(*best));  // which changes the bag where there's no server
  return true;
}

void WeaponSets::SwitchWeaponSet(int set) {
  if (pending_.Before >= 0) {
    // Only the last tap is kept: tapping 1 and then 2 while waiting leads to 2.
    pending_.Next = set;  // what the hands will hold by then isn't known yet
    return;
  }
  hud::WeaponSetStore& sets = panel_.Sets;
  const hud::WeaponSet wanted = sets.At(set), held = InHands();
  const int before = sets.Active();
  sets.SelectSet(set);
  // Each field not named here returns to its default, so a shield still due from the switch before
  // is forgotten.
  pending_ = {.Until = basics_.Engine.Time().RealTime() + MovesUnderWay::Patience};
  // A 0 in the set asks for nothing: what the hand holds stays there and isn't taken off.
  if (wanted.Weapon != 0 && wanted.Weapon != held.Weapon) {
    // Set before WearFromBag, because TakeBack needs it to return and Hear ignores moves while it
    // is below 0.
    pending_.Before = before;
    if (!WearFromBag(wanted.Weapon)) return TakeBack();
  }
  // The shield is only noted here; Tick puts it on once the weapon is settled.
  if (wanted.Shield != 0 && wanted.Shield != held.Shield) pending_.Shield = wanted.Shield;
  Changed();
}

// The weapon can't be worn, or no answer has come: the set before stays.
void WeaponSets::TakeBack() {
  // Flashed before the selection goes back, since Active still names the refused set here.
  panel_.FlashSetRefused(panel_.Sets.Active());
  panel_.Sets.SelectSet(pending_.Before);
  pending_ = {};
  Changed();
}

void WeaponSets::Check() const {
  if (pending_.Before >= 0)
    CheckWait("The change of weapons", pending_.Until, basics_.Engine.Time().RealTime());
}

// A shield waits until the new weapon lets it.
void WeaponSets::Tick(double now) {
  constexpr double Again = 0.6;  // seconds
  constexpr int MostTries = 3;
  // When time is up, an unanswered weapon brings the former set back, whereas a shield is simply
  // given up and the set stays.
  if (now > pending_.Until) {
    if (pending_.Before >= 0) TakeBack();
    pending_ = {};
  }
  if (pending_.Shield == 0 || pending_.Before >= 0) return;
  const hud::WeaponSet held = InHands();
  // At most three tries are made, and the Tick after the third stops waiting whatever has come of
  // it.
  if (held.Shield == pending_.Shield || pending_.Tries == MostTries) {
    pending_ = {};
    return;
  }
  // TriedAt starts at -1, so the first try needs no pause; later ones are 0.6 s apart. Waiting for
  // a weapon that allows the shield uses up no try.
  if (now < pending_.TriedAt + Again || !ShieldFits(held.Weapon)) return;
  ++pending_.Tries;
  pending_.TriedAt = now;
  if (WearFromBag(pending_.Shield)) return;
  // The shield isn't in the bag or can't be moved, so further tries are dropped. The weapon has
  // already changed, so the set stays selected.
  panel_.FlashSetRefused(panel_.Sets.Active());
  pending_ = {};
}

}  // namespace features
