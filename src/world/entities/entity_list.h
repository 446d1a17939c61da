#pragma once

#include <cstddef>
#include <cstdint>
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
    Among([](std::size_t) { return true; }, visit);
  }
  // How closely somebody is looked at. Who has just come is near.
  enum class Sight : std::uint8_t { None, Far, Near };
  // For what may wait where nobody looks closely: all who are near, half of those farther away and
  // an eighth of the others in each frame.
  template <class Visit>
  void EachInTurn(const Visit& visit) const {
    Among([this](std::size_t i) { return IsInTurn(i, Sight::Near); }, visit);
  }
  // For what waits only where nobody looks at all.
  template <class Visit>
  void EachSeenOrInTurn(const Visit& visit) const {
    Among([this](std::size_t i) { return IsInTurn(i, Sight::Far); }, visit);
  }
  template <class Visit>
  void EachSeen(const Visit& visit) const {
    Among([this](std::size_t i) { return entries_[i].Seen != Sight::None; }, visit);
  }
  // Asks of everybody how he is seen now; that holds until the next time.
  template <class Ask>
  void Look(const Ask& ask) {
    ++turn_;
    std::size_t at = 0;  // asked for last right before the visit
    Among([&at](std::size_t i) { return at = i, true; },
          [&](EntityRecord& record) { entries_[at].Seen = ask(record); });
  }
  // The first that fits, in order of arrival; null without one.
  template <class Fits>
  EntityRecord* First(const Fits& fits) const {
    for (const Entry& entry : entries_)
      if (!entry.Gone && fits(*entry.Record)) return entry.Record.get();
    return nullptr;
  }

 private:
  struct Entry {
    std::unique_ptr<EntityRecord> Record;
    bool Gone = false;
    Sight Seen = Sight::Near;
  };
  bool IsInTurn(std::size_t i, Sight always) const {
    const Sight seen = entries_[i].Seen;
    return seen >= always || (i + turn_) % (seen == Sight::Far ? 2 : 8) == 0;
  }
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
  template <class Wants, class Visit>
  void Among(const Wants& wants, const Visit& visit) const {
    const Walk walk(*this);
    const std::size_t count = entries_.size();
    for (std::size_t i = 0; i < count; ++i) {
      // In a crowd the way to the memory takes longer than the work.
      constexpr std::size_t Ahead = 4;
      if (i + Ahead < count && wants(i + Ahead)) {
        __builtin_prefetch(&entries_[i + Ahead].Record->Body);
        __builtin_prefetch(&entries_[i + Ahead].Record->Position);
      }
      if (!entries_[i].Gone && wants(i)) Guard(visit, *entries_[i].Record);
    }
  }
  void Sweep() const;

  mutable std::vector<Entry> entries_;
  std::unordered_map<std::uint32_t, EntityRecord*> byId_;
  mutable int walks_ = 0;
  mutable bool anyGone_ = false;  // to be freed once the walks have ended
  std::size_t turn_ = 0;
};

}  // namespace world
