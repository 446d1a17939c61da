#pragma once

#include <functional>

#include "engine/core/geometry.h"

namespace render {

// A way through the air that begins by chance and then finds its end, wherever that has gone.
class FlightPath {
 public:
  using Chance = std::function<int()>;  // from 0 on
  FlightPath(const Chance& chance, engine::Vec3 from, engine::Vec3 to);

  engine::Vec3 End;  // may move

  engine::Vec3 Position() const { return position_; }
  bool Advance(int ms);  // false: it was there already

 private:
  enum class Phase { Done, Holds, Steers, Homes };
  void Home(float seconds, engine::Vec3 way, bool turned);

  engine::Vec3 position_, velocity_{0};
  Phase phase_ = Phase::Holds;
  int elapsed_ = 0, delay_ = 0;  // ms
  float strength_ = 1;
};

}  // namespace render
