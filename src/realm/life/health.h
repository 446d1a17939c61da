#pragma once

#include "engine/core/event.h"
#include "realm/world/entities.h"

namespace realm {

class Realm;

// How everybody feels; whoever sees it is told.
class Health {
 public:
  explicit Health(Realm& realm) : realm_(realm) {}

  // The last blow kills. The dead feel nothing.
  void Hurt(Entity& one, std::uint32_t hp, Entity* by = nullptr);
  void Heal(Entity& one, std::uint32_t hp, std::uint32_t mp = 0);
  void TireOut(Entity& one, std::uint32_t mp);  // a player: it costs mana
  void Kill(Entity& one, Entity* by = nullptr);
  void Raise(Entity& one, int percent = 100);  // with so much of its health and mana
  void Tell(const Entity& one) const;

  engine::Event<Entity*, Entity*> Died;  // and by whom; null: nobody
  engine::Event<const Entity*> Felt;     // something of his health has changed, and all know it

 private:
  void ShowLife(const Entity& one) const;
  Realm& realm_;
};

}  // namespace realm
