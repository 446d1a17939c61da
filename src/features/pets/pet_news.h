#pragma once

#include <vector>

#include "engine/core/event.h"
#include "net/records/pets.h"

namespace net {
class GameSession;
struct ItemMoveRecord;
}  // namespace net
namespace rules {
class Tables;
}
namespace world {
class EntityManager;
}

namespace features {

class GameMessages;
class OwnCharacterSource;
class PetList;

// What the player hears of his pets: what they have learned, that they are hungry, and why
// something was refused. Owned by the app; main thread only.
class PetNews {
 public:
  PetNews(GameMessages& messages, PetList& pets, OwnCharacterSource& own,
          const rules::Tables& tables);

  void OnSession(net::GameSession& session);
  void OnRegistry(world::EntityManager& registry) { registry_ = &registry; }

 private:
  void OnCosError(std::uint16_t code);
  void Hear(const net::PetUpdated& update);
  void ShowHealth(std::uint32_t pet) const;  // over its head
  void HearWorn(const net::ItemMoveRecord& moved);

  GameMessages& messages_;
  PetList& pets_;
  OwnCharacterSource& own_;
  const rules::Tables& tables_;
  world::EntityManager* registry_ = nullptr;
  engine::Subscription hungry_;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
