#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/core/geometry.h"

namespace hud {

struct Plate;

// In a crowd names would lie on one another, and none could be read: the farther ones give way.
class PlateRoom {
 public:
  // The farthest comes first. Changes how much of each one shows, bit by bit, and leaves out those
  // of which nothing does. `now`: in real seconds.
  void Share(std::vector<Plate>& plates, double now);

 private:
  struct Place {
    float Shown = 1;
    double At = 0;
  };
  void Forget(double now);

  std::unordered_map<std::uint32_t, Place> places_;
  std::vector<engine::Rect> taken_;
  double forgotAt_ = 0;
};

}  // namespace hud
