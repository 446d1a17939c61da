#pragma once

#include <cstdint>

#include "realm/pets/servants.h"

namespace realm {

// What pets do: they follow, fight where they are sent, defend their master, and fetch what falls.
class PetDeeds {
 public:
  explicit PetDeeds(Realm& realm);

  // 0: it may be sent there; else why not, as the game messages of skills know it.
  std::uint16_t RefusalOfAttack(Client& master, const Servant& servant, const Entity* target) const;
  void Attack(Servant& servant, const Entity& target);
  void Follow(Servant& servant);
  // 0: it is on its way; else why not, as the game messages of things know it.
  std::uint16_t Fetch(Client& master, Servant& servant, std::uint32_t thing, bool byOrder);

 private:
  void Defend(Client& master, Entity& attacker);
  void Learn(Client& master, const Entity& beaten);
  void Step(Client& master, Servant& servant);
  void StayNear(Client& master, const Servant& servant, Entity& body);
  void Gather(Client& master, Servant& servant, Entity& body);
  // 0: it has it, or its master has the gold.
  std::uint16_t Take(Client& master, Servant& servant, Entity& thing);

  Realm& realm_;
};

}  // namespace realm
