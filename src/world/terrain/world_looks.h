#pragma once

#include "engine/core/geometry.h"

namespace engine {
class Camera;
class Object;
}  // namespace engine

namespace world {

struct RegionPlace;
struct TerrainRegion;

// Shows a world: ground, water, objects, sky. The world owns it and tells it what comes and goes;
// it asks the world for all else. Main thread only.
class WorldLooks {
 public:
  virtual ~WorldLooks() = default;

  virtual void RegionCame(const TerrainRegion& region) = 0;
  virtual void RegionLeft(RegionPlace region) = 0;
  // A placed object, marked `WorldObject`, stands where it belongs; it goes by being destroyed.
  virtual void ObjectCame(engine::Object& object) = 0;
  // Builds what has come, for at most so long; false when nothing is left to do.
  virtual bool Build(double milliseconds) = 0;

  virtual void UpdateForCamera(engine::Camera& camera) = 0;  // clip planes, daylight, fog
  virtual void StepWater() = 0;
  virtual void ApplyViewOffset(engine::Vec3 offset) = 0;
  // The light of a room of the dungeon, and hidden with it.
  virtual void PlaceBody(engine::Object& object, int room) = 0;
};

}  // namespace world
