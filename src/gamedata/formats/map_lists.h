#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/platform/bytes.h"

// The lists of the map: text with tabs between the columns. A line whose first column is no number
// is skipped.
namespace gamedata {

struct GroundTile {
  std::string Kind;  // "FIELD", "SAND", "SNOW"
  std::string Picture;
};
using TileList = std::unordered_map<std::uint32_t, GroundTile>;
TileList ReadTileList(engine::ByteView bytes);

struct MapObject {
  bool NoCollider = false;
  std::string Model;

  bool IsPlant() const { return Model.find("/nature/") != std::string::npos; }
  bool Collides() const { return !NoCollider && !IsPlant(); }  // rays hit it
};
using ObjectList = std::unordered_map<std::uint32_t, MapObject>;
ObjectList ReadObjectList(engine::ByteView bytes);

using ObjectNames = std::unordered_map<std::uint32_t, std::string>;
ObjectNames ReadObjectNames(engine::ByteView bytes);

// Which regions there are.
struct MapInfo {
  std::int32_t Columns = 0, Rows = 0;
  std::vector<std::uint8_t> Present;  // row after row; 0: none
  bool Has(int column, int row) const {
    if (column < 0 || row < 0 || column >= Columns || row >= Rows) return false;
    return Present[static_cast<std::size_t>(row) * static_cast<std::size_t>(Columns) +
                   static_cast<std::size_t>(column)] != 0;
  }
};
MapInfo ReadMapInfo(engine::ByteView bytes);

// Sky, light and fog of a region through the day.
struct DayEnvironment {
  struct Hour {
    float At = 12;
    engine::Vec3 SkyTop{0}, Horizon{0}, Tint{1};
    float Ambient = 1, FogStart = 0, FogEnd = 1, Clouds = 0;
  };
  std::string Name;
  std::vector<Hour> Hours;  // by time, at least one
};
using EnvironmentList = std::unordered_map<std::uint32_t, DayEnvironment>;
EnvironmentList ReadEnvironments(engine::ByteView bytes);

}  // namespace gamedata
