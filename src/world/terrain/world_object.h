#pragma once

#include <algorithm>
#include <string>

#include "engine/core/component.h"
#include "engine/core/shapes.h"
#include "engine/space/ray_casts.h"

namespace world {

// Marks an object that the map has placed.
class WorldObject final : public engine::Component {
 public:
  std::string Path;      // of its model
  bool Collides = true;  // rays hit it
  int Room = -1;         // of the dungeon

  // The camera stays before houses, walls, rocks and whatever else is as large, and names are faint
  // behind them. What is smaller makes way for it, and has a layer that its rays leave out.
  static constexpr int SmallLayer = 8;
  static constexpr engine::RayFilter Walls{.Layers = ~(1u << 2 | 1u << SmallLayer),
                                           .Triggers = false};
  static bool IsWall(const engine::Bounds& box) {
    const engine::Vec3 size = box.Greatest - box.Least;
    const float wide = std::max(size.x, size.z), narrow = std::min(size.x, size.z);
    return (size.y > 55 && wide > 45) || narrow > 50;
  }

  // Plants are no obstacles for sight and taps.
  bool IsOutsideNature() const { return Path.find("/nature/") == std::string::npos; }
  void CopyFields(const WorldObject& from) {
    Path = from.Path;
    Collides = from.Collides;
    Room = from.Room;
  }
};

}  // namespace world
