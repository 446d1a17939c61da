#pragma once

#include <string>

#include "engine/core/component.h"

namespace world {

// Marks an object that the map has placed.
class WorldObject final : public engine::Component {
 public:
  std::string Path;      // of its model
  bool Collides = true;  // rays hit it
  int Room = -1;         // of the dungeon

  // Plants are no obstacles for sight and taps.
  bool IsOutsideNature() const { return Path.find("/nature/") == std::string::npos; }
  void CopyFields(const WorldObject& from) {
    Path = from.Path;
    Collides = from.Collides;
    Room = from.Room;
  }
};

}  // namespace world
