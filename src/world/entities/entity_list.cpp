#include "world/entities/entity_list.h"

#include <utility>

namespace world {

EntityRecord* EntityList::Find(std::uint32_t uniqueId) const {
  const auto found = byId_.find(uniqueId);
  return found == byId_.end() ? nullptr : found->second->Record.get();
}

EntityRecord& EntityList::Add(std::unique_ptr<EntityRecord> record) {
  EntityRecord& added = *record;
  Remove(added.UniqueId());
  byId_[added.UniqueId()] = records_.insert(records_.end(), Entry{std::move(record)});
  return added;
}

void EntityList::Remove(std::uint32_t uniqueId) {
  const auto found = byId_.find(uniqueId);
  if (found == byId_.end()) return;
  found->second->Gone = true;
  gone_.push_back(found->second);
  byId_.erase(found);
  if (walks_ == 0) Sweep();
}

void EntityList::Sweep() const {
  for (const Place entry : std::exchange(gone_, {})) records_.erase(entry);
}

}  // namespace world
