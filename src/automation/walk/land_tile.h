#pragma once

#include <cstddef>
#include <memory>

#include "engine/core/geometry.h"

namespace world {
class Footing;
}

namespace automation {

class KeptTiles;

// How finely the land is looked at, and what has room on it; in world units.
struct WalkScale {
  static constexpr float Cell = 5,
                         CellHeight = 1;  // cells divide the ground's, or ways cut corners
  static constexpr float Room = 12, Step = 8, Radius = 5;
};

// A piece of land as polygons that one can walk on, in the form that Detour takes.
struct LandTile {
  struct Free {
    void operator()(unsigned char* bytes) const;
  };
  std::unique_ptr<unsigned char, Free> Bytes;  // null: nowhere to walk
  std::size_t Size = 0;
};
struct TilePlace {
  int Column = 0, Row = 0;    // in its mesh
  engine::Vec2 Corner{0};     // in the world
  int Columns = 0, Rows = 0;  // cells
};
// `feet` knows the ground there and a little beyond. One that was made of the same ground before is
// taken from `kept`. Any thread.
LandTile MakeLandTile(const world::Footing& feet, const TilePlace& place, const KeptTiles& kept);

}  // namespace automation
