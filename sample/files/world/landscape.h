#pragma once

#include <cstdint>

namespace sample {

// What the ground is made of; the numbers are those of the tile pictures.
enum class Soil : std::uint16_t {
  Meadow = 1,
  LightMeadow,
  WarmMeadow,
  DryGrass,
  Path,
  Sand,
  Rock,
  Paving,
  Snow,
};

// A piece of land, in units from the corner of its first region, x to the east and z to the north.
struct Land {
  int Column, Row;                           // of the region at 0, 0
  int FromColumn, FromRow, ToColumn, ToRow;  // all of its regions
  double (*Height)(double x, double z);
  Soil (*Cover)(double x, double z, double height, double slope);
  bool Sea;  // water stands wherever the ground lies below 0
};

// The vale: a town on a river, meadow and sea to the south, hills, a lake and snow to the north.
extern const Land Vale;
// A walled court where characters are chosen.
extern const Land Court;

inline constexpr double RiverZ = 430;   // its middle, where the town lies
inline constexpr double BridgeX = 470;  // over the ford
// Rams behind rails, in the corner of the south meadow: one sees them, and can't get at them.
inline constexpr double FoldX = 330, FoldZ = -1690;
inline constexpr float FoldHalf = 100;

}  // namespace sample
