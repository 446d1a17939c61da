#pragma once

#include <cstdint>
#include <unordered_set>
#include <utility>
#include <vector>

#include "net/records/spawn_record.h"
#include "world/entities/entity_service.h"

namespace world {

// Who has been announced before there was a world to stand in, in order of arrival.
class SpawnQueue final : public EntityService {
 public:
  void Add(const net::SpawnRecord& record) {
    known_.insert(record.UniqueId);
    PendingSpawns.push_back(record);
  }
  // Empties it first: who is queued meanwhile waits for the next call.
  std::vector<net::SpawnRecord> TakeAll() {
    known_.clear();
    return std::exchange(PendingSpawns, {});
  }

  void Forget(std::uint32_t uniqueId) override {
    if (known_.erase(uniqueId) > 0)
      std::erase_if(PendingSpawns, [&](const auto& one) { return one.UniqueId == uniqueId; });
  }

  std::vector<net::SpawnRecord> PendingSpawns;

 private:
  std::unordered_set<std::uint32_t> known_;  // a crowd isn't searched for each newcomer
};

}  // namespace world
