#pragma once

#include <algorithm>
#include <cmath>
#include <compare>
#include <cstdint>
#include <cstdlib>

#include "engine/core/geometry.h"

namespace world {

// The column and row of a region on the map.
struct RegionPlace {
  static constexpr float Size = 1920;       // of a region, in units
  static constexpr float CellSize = 15;     // of its ground
  static constexpr float SquareSize = 240;  // of its water
  static constexpr std::uint16_t DungeonBit = 0x8000;

  int Column = 0, Row = 0;

  static constexpr RegionPlace Of(std::uint16_t id) { return {id & 0xFF, id >> 8}; }
  constexpr std::uint16_t Id() const {
    return static_cast<std::uint16_t>((Column & 0xFF) | (Row & 0xFF) << 8);
  }
  // In regions, also across corners.
  int DistanceTo(RegionPlace other) const {
    return std::max(std::abs(Column - other.Column), std::abs(Row - other.Row));
  }
  friend constexpr auto operator<=>(RegionPlace, RegionPlace) = default;
};

// How places on the map and points in the world belong together: the corner of the base region is
// the world's origin. A dungeon has its base at 0, 0.
struct MapFrame {
  RegionPlace Base;
  bool Dungeon = false;

  RegionPlace RegionOf(engine::Vec3 point) const {
    if (Dungeon) return Base;
    return {Base.Column + static_cast<int>(std::floor(point.x / RegionPlace::Size)),
            Base.Row + static_cast<int>(std::floor(point.z / RegionPlace::Size))};
  }
  engine::Vec3 OriginOf(RegionPlace region) const {
    if (Dungeon) return {0, 0, 0};
    return {static_cast<float>(region.Column - Base.Column) * RegionPlace::Size, 0,
            static_cast<float>(region.Row - Base.Row) * RegionPlace::Size};
  }
  // What the player reads as X and Y, and the points of the world map.
  engine::Vec2 GameCoordinates(engine::Vec3 point) const {
    if (Dungeon) return {point.x / 10, point.z / 10};
    return {(point.x / RegionPlace::Size + static_cast<float>(Base.Column - 135)) * 192,
            (point.z / RegionPlace::Size + static_cast<float>(Base.Row - 92)) * 192};
  }
  engine::Vec3 PointOfGame(engine::Vec2 game) const {  // at height 0
    if (Dungeon) return {game.x * 10, 0, game.y * 10};
    return {(game.x / 192 - static_cast<float>(Base.Column - 135)) * RegionPlace::Size, 0,
            (game.y / 192 - static_cast<float>(Base.Row - 92)) * RegionPlace::Size};
  }
};

}  // namespace world
