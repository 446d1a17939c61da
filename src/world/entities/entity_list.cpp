/*
 * Keeps the entries in order of arrival beside a map from id to record. Remove takes the id from
 * the map at once but only marks the entry; Sweep frees it when no walk is under way, so that a
 * visitor may remove entities without shifting those being walked.
 */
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
  // An id is held once: a newcomer replaces the old record and goes to the end.
  Remove(added.UniqueId());
  byId_[added.UniqueId()] = &added;
  entries_.push_back({std::move(record)});
  return added;
}

void EntityList::Remove(std::uint32_t uniqueId) {
  const auto found = byId_.find(uniqueId);
  if (found == byId_.end()) return;
  std::ranges::find(entries_, found->second, [](const Entry& one) {
    return one.Record.get();
  })->Gone = anyGone_ = true;
  byId_.erase(found);
  if (walks_ == 0) Sweep();
}

void EntityList::Sweep() const {
  // Those who end may end others.
  while (std::exchange(anyGone_, false)) {
    const auto gone =
        std::ranges::stable_partition(entries_, [](const Entry& one) { return !one.Gone; });
    // Holds the ended records until the erase is done, so that their destructors meet a list that
    // is whole again.
    const std::vector<Entry> ending(std::make_move_iterator(gone.begin()),
                                    std::make_move_iterator(gone.end()));
    entries_.erase(gone.begin(), gone.end());
  }
}

}  // namespace world
