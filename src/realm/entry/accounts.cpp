#include "realm/entry/accounts.h"

#include "net/records/bag_rules.h"

namespace realm {

void ShowClothes(PracticeCharacter& character) {
  net::CharacterEntry& entry = character.Entry;
  entry.Worn.clear();
  entry.Avatar.clear();
  for (const net::InventoryItem& item : character.State.Inventory)
    if (item.Slot < net::FirstBagSlot) entry.Worn.push_back({item.RefId, item.PlusLevel});
  for (const net::InventoryItem& item : character.State.AvatarItems)
    entry.Avatar.push_back({item.RefId, item.PlusLevel});
}

net::OwnStats StatsOf(const PracticeCharacter& character) {
  const net::OwnCharacterState& own = character.State;
  net::OwnStats stats;
  stats.PhysicalAttackMin = 20u + own.Level * 4u;
  stats.PhysicalAttackMax = 30u + own.Level * 5u;
  stats.MagicalAttackMin = 12u + own.Level * 3u;
  stats.MagicalAttackMax = 18u + own.Level * 4u;
  stats.MagicalDefence = static_cast<std::uint16_t>(8 + own.Level * 2);
  stats.PhysicalDefence = static_cast<std::uint16_t>(10 + own.Level * 3);
  stats.HitRatio = stats.ParryRatio = static_cast<std::uint16_t>(20 + own.Level);
  stats.MaxHp = own.MaxHp;
  stats.MaxMp = own.MaxMp;
  const int born = 20 + own.Level;
  stats.Strength = static_cast<std::uint16_t>(born + character.RaisedStrength);
  stats.Intelligence = static_cast<std::uint16_t>(born + character.RaisedIntelligence);
  stats.PhysicalBalance = stats.MagicalBalance = 80;
  return stats;
}

}  // namespace realm
