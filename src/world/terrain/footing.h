#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "world/terrain/ground.h"
#include "world/terrain/walking_cells.h"

namespace world {

// Where a walk has ended.
struct WalkTrace {
  enum class Stop : std::uint8_t { None, Object, Terrain };
  engine::Vec3 End{0};
  Stop By = Stop::None;
  bool Stopped() const { return By != Stop::None; }
};

// What feet stand on and bump into: the terrain and the objects on it together. Main thread only.
class Footing {
 public:
  explicit Footing(MapFrame frame) : Terrain(frame) {}

  Ground Terrain;
  WalkingCells Objects;
  // Whether the walker passes through the walls of this object.
  std::function<bool(std::uint32_t object)> Passes;

  struct Surface {
    float Height;
    const WalkingCells::Cell* Cell;  // none: the terrain
  };
  // Of everything one can stand on at a place the highest that is at most a step above the
  // reference; the lowest when all are higher. None without ground.
  std::optional<Surface> SurfaceAt(float x, float reference, float z) const;
  // The object surface nearest in height, at most a step away.
  std::optional<float> CellHeightAt(engine::Vec3 point) const;
  std::optional<float> HighestCellAt(float x, float z) const;
  // The first one straight below.
  std::optional<float> HeightBelow(engine::Vec3 point, float distance) const;
  // Straight ahead until something is in the way; never slides along it.
  WalkTrace Trace(engine::Vec3 from, engine::Vec3 to) const;

  static constexpr float StepHeight = 8;

 private:
  template <class Visit>
  void VisitCells(float x, float z, Visit visit) const;
};

}  // namespace world
