#pragma once

#include <chrono>
#include <optional>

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

// Someone who walks, seen at any time.
class Walker {
 public:
  explicit Walker(const net::Place& at) : from_(at) {}

  net::Place At(Time now) const;
  bool Walks(Time now) const { return goal_ && now < arrival_; }
  const std::optional<net::Place>& Goal() const { return goal_; }
  void WalkTo(const net::Place& goal, float speed, Time now);
  void StopAt(const net::Place& at);

 private:
  net::Place from_;
  std::optional<net::Place> goal_;
  Time start_, arrival_;
};

}  // namespace sample
