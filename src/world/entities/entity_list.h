#pragma once

#include <cstddef>
#include <cstdint>
#include <iterator>
#include <list>
#include <memory>
#include <unordered_map>
#include <vector>

#include "world/entities/entity_record.h"

namespace world {

// Every entity in view, in order of arrival. Main thread only.
class EntityList {
 public:
  EntityRecord* Find(std::uint32_t uniqueId) const;  // null: not in view
  EntityRecord& Add(std::unique_ptr<EntityRecord> record);
  void Remove(std::uint32_t uniqueId);

  std::size_t size() const { return byId_.size(); }
  bool empty() const { return byId_.empty(); }

  // Those that are removed meanwhile are not visited any more, but live until the walk ends; those
  // that come meanwhile are visited next time. One that fails is caught alone, and logged once.
  template <class Visit>
  void Each(const Visit& visit) const {
    if (records_.empty()) return;
    Walk walk(*this);
    const auto last = std::prev(records_.end());
    for (auto entry = records_.begin();; ++entry) {
      if (!entry->Gone) Guard(visit, *entry->Record);
      if (entry == last) return;
    }
  }
  // The first that fits, in order of arrival; null without one.
  template <class Fits>
  EntityRecord* First(const Fits& fits) const {
    for (const Entry& entry : records_)
      if (!entry.Gone && fits(*entry.Record)) return entry.Record.get();
    return nullptr;
  }

 private:
  // A list: however many come and go, nobody else has to move.
  struct Entry {
    std::unique_ptr<EntityRecord> Record;
    bool Gone = false;
  };
  using Place = std::list<Entry>::iterator;
  struct Walk {
    explicit Walk(const EntityList& of) : List(of) { ++List.walks_; }
    ~Walk() {
      if (--List.walks_ == 0) List.Sweep();
    }
    const EntityList& List;
  };
  template <class Visit>
  static void Guard(const Visit& visit, EntityRecord& record) {
    record.Failures.Guard([&] { visit(record); });
  }
  void Sweep() const;

  mutable std::list<Entry> records_;
  std::unordered_map<std::uint32_t, Place> byId_;
  mutable int walks_ = 0;
  mutable std::vector<Place> gone_;  // until the walks have ended
};

}  // namespace world
