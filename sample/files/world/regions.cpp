/*
 * Turns a land and the things in it into region files, one for each column and row that the land
 * covers. RegionFiles starts a job per region; MakeRegion fills in heights, soils, shade, flags
 * and water, and the job then adds the things that stand there. The jobs share the grid, the
 * shadows and the list of things, only read them, and write to a RegionFile of their own.
 */
#include "sample/files/world/regions.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <future>

#include "engine/platform/thread_pool.h"
#include "gamedata/formats/region_file.h"
#include "sample/files/models/format_writer.h"
#include "sample/files/world/shadows.h"

namespace sample {
namespace {

using gamedata::RegionFile;

struct Corner {
  int X, Z;  // of the region, in points of the land
};

// Tiles store a place in the file's own list of soils, which grows when a soil first turns up: the
// first gets 0, the next new one 1. The number is one byte, so a region can tell at most 256 soils
// apart.
std::uint8_t TileNumber(RegionFile& file, Soil soil) {
  const auto id = static_cast<std::uint16_t>(soil);
  auto found = std::ranges::find(file.TileIds, id);
  if (found == file.TileIds.end()) found = file.TileIds.insert(found, id);
  return static_cast<std::uint8_t>(found - file.TileIds.begin());
}

// The share of the spots around a point that the sun reaches.
std::uint8_t ShadeAt(const LandGrid& grid, const Shadows& shadows, int x, int z) {
  constexpr double Reach = 6;
  int lit = 0, spots = 0;
  for (const double dx : {-Reach, Reach})
    for (const double dz : {-Reach, Reach}) {
      const double atX = grid.X(x) + dx, atZ = grid.Z(z) + dz;
      lit += shadows.Lit(engine::Vec3(atX, grid.HeightAt(atX, atZ), atZ));
      ++spots;
    }
  // Four spots give five steps: with three of them lit the shade is 765 / 4, so 191.
  return static_cast<std::uint8_t>(lit * 255 / spots);
}

std::uint8_t FlagsOf(const LandGrid& grid, int x, int z) {
  const float a = grid.At(x, z), b = grid.At(x + 1, z), c = grid.At(x, z + 1),
              d = grid.At(x + 1, z + 1);
  // Takes the larger rise along each axis and joins the two. More than a cell's size means steeper
  // than 45 degrees; rises of 0.8 cells both ways give 1.13 and block the cell.
  const bool steep = std::hypot(std::max(std::abs(b - a), std::abs(d - c)),
                                std::max(std::abs(c - a), std::abs(d - b))) > LandGrid::CellSize;
  const bool deep = grid.Of().Sea && std::min({a, b, c, d}) < -10;
  const bool edge = x == 0 || z == 0 || x == grid.Columns() - 1 || z == grid.Rows() - 1;
  return steep || deep || edge ? RegionFile::Blocked : 0;
}

RegionFile MakeRegion(const LandGrid& grid, const Shadows& shadows, Corner corner) {
  const Land& land = grid.Of();
  RegionFile file;
  file.Environment = 1;
  // One more point on each side than the region has, so heights just over the border are known
  // too. At the rim of the land this asks the grid for points outside it.
  for (int z = -1; z <= RegionFile::Points; ++z)
    for (int x = -1; x <= RegionFile::Points; ++x)
      file.HeightGrid.push_back(grid.At(corner.X + x, corner.Z + z));
  for (int z = corner.Z; z < corner.Z + RegionFile::Points; ++z)
    for (int x = corner.X; x < corner.X + RegionFile::Points; ++x) {
      const Soil soil = land.Cover(grid.X(x), grid.Z(z), grid.At(x, z), grid.SlopeAt(x, z));
      file.Tiles.push_back(TileNumber(file, soil));
      file.Shade.push_back(ShadeAt(grid, shadows, x, z));
    }
  for (int z = corner.Z; z < corner.Z + RegionFile::Cells; ++z)
    for (int x = corner.X; x < corner.X + RegionFile::Cells; ++x)
      file.Flags.push_back(FlagsOf(grid, x, z));
  constexpr int Square = RegionFile::Cells / RegionFile::Squares;
  // A land without sea skips this loop. In others a square gets water at height 0 once one of its
  // points lies below 0, and its far border counts as well.
  for (int square = 0; square < RegionFile::Squares * RegionFile::Squares && land.Sea; ++square) {
    const int left = corner.X + square % RegionFile::Squares * Square,
              near = corner.Z + square / RegionFile::Squares * Square;
    for (int z = near; z <= near + Square; ++z)
      for (int x = left; x <= left + Square; ++x)
        if (grid.At(x, z) < 0) file.Water[static_cast<std::size_t>(square)].Height = 0;
  }
  return file;
}

}  // namespace

GameFiles RegionFiles(const LandGrid& grid, std::span<const Placement> things) {
  const Land& land = grid.Of();
  const Shadows shadows(grid, things);
  engine::ThreadPool workers("Regions");
  std::vector<std::future<GameFile>> made;
  for (int row = land.FromRow; row <= land.ToRow; ++row)
    for (int column = land.FromColumn; column <= land.ToColumn; ++column)
      made.push_back(workers.Run([&grid, &land, &shadows, things, column, row] {
        // The job keeps references to the grid, the land and the shadows, and a view of the
        // things, so these must outlive it.
        constexpr double Size = LandGrid::RegionCells * LandGrid::CellSize;
        RegionFile file = MakeRegion(grid, shadows,
                                     {(column - land.FromColumn) * LandGrid::RegionCells,
                                      (row - land.FromRow) * LandGrid::RegionCells});
        // Places in the land count from region `Column`, `Row`, but the grid's points from
        // `FromColumn`, `FromRow`. With 4 and 3, region 3 starts at point 0 and at x = -Size.
        const double left = (column - land.Column) * Size, near = (row - land.Row) * Size;
        // A thing right on a border belongs to the region that begins there, so none is written
        // twice; one outside these regions is left out.
        for (const Placement& thing : things)
          if (std::floor((thing.X - left) / Size) == 0 && std::floor((thing.Z - near) / Size) == 0)
            file.Objects.push_back({thing.ObjectId,
                                    engine::Vec3(thing.X - left, thing.Height, thing.Z - near),
                                    thing.Heading, thing.Scale});
        return GameFile{fmt::format("region/{}x{}.rgn", column, row), WriteFormat(file),
                        Place::Map};
      }));
  GameFiles files;
  // Collected in the order the jobs were started, so the list doesn't depend on which ends first;
  // `get` waits for its job and passes on an exception from it.
  for (auto& file : made) files.push_back(file.get());
  return files;
}

}  // namespace sample
