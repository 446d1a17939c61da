/*
 * Derives from a character's state what the list shows him wearing, and his stats by the rules and
 * his raised points.
 */
#include "realm/entry/accounts.h"

#include "net/records/bag_rules.h"
#include "rules/strength.h"

namespace realm {

void ShowClothes(PracticeCharacter& character) {
  net::CharacterEntry& entry = character.Entry;
  // Both lists are built anew, so call this after each change of what is worn; items from
  // FirstBagSlot on are left out.
  entry.Worn.clear();
  entry.Avatar.clear();
  for (const net::InventoryItem& item : character.State.Inventory)
    if (item.Slot < net::FirstBagSlot) entry.Worn.push_back({item.RefId, item.PlusLevel});
  for (const net::InventoryItem& item : character.State.AvatarItems)
    entry.Avatar.push_back({item.RefId, item.PlusLevel});
}

net::OwnStats StatsOf(const PracticeCharacter& character, const rules::Tables& tables) {
  return rules::StatsOf(character.State, tables,
                        {character.RaisedStrength, character.RaisedIntelligence});
}

}  // namespace realm
