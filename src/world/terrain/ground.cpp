#include "world/terrain/ground.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace world {
namespace {

using gamedata::RegionFile;

constexpr float kNone = std::numeric_limits<float>::quiet_NaN();

// As the triangles are drawn: cells are cut from their least to their greatest corner.
float HeightIn(const RegionFile& file, int x, int z, float alongX, float alongZ) {
  const float* low =
      &file.HeightGrid[static_cast<std::size_t>((z + 1) * RegionFile::Heights + x + 1)];
  const float* high = low + RegionFile::Heights;
  if (alongX >= alongZ) return low[0] + alongX * (low[1] - low[0]) + alongZ * (high[1] - low[1]);
  return low[0] + alongZ * (high[0] - low[0]) + alongX * (high[1] - high[0]);
}

}  // namespace

void Ground::Add(TerrainRegion region) {
  Drop(region.Place);
  regions_.push_back(std::move(region));
}

void Ground::Drop(RegionPlace place) {
  std::erase_if(regions_, [&](const TerrainRegion& region) { return region.Place == place; });
  last_ = 0;
}

const TerrainRegion* Ground::Find(RegionPlace place) const {
  const auto found = std::ranges::find(regions_, place, &TerrainRegion::Place);
  return found == regions_.end() ? nullptr : &*found;
}

Ground::Spot Ground::At(float x, float z) const {
  const auto in = [&](const TerrainRegion& region) {
    return x >= region.Origin.x && z >= region.Origin.z &&
           x < region.Origin.x + RegionPlace::Size && z < region.Origin.z + RegionPlace::Size;
  };
  if (last_ >= regions_.size() || !in(regions_[last_])) {
    const auto found = std::ranges::find_if(regions_, in);
    if (found == regions_.end()) return {};
    last_ = static_cast<std::size_t>(found - regions_.begin());
  }
  const TerrainRegion& region = regions_[last_];
  return {region.Ground.get(), (x - region.Origin.x) / RegionPlace::CellSize,
          (z - region.Origin.z) / RegionPlace::CellSize};
}

float Ground::HeightAt(float x, float z) const {
  const Spot spot = At(x, z);
  if (!spot.File) return kNone;
  const int column = std::min(static_cast<int>(spot.X), RegionFile::Cells - 1);
  const int row = std::min(static_cast<int>(spot.Z), RegionFile::Cells - 1);
  if (spot.File->Flags[static_cast<std::size_t>(row * RegionFile::Cells + column)] &
      RegionFile::Hole)
    return kNone;
  return HeightIn(*spot.File, column, row, spot.X - static_cast<float>(column),
                  spot.Z - static_cast<float>(row));
}

engine::Vec3 Ground::NormalAt(float x, float z) const {
  constexpr float Half = RegionPlace::CellSize / 2;
  const engine::Vec3 normal(HeightAt(x - Half, z) - HeightAt(x + Half, z), RegionPlace::CellSize,
                            HeightAt(x, z - Half) - HeightAt(x, z + Half));
  // Beside missing ground one of the heights is none.
  if (std::isnan(normal.x) || std::isnan(normal.z)) return {0, 1, 0};
  return glm::normalize(normal);
}

bool Ground::BlockedAt(float x, float z) const {
  const Spot spot = At(x, z);
  if (!spot.File) return true;
  const int column = std::min(static_cast<int>(spot.X), RegionFile::Cells - 1);
  const int row = std::min(static_cast<int>(spot.Z), RegionFile::Cells - 1);
  return spot.File->Flags[static_cast<std::size_t>(row * RegionFile::Cells + column)] &
         RegionFile::Blocked;
}

std::optional<std::uint16_t> Ground::TileAt(float x, float z) const {
  const Spot spot = At(x, z);
  if (!spot.File) return {};
  const int column = static_cast<int>(spot.X + 0.5f), row = static_cast<int>(spot.Z + 0.5f);
  return spot.File
      ->TileIds[spot.File->Tiles[static_cast<std::size_t>(row * RegionFile::Points + column)]];
}

std::optional<float> Ground::WaterAt(float x, float z) const {
  constexpr float CellsPerSquare = RegionPlace::SquareSize / RegionPlace::CellSize;
  const Spot spot = At(x, z);
  if (!spot.File) return {};
  const int column = std::min(static_cast<int>(spot.X / CellsPerSquare), RegionFile::Squares - 1);
  const int row = std::min(static_cast<int>(spot.Z / CellsPerSquare), RegionFile::Squares - 1);
  const float height =
      spot.File->Water[static_cast<std::size_t>(row * RegionFile::Squares + column)].Height;
  if (std::isnan(height)) return {};
  return height;
}

}  // namespace world
