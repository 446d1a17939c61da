/*
 * Builds a spawn record from the own character's state, and has his figure dressed anew when
 * something he wears changes. Moved things are heard from construction on, changed items once
 * OnSession has subscribed; both end in RefreshOwnLook.
 */
#include "features/own/own_look.h"

#include <algorithm>

#include "features/own/own_character.h"
#include "net/records/bag_rules.h"
#include "net/records/item_use.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"

namespace features {

namespace {

// Slots below FirstBagSlot are worn. For a move inside, the lower of both slots decides, so
// putting on and taking off both count: if the bag began at 13, 20 to 6 would count and 20 to 30
// wouldn't. A failed move changes nothing.
bool TouchesClothes(const net::ItemMoveRecord& moved) {
  using enum net::MoveKind;
  if (!moved.Result.Done()) return false;
  switch (moved.Kind) {
    case AvatarOn:
    case AvatarOff:
      return true;
    case Inside:
      return std::min(moved.Source, moved.Target) < net::FirstBagSlot;
    case Gained:
      return moved.Target < net::FirstBagSlot;
    case Drop:
    case Gone:  // its time has run out
      return moved.Source < net::FirstBagSlot;
    default:
      return false;
  }
}

}  // namespace

net::SpawnRecord OwnLookOf(const net::OwnCharacterState& own) {
  net::SpawnRecord look;
  look.Kind = net::EntityKind::Character;
  look.UniqueId = own.UniqueId;
  look.RefId = own.RefObjId;
  look.Name = own.Name;
  look.SizeByte = own.Scale;
  look.Level = own.Level;
  look.JobSuit = own.JobKind;
  look.PvpState = own.PvpState;
  look.Cape = own.CapeKind;
  look.Team = own.Team;
  // What lies in the bag is left out, while avatar items all count as worn and follow the
  // equipment.
  for (const net::InventoryItem& item : own.Inventory)
    if (item.Slot < net::FirstBagSlot) look.WornItems.push_back({item.RefId, item.PlusLevel});
  for (const net::InventoryItem& item : own.AvatarItems)
    look.WornItems.push_back({item.RefId, item.PlusLevel});
  return look;
}

OwnLook::OwnLook(OwnCharacterSource& own)
    : own_(own), moved_(own.ThingsMoved.Subscribe([this](const net::ItemMoveRecord& moved) {
        if (TouchesClothes(moved)) RefreshOwnLook();
      })) {}

void OwnLook::OnSession(net::GameSession& session) {
  changed_ = session.On<net::ItemChanged>([this](const net::ItemChanged& item) {
    if (item.Slot < net::FirstBagSlot) RefreshOwnLook();
  });
}

// Does nothing until there are both a named character and entities to change.
void OwnLook::RefreshOwnLook() const {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (own && around_.Entities) around_.Entities->Looks.ApplyLookChange(own->UniqueId);
}

}  // namespace features
