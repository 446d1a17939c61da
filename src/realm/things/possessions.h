#pragma once

#include <cstdint>

#include "net/records/items.h"
#include "realm/client.h"
#include "rules/things.h"

namespace realm {

class Realm;

// What comes into a player's bag and purse and leaves them; he is told.
class Possessions {
 public:
  explicit Possessions(Realm& realm) : realm_(realm) {}

  // False, and he is told: there is no room.
  bool Give(Client& client, const net::InventoryItem& item);
  void Take(Client& client, std::uint8_t slot, std::uint16_t count);
  void GiveGold(Client& client, std::uint64_t gold) { GiveGold(*client.Character, gold); }
  // False, and he is told: he hasn't so much.
  bool TakeGold(Client& client, std::uint64_t gold) { return TakeGold(*client.Character, gold); }
  // The same of whoever nobody plays.
  static void GiveGold(PracticeCharacter& one, std::uint64_t gold);
  static bool TakeGold(PracticeCharacter& one, std::uint64_t gold);

 private:
  Realm& realm_;
};

// Refusals of whatever has to do with things.
using rules::BagFull, rules::ItemGone, rules::NotEnoughGold, rules::NotReadyYet;

}  // namespace realm
