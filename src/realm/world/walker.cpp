/*
 * Tells where a walker is at any time from the way he was given, the distance to each of its
 * points and the moment he set out, so nothing has to be moved step by step.
 */
#include "realm/world/walker.h"

#include <algorithm>
#include <cmath>

namespace realm {

WorldPoint Walker::PointAt(Time now) const {
  if (!Walks(now)) return way_.back().Point;
  const float walked = way_.back().Walked * (std::chrono::duration<float>(now - start_) / takes_);
  const auto to = std::ranges::upper_bound(way_, walked, {}, &Step::Walked);
  if (to == way_.end()) return way_.back().Point;
  if (to == way_.begin()) return to->Point;
  const Step& from = *std::prev(to);
  // Points at 0, 30 and 70 and 7 seconds in all: after 4 he has walked 40, a quarter of the second
  // stretch. upper_bound makes to->Walked greater than walked, so the divisor isn't zero.
  const float part = (walked - from.Walked) / (to->Walked - from.Walked);
  return {std::lerp(from.Point.X, to->Point.X, part), std::lerp(from.Point.Y, to->Point.Y, part),
          std::lerp(from.Point.Z, to->Point.Z, part), from.Point.Dungeon};
}

void Walker::WalkAlong(const std::vector<WorldPoint>& way, float speed, Time now) {
  way_.clear();
  float walked = 0;
  for (const WorldPoint& point : way) {
    // Height doesn't count towards the distance.
    if (!way_.empty())
      walked += std::hypot(point.X - way_.back().Point.X, point.Z - way_.back().Point.Z);
    way_.push_back({point, walked});
  }
  start_ = now;
  takes_ = std::chrono::duration_cast<Time::duration>(std::chrono::duration<float>(walked / speed));
}

void Walker::StopAt(const net::Place& at) {
  way_ = {{ToWorld(at), 0}};
  takes_ = {};
}

}  // namespace realm
