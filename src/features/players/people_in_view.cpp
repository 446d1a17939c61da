/*
 * Answers questions about entities around the player by id or by name: who they are, whose pet
 * they are, and whom he faces. Everything is looked up anew in the current surroundings, so
 * nothing here can go stale. Without a world, or for an unknown id, the answers are null, an empty
 * text, 0 or false.
 */
#include "features/players/people_in_view.h"

#include "gamedata/store/game_data_context.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/entities/shown_names.h"

namespace features {

// Points into the entity's own record, so it must not be kept for longer than that entity is
// there.
const net::SpawnRecord* PeopleInView::Find(std::uint32_t id) const {
  const world::EntityManager* entities = around_.Entities.Get();
  const auto* entity = entities ? entities->Entities.Find(id) : nullptr;
  return entity ? &entity->Spawn : nullptr;
}

std::string PeopleInView::NameOf(std::uint32_t id) const {
  const net::SpawnRecord* one = Find(id);
  return one ? one->Name : std::string();
}

std::string PeopleInView::ShownNameOf(std::uint32_t id) const {
  const net::SpawnRecord* one = Find(id);
  return one ? world::ShownNameOf(*one, data_.Data()) : std::string();
}

std::string PeopleInView::GuildOf(std::uint32_t id) const {
  const net::SpawnRecord* one = Find(id);
  return one ? one->GuildName : std::string();
}

std::uint32_t PeopleInView::IdOf(const std::string& name) const {
  const world::EntityManager* entities = around_.Entities.Get();
  const auto* player = entities ? world::FindPlayerByName(*entities, name) : nullptr;
  return player ? player->UniqueId() : 0;
}

std::uint32_t PeopleInView::PlayerIdForEntity(std::uint32_t id) const {
  using net::EntityKind;
  const world::EntityManager* entities = around_.Entities.Get();
  const auto* entity = entities ? entities->Entities.Find(id) : nullptr;
  if (!entity) return 0;
  // A pet leads to its owner: pet 70 with owner 12 gives 12. The result must be a character that
  // is present, so a monster, or a pet whose owner is out of view, gives 0.
  const std::uint32_t player = entity->Kind() == EntityKind::Pet ? entity->Spawn.OwnerId : id;
  return world::GetEntityKind(*entities, player) == EntityKind::Character ? player : 0;
}

bool PeopleInView::IsOwn(std::uint32_t id) const {
  const world::EntityManager* entities = around_.Entities.Get();
  const auto* entity = entities ? entities->Entities.Find(id) : nullptr;
  // The own id counts even when it has no entity; a servant is known only by its spawn record and
  // so has to be in view.
  return entities && (entities->IsOwn(id) || (entity && entities->IsOwnServant(entity->Spawn)));
}

std::uint32_t PeopleInView::Faced() const {
  return around_.Entities ? around_.Entities->Selected : 0;
}

std::uint32_t PeopleInView::FacedPlayer() const {
  // With nobody faced this looks up 0.
  return PlayerIdForEntity(Faced());
}

}  // namespace features
