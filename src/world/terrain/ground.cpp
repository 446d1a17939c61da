/*
 * Answers questions about the ground at a point of the world: its height, slope, tile, water and
 * whether it is blocked. Add and Drop keep regions_ and sheets_ in step, index for index.
 * Questions about a point go through At, which finds the sheet of the region under it and keeps a
 * copy in last_, so that another question about the same region needs no search. The point is then
 * turned into a cell, a grid point or a water square of that region.
 */
#include "world/terrain/ground.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace world {
namespace {

using gamedata::RegionFile;

constexpr float None = std::numeric_limits<float>::quiet_NaN();

constexpr float PerCell = 1 / RegionPlace::CellSize;
constexpr float PerSquare = 1 / RegionPlace::SquareSize;

// The last cell also has the border, where rounding may lead.
int CellAt(float inCells) {
  // inCells must not be negative: the cast cuts towards zero, so -0.4 would count as cell 0.
  return std::min(static_cast<int>(inCells), RegionFile::Cells - 1);
}

}  // namespace

void Ground::Add(TerrainRegion region) {
  // Adding a place again replaces its region, so a place stands in the lists once.
  Drop(region.Place);
  sheets_.push_back(SheetOf(region));
  regions_.push_back(std::move(region));
}

void Ground::Drop(RegionPlace place) {
  const auto found = std::ranges::find(regions_, place, &TerrainRegion::Place);
  if (found == regions_.end()) return;
  // The sheet goes first, while found still gives the index that both lists share.
  sheets_.erase(sheets_.begin() + (found - regions_.begin()));
  regions_.erase(found);
  // last_ holds bare pointers into a region's file, which may end with the region just erased.
  last_ = {};
}

// The pointer holds until the next Add or Drop, which may move the regions.
const TerrainRegion* Ground::Find(RegionPlace place) const {
  const auto found = std::ranges::find(regions_, place, &TerrainRegion::Place);
  return found == regions_.end() ? nullptr : &*found;
}

// The region must have its Ground. Flags stays null without holes, which spares HeightAt the
// lookup.
Ground::Sheet Ground::SheetOf(const TerrainRegion& region) {
  const RegionFile& file = *region.Ground;
  const bool holes = std::ranges::any_of(
      file.Flags, [](std::uint8_t flags) { return (flags & RegionFile::Hole) != 0; });
  return {region.Origin.x, region.Origin.z, file.HeightGrid.data(),
          holes ? file.Flags.data() : nullptr, &file};
}

// The result points to last_, so a later call may overwrite it.
const Ground::Sheet* Ground::At(float x, float z) const {
  // Near borders belong to the region, far ones don't: with Left at 0, x = 1920 is already the
  // next region's.
  const auto in = [&](const Sheet& sheet) {
    return x >= sheet.Left && z >= sheet.Near && x < sheet.Left + RegionPlace::Size &&
           z < sheet.Near + RegionPlace::Size;
  };
  if (last_.File && in(last_)) return &last_;
  const auto found = std::ranges::find_if(sheets_, in);
  if (found == sheets_.end()) return nullptr;
  last_ = *found;
  return &last_;
}

float Ground::HeightAt(float x, float z) const {
  const Sheet* sheet = At(x, z);
  if (!sheet) return None;
  const float inX = (x - sheet->Left) * PerCell, inZ = (z - sheet->Near) * PerCell;
  const int column = CellAt(inX), row = CellAt(inZ);
  if (sheet->Flags && (sheet->Flags[row * RegionFile::Cells + column] & RegionFile::Hole))
    return None;
  const float alongX = inX - static_cast<float>(column), alongZ = inZ - static_cast<float>(row);
  // As the triangles are drawn: cells are cut from their least to their greatest corner.
  const float* low = sheet->Heights + (row + 1) * RegionFile::Heights + column + 1;
  const float* high = low + RegionFile::Heights;
  // The third corner of the triangle under the point. At 18, 21 from the region's corner, inX is
  // 1.2 and inZ 1.4, so alongX is 0.2 and alongZ 0.4: side is high[0], and the height is low[0] +
  // 0.4 * (side - low[0]) + 0.2 * (high[1] - side).
  const float side = *(alongX >= alongZ ? low + 1 : high);
  return low[0] + std::max(alongX, alongZ) * (side - low[0]) +
         std::min(alongX, alongZ) * (high[1] - side);
}

engine::Vec3 Ground::NormalAt(float x, float z) const {
  constexpr float Half = RegionPlace::CellSize / 2;
  // Heights half a cell to both sides give the slope. Ground that rises 15 over 15 units of x
  // gives (-15, 15, 0), which leans back against the rise.
  const engine::Vec3 normal(HeightAt(x - Half, z) - HeightAt(x + Half, z), RegionPlace::CellSize,
                            HeightAt(x, z - Half) - HeightAt(x, z + Half));
  // Beside missing ground one of the heights is none.
  if (std::isnan(normal.x) || std::isnan(normal.z)) return {0, 1, 0};
  return glm::normalize(normal);
}

bool Ground::BlockedAt(float x, float z) const {
  const Sheet* sheet = At(x, z);
  if (!sheet) return true;
  const int column = CellAt((x - sheet->Left) * PerCell), row = CellAt((z - sheet->Near) * PerCell);
  // Taken from the file, as the sheet's own Flags is null for a region without holes.
  return sheet->File->Flags[static_cast<std::size_t>(row * RegionFile::Cells + column)] &
         RegionFile::Blocked;
}

std::optional<std::uint16_t> Ground::TileAt(float x, float z) const {
  const Sheet* sheet = At(x, z);
  if (!sheet) return {};
  // Adding a half rounds to the nearest point: 22 units give 1.97 and so point 1, 23 give 2.03 and
  // so point 2.
  const int column = static_cast<int>((x - sheet->Left) * PerCell + 0.5f),
            row = static_cast<int>((z - sheet->Near) * PerCell + 0.5f);
  return sheet->File
      ->TileIds[sheet->File->Tiles[static_cast<std::size_t>(row * RegionFile::Points + column)]];
}

std::optional<float> Ground::WaterAt(float x, float z) const {
  const Sheet* sheet = At(x, z);
  if (!sheet) return {};
  const int column =
                std::min(static_cast<int>((x - sheet->Left) * PerSquare), RegionFile::Squares - 1),
            row =
                std::min(static_cast<int>((z - sheet->Near) * PerSquare), RegionFile::Squares - 1);
  const float height =
      sheet->File->Water[static_cast<std::size_t>(row * RegionFile::Squares + column)].Height;
  // A square without water has no number as its height.
  if (std::isnan(height)) return {};
  return height;
}

}  // namespace world
