#pragma once

#include <cstdint>
#include <map>
#include <optional>

#include "engine/core/handle.h"

namespace engine {
class Object;
}
namespace gamedata {
struct StructureRow;
}

namespace world {

class WorldTerrain;

// The gates, towers and walls of fortresses that are too far off to be announced as entities: each
// stands at its spot until an entity takes its place. Part of the `WorldTerrain`.
class FarStructures {
 public:
  // What is none stays as it was.
  void SetMark(std::uint32_t structure, std::optional<std::uint32_t> uniqueId,
               std::optional<std::uint16_t> state);
  void Step(WorldTerrain& world, double now);

 private:
  struct Mark {
    std::uint32_t UniqueId = 0;
    std::optional<std::uint16_t> State;
    engine::Handle<engine::Object> Shown;
  };
  static bool IsWanted(const WorldTerrain& world, const gamedata::StructureRow& row,
                       const Mark& mark);
  static engine::Object* Stand(WorldTerrain& world, const gamedata::StructureRow& row);

  std::map<std::uint32_t, Mark> marks_;  // by structure
  double next_ = 0;
};

}  // namespace world
