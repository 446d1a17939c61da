#pragma once

#include <chrono>
#include <optional>
#include <vector>

#include "net/records/places.h"

namespace sample {

using Time = std::chrono::steady_clock::time_point;

// Where a character begins: the middle of the town.
inline const net::PlaceF TownSquare = net::Place{0x61A8, 820, 0, 680};

// One point for every region together, and back.
struct WorldPoint {
  float X = 0, Y = 0, Z = 0;
};
WorldPoint ToWorld(const net::Place& place);
net::Place ToPlace(const WorldPoint& point, std::uint16_t dungeon = 0);  // 0: not in one
net::Place PlaceOnMap(float x, float y);                                 // as players read it

// Someone who walks, seen at any time.
class Walker {
 public:
  explicit Walker(const net::Place& at) { StopAt(at); }

  net::Place At(Time now) const;
  bool Walks(Time now) const { return now < start_ + takes_; }
  net::Place Goal() const { return ToPlace(way_.back(), dungeon_); }
  // The first point is where it stands.
  void WalkAlong(std::vector<WorldPoint> way, float speed, Time now);
  void StopAt(const net::Place& at);

 private:
  std::vector<WorldPoint> way_;  // at least a point
  std::uint16_t dungeon_ = 0;
  Time start_{};
  Time::duration takes_{0};
};

}  // namespace sample
