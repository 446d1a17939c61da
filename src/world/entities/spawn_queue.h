#pragma once

#include <utility>
#include <vector>

#include "net/records/spawn_record.h"
#include "world/entities/entity_service.h"

namespace world {

// Who has been announced before there was a world to stand in, in order of arrival.
class SpawnQueue final : public EntityService {
 public:
  void Add(const net::SpawnRecord& record) { PendingSpawns.push_back(record); }
  // Empties it first: who is queued meanwhile waits for the next call.
  std::vector<net::SpawnRecord> TakeAll() { return std::exchange(PendingSpawns, {}); }

  void Forget(std::uint32_t uniqueId) override {
    std::erase_if(PendingSpawns, [&](const auto& one) { return one.UniqueId == uniqueId; });
  }

  std::vector<net::SpawnRecord> PendingSpawns;
};

}  // namespace world
