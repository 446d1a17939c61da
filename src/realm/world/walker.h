#pragma once

#include <vector>

#include "realm/desk/timetable.h"
#include "realm/world/places.h"

namespace realm {

// Someone who walks, seen at any time.
class Walker {
 public:
  explicit Walker(const net::Place& at) { StopAt(at); }

  WorldPoint PointAt(Time now) const;
  net::Place At(Time now) const { return ToPlace(PointAt(now)); }
  bool Walks(Time now) const { return now < start_ + takes_; }
  net::Place Goal() const { return ToPlace(way_.back().Point); }
  Time Arrives() const { return start_ + takes_; }
  // The first point is where it stands.
  void WalkAlong(const std::vector<WorldPoint>& way, float speed, Time now);
  void StopAt(const net::Place& at);

 private:
  struct Step {
    WorldPoint Point;
    float Walked;  // to get there
  };
  std::vector<Step> way_;  // at least one
  Time start_{};
  Time::duration takes_{0};
};

}  // namespace realm
