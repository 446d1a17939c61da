/*
 * Turns blows that land on the player's own side into attack orders for the pets. A successful
 * start of an action is remembered by its cast and checked for hits at once; a later result is
 * traced back to its caster through that memory. The caster then has to pass as a foe before each
 * fit and free fighter is sent at him. Deaths and despawns clear the targets of pets that were
 * after the one who is gone. Until OnWorld has given a registry, no blow counts as striking the
 * own side.
 */
#include "features/pets/pet_defence.h"

#include <algorithm>

#include "features/pets/pet_list.h"
#include "features/pets/pet_orders.h"
#include "net/records/actions.h"
#include "net/records/entities.h"
#include "net/session/game_session.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"

namespace features {

void PetDefence::OnSession(net::GameSession& session) {
  heard_.clear();
  casts_ = {};
  heard_.push_back(session.On<net::ActionStarted>([this](const net::ActionStarted& action) {
    if (!action.Success) return;
    // Remembered even if it strikes nobody yet, because a later result has to find its caster
    // here.
    Remember(action);
    if (StrikesOwn(action)) DefendWithPets(action.CasterId);
  }));
  heard_.push_back(session.On<net::ActionResult>([this](const net::ActionResult& action) {
    if (!action.Success || !StrikesOwn(action)) return;
    const auto cast = std::ranges::find(casts_, action.CastId, &Cast::Id);
    // A result whose cast has already been overwritten finds no caster and is passed over.
    if (cast != casts_.end()) DefendWithPets(cast->Caster);
  }));
  heard_.push_back(
      session.On<net::EntityStateChanged>([this](const net::EntityStateChanged& change) {
        constexpr std::uint8_t Dead = 2;
        if (change.Kind == net::EntityStateChanged::Change::Life && change.Value == Dead)
          GiveUp(change.UniqueId);
      }));
  heard_.push_back(session.On<net::EntitiesDespawned>([this](const net::EntitiesDespawned& gone) {
    for (const std::uint32_t id : gone.UniqueIds) GiveUp(id);
  }));
}

void PetDefence::Remember(const net::ActionRecord& action) {
  // The oldest entry gives way: after slot 31 comes slot 0, so the 33rd cast replaces the first.
  casts_[next_] = {action.CastId, action.CasterId};
  next_ = (next_ + 1) % casts_.size();
}

bool PetDefence::StrikesOwn(const net::ActionRecord& action) const {
  const world::EntityManager* registry = around_.Entities.Get();
  return registry && std::ranges::any_of(action.Hits, [&](const net::HitRecord& hit) {
           return registry->IsOwn(hit.TargetId) && (hit.Flags & net::HitRecord::Hit) != 0;
         });
}

bool PetDefence::IsFoe(std::uint32_t attacker) const {
  // Dereferenced without a check, since both callers come here only after StrikesOwn has found a
  // registry.
  const world::EntityManager& registry = *around_.Entities;
  const world::EntityRecord* foe = registry.Entities.Find(attacker);
  if (!foe || foe->Dead || registry.IsOwn(attacker)) return false;
  const net::SpawnRecord& spawn = foe->Spawn;
  const bool serves = registry.IsOwnServant(spawn);
  const bool friendly = registry.IsInParty(spawn.Name) || world::IsPartyServant(registry, spawn);
  using enum net::EntityKind;
  return !serves && !friendly &&
         (spawn.Kind == Monster || spawn.Kind == Character || spawn.Kind == Pet);
}

void PetDefence::DefendWithPets(std::uint32_t attacker) {
  if (!IsFoe(attacker)) return;
  const world::EntityManager& registry = *around_.Entities;
  for (const net::PetRecord& pet : pets_.All()) {
    const world::EntityRecord* body = registry.Entities.Find(pet.UniqueId);
    if (pets_.KindOf(pet) == rules::PetKind::Fighter && pet.Hp > 0 && body && !body->Dead &&
        pet.Options == net::PetRecord::Aggressive && orders_.IsFree(pet))
      orders_.Send(pet.UniqueId, attacker);
  }
}

void PetDefence::GiveUp(std::uint32_t target) {
  // SetTarget changes the pet in place and neither adds nor removes one, so the loop over the list
  // stays valid.
  for (const net::PetRecord& pet : pets_.All())
    if (pet.TargetId == target) pets_.SetTarget(pet.UniqueId, 0);
}

}  // namespace features
