#pragma once

#include <string>

#include "engine/core/handle.h"
#include "world/entities/world_taps.h"

namespace options {
class OptionsStore;
}

namespace world {

class EntityManager;
class PlayerController;
class WorldTerrain;

// "X:6418.0 Y:1028.0 (h 12.1) region 168,97 local 820,680"
std::string PositionReadout(const WorldTerrain& world, engine::Vec3 point);

// A tap on the ground sends the own character there. For one world; owned by whoever opened it.
class GroundTap {
 public:
  struct Surroundings {
    engine::Handle<WorldTerrain> World;
    engine::Handle<PlayerController> Player;
    EntityManager& Entities;
    const EntitySettings& Settings;
    options::OptionsStore& Options;
  };
  explicit GroundTap(Surroundings around) : around_(std::move(around)) {}

  void OnGroundTap(const WorldTap& tap);

 private:
  void WalkAhead(const WorldTap& tap);
  void Log(const std::string& what) const;
  void LogTap(const WorldTap& tap, const std::string& what) const;

  Surroundings around_;
};

}  // namespace world
