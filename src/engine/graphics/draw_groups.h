#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace engine {

// Brings together what can be drawn in one go, out of things that come in the order of drawing. One
// only moves past others that its area doesn't touch: so the picture stays the same. `Area` has
// `Touches(other)`, and `Add(other)`, after which it stands for both. Keeps its memory between
// uses.
template <class Area>
class DrawGroups {
 public:
  void Clear() {
    things_.clear();
    groups_.clear();
  }

  // Answers the group of the next thing: the last one that `joins` takes it into and that it can
  // reach, or a new one.
  template <class Joins>
  std::size_t Add(const Area& area, const Joins& joins) {
    const auto at = static_cast<std::int32_t>(things_.size());
    things_.push_back({area, -1});
    int compared = 0;
    for (std::size_t i = groups_.size(); i-- > 0;) {
      Group& group = groups_[i];
      if (joins(i)) {
        things_[static_cast<std::size_t>(group.Last)].Next = at;
        group.Last = at;
        group.All.Add(area);
        return i;
      }
      if (!MayPass(group, area, compared)) break;
    }
    groups_.push_back({area, at, at});
    return groups_.size() - 1;
  }

  std::size_t Count() const { return groups_.size(); }
  std::size_t FirstOf(std::size_t group) const {
    return static_cast<std::size_t>(groups_[group].First);
  }
  // With the numbers of its things, counted from 0 as they came.
  template <class Visit>
  void VisitGroup(std::size_t group, const Visit& visit) const {
    for (std::int32_t i = groups_[group].First; i >= 0;) {
      visit(static_cast<std::size_t>(i));
      i = things_[static_cast<std::size_t>(i)].Next;
    }
  }

 private:
  static constexpr int MostCompared = 96;  // things that one looks past
  struct Thing {
    Area Place;
    std::int32_t Next;  // in the same group; -1: the last
  };
  struct Group {
    Area All;
    std::int32_t First, Last;
  };
  bool MayPass(const Group& group, const Area& area, int& compared) const {
    if (!group.All.Touches(area)) return true;
    for (std::int32_t i = group.First; i >= 0; i = things_[static_cast<std::size_t>(i)].Next)
      if (++compared > MostCompared || things_[static_cast<std::size_t>(i)].Place.Touches(area))
        return false;
    return true;
  }

  std::vector<Thing> things_;
  std::vector<Group> groups_;
};

}  // namespace engine
