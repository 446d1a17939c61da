/*
 * Puts itself among those that item use asks about an item, and turns the use of a pet aid into a
 * request aimed at the pet it helps. Items of other kinds are left to the rest.
 */
#include "features/pets/pet_aids.h"

#include "features/items/item_use.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_list.h"
#include "hud/hud_kit.h"
#include "rules/pets.h"

namespace features {

PetAids::PetAids(const Services& services) : services_(services) {
  // The callback holds this object's address, so the object must stay in place as long as item use
  // may ask.
  services_.Use.Askers.push_back(
      [this](const net::InventoryItem& item, const gamedata::ObjectRow& row) {
        return Give(item, row);
      });
}

bool PetAids::Give(const net::InventoryItem& item, const gamedata::ObjectRow& row) const {
  constexpr int Things = 1;
  const rules::PetAid aid = rules::PetAidOf(row);
  if (aid == rules::PetAid::None) return false;
  const net::PetRecord* pet =
      rules::WhomItHelps(aid, services_.Pets.All(), services_.Servants.Current(), services_.Tables);
  if (pet)
    services_.Use.Request(item, {.TargetId = pet->UniqueId});
  else
    services_.Kit.ShowGameMessage(Things, rules::NoPetNeedsIt);
  // Also true when no pet needs it: the message has been shown, and the item is dealt with.
  return true;
}

}  // namespace features
