#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "world/entities/entity_service.h"

namespace world {

// What skills have left standing in the world, and who cast it. They are no entities: nobody
// selects or meets them.
class SkillObjects final : public EntityService {
 public:
  std::size_t Count() const { return owners_.size(); }
  std::uint32_t OwnerOf(std::uint32_t uniqueId) const {  // 0: unknown
    const auto found = owners_.find(uniqueId);
    return found == owners_.end() ? 0 : found->second;
  }
  std::vector<std::uint32_t> All() const {
    std::vector<std::uint32_t> ids;
    for (const auto& [uniqueId, owner] : owners_) ids.push_back(uniqueId);
    return ids;
  }

  void SkillObjectCame(const net::SpawnRecord& spawn) override {
    owners_[spawn.UniqueId] = spawn.CasterId;
  }
  void Forget(std::uint32_t uniqueId) override { owners_.erase(uniqueId); }

 private:
  std::unordered_map<std::uint32_t, std::uint32_t> owners_;
};

}  // namespace world
