#include "world/entities/entity_manager.h"

#include "net/records/entities.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"

namespace world {

void EntityManager::OnSession(net::GameSession& session) {
  subscriptions_.clear();
  subscriptions_.push_back(
      session.On<net::EntitiesSpawned>([this, &session](const net::EntitiesSpawned& spawned) {
        for (const auto& record : spawned.Entities)
          if (record.UniqueId != session.OwnCharacter().UniqueId) SpawnOrQueue(record);
      }));
  subscriptions_.push_back(
      session.On<net::EntitiesDespawned>([this](const net::EntitiesDespawned& gone) {
        for (const std::uint32_t uniqueId : gone.UniqueIds) DespawnEntity(uniqueId);
      }));
}

void EntityManager::SpawnOrQueue(const net::SpawnRecord& record) {
  DespawnEntity(record.UniqueId);
  entities_.push_back(record);
}

void EntityManager::DespawnEntity(std::uint32_t uniqueId) {
  std::erase_if(entities_, [&](const auto& entity) { return entity.UniqueId == uniqueId; });
}

}  // namespace world
