#include "world/entities/entity_list.h"

#include <algorithm>
#include <utility>

namespace world {

EntityRecord* EntityList::Find(std::uint32_t uniqueId) const {
  const auto found = byId_.find(uniqueId);
  return found == byId_.end() ? nullptr : found->second;
}

EntityRecord& EntityList::Add(std::unique_ptr<EntityRecord> record) {
  EntityRecord& added = *record;
  Remove(added.UniqueId());
  byId_[added.UniqueId()] = &added;
  records_.push_back({std::move(record)});
  return added;
}

void EntityList::Remove(std::uint32_t uniqueId) {
  const auto found = byId_.find(uniqueId);
  if (found == byId_.end()) return;
  const auto entry =
      std::ranges::find(records_, found->second, [](const Entry& one) { return one.Record.get(); });
  byId_.erase(found);
  entry->Gone = true;
  someGone_ = true;
  if (walks_ == 0) Sweep();
}

void EntityList::Sweep() const {
  if (!std::exchange(someGone_, false)) return;
  std::erase_if(records_, [](const Entry& entry) { return entry.Gone; });
}

}  // namespace world
