#pragma once

#include <chrono>

#include "realm/world/entities.h"

namespace realm {

class Realm;

// What lies on the ground, until somebody takes it or it has lain there too long.
class Drops {
 public:
  static constexpr std::chrono::seconds LiesFor{60};
  explicit Drops(Realm& realm) : realm_(realm) {}

  // Its owner alone may take it at first; null: nobody owns it.
  void Lay(const Entity& by, const net::InventoryItem& item, const Entity* owner = nullptr);
  void LayGold(const Entity& by, std::uint64_t gold, const Entity* owner = nullptr);
  // His alone, whatever he shares with others.
  void LayFor(const Entity& owner, const Entity& by, const net::InventoryItem& item);
  // The same of what was in the bag of his servant.
  void Unload(const Entity& owner, const Entity& by, const net::InventoryItem& item);
  // By somebody who doesn't want it: no pet of his brings it back.
  void ThrowAway(const Entity& by, const net::InventoryItem& item);
  void ThrowGoldAway(const Entity& by, std::uint64_t gold);
  void Dissolve(std::uint32_t id);  // nobody has taken it; nothing if it isn't such a thing
  static bool IsThrownAwayBy(Entity& thing, std::uint32_t id);
  void GiveTo(Client& client, std::uint32_t id);
  net::InventoryItem ThingIn(Entity& lies) const;  // no kind: gold
  // To the others of his party, who read what he has found.
  void TellParty(const PracticeCharacter& finder, const net::InventoryItem& item,
                 std::uint64_t gold) const;

 private:
  Entity& Show(const Entity& by, net::SpawnRecord shown, const net::InventoryItem& item,
               const Entity* owner);
  bool TakeIn(Client& client, const net::InventoryItem& item);  // false, and he is told: he can't

  Realm& realm_;
};

}  // namespace realm
