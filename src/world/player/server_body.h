#pragma once

#include <optional>
#include <vector>

#include "engine/core/geometry.h"

namespace world {

// Where the server's copy of the own character stands. It does what it is asked, but later, and is
// put right whenever the server tells its place. Flat points, seconds of the game clock.
class ServerBody {
 public:
  void Place(engine::Vec2 at, double when);  // it stands there, and nothing is asked of it
  void WalkTo(engine::Vec2 goal, float speed, double when);
  void Stop(double when);
  void ChangeSpeed(float speed, double when);  // also of what is still to come
  // As the server says it. What was asked of it goes on.
  void Report(engine::Vec2 at, double when);

  engine::Vec2 At(double when) const;
  bool Walks(double when) const;

 private:
  struct Order {
    double From;
    std::optional<engine::Vec2> Goal;  // none: stand still
    float Speed = 0;
  };
  struct State {
    engine::Vec2 At;
    const Order* Current;
  };
  State StateAt(double when) const;
  void Add(Order order);

  engine::Vec2 at_{0};
  double since_ = 0;
  std::vector<Order> orders_;  // by time; those before `since_` but the last are over
};

}  // namespace world
