#pragma once

#include <memory>
#include <vector>

#include "realm/world/places.h"

namespace realm {

struct Scenario;

// What everybody stands on and bumps into, read from the files of the game that clients play.
// Without files, and below the ground, all is flat and free. The realm's thread only.
class Land {
 public:
  explicit Land(const Scenario& scenario);  // outlives it
  ~Land();

  // The way to a goal, or to what stops one before it, in points that keep to the ground.
  std::vector<WorldPoint> WayTo(const net::Place& from, const net::Place& goal);
  // At that height, or on the highest thing that begins so far `above` it, such as a bridge.
  net::Place OnGround(const net::Place& at, float above = 0);

 private:
  struct Ground;
  Ground* Read(const net::Place& near);  // on the first question; null: there is none

  const Scenario& scenario_;
  bool asked_ = false;
  std::unique_ptr<Ground> ground_;
};

}  // namespace realm
