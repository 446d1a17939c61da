#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/event.h"
#include "net/records/spawn_record.h"

namespace net {
class GameSession;
}

namespace world {

// Everyone and everything that the server has announced near the player, in order of arrival. On
// the object "Entities" from the first entry into the world on; emptied with each leaving.
class EntityManager : public engine::Component {
 public:
  void OnSession(net::GameSession& session);
  void Clear() { entities_.clear(); }

  void SpawnOrQueue(const net::SpawnRecord& record);  // one that is there already comes anew
  void DespawnEntity(std::uint32_t uniqueId);
  const std::vector<net::SpawnRecord>& Entities() const { return entities_; }

 private:
  std::vector<net::SpawnRecord> entities_;
  std::vector<engine::Subscription> subscriptions_;
};

}  // namespace world
