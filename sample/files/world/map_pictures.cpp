/*
 * Draws the maps: a picture from above for each region of both lands, and four for each floor of
 * the barrow. MapPictures makes two views, a finer one for the town, and they are used again from
 * picture to picture. Each time the view is first set on a corner with LookFrom, then given what
 * stands there, and then Picture reads it spot by spot, asking the floor for a colour where
 * nothing stands. For the lands that colour comes from Ground, which blends the points of the
 * grid.
 */
#include "sample/files/world/map_pictures.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <vector>

#include "sample/files/paint/noise.h"
#include "sample/files/world/land_grid.h"
#include "sample/files/world/placements.h"
#include "sample/files/world/placer.h"
#include "sample/files/world/top_view.h"
#include "sample/files/world/world_files.h"

namespace sample {
namespace {

// These are the base colours of the ground pictures, except that paving has the colour of a stone,
// not of the joints. Changed on one side only, map and ground no longer match.
Colour ColourOf(Soil soil) {
  switch (soil) {
    case Soil::Meadow:
      return Rgb(0x8C9A52);
    case Soil::LightMeadow:
      return Rgb(0x939D55);
    case Soil::WarmMeadow:
      return Rgb(0xA39F58);
    case Soil::DryGrass:
      return Rgb(0xB3A266);
    case Soil::Path:
      return Rgb(0xC2A67C);
    case Soil::Sand:
      return Rgb(0xDCC69A);
    case Soil::Rock:
      return Rgb(0x8F877B);
    case Soil::Paving:
      return Rgb(0xB7A88F);
    case Soil::Snow:
      return Rgb(0xE4E8E6);
  }
  return {};
}

Colour LandAt(const LandGrid& grid, int x, int z) {
  const float height = grid.At(x, z);
  // The differences span two cells, hence 30 for the upright part. Flat ground gets 0.45 + 0.75 *
  // 0.799, about 1.05, a little brighter than its soil; the cap at 1 is there because Picture
  // turns the result into bytes.
  const engine::Vec3 normal = glm::normalize(engine::Vec3(grid.At(x - 1, z) - grid.At(x + 1, z), 30,
                                                          grid.At(x, z - 1) - grid.At(x, z + 1)));
  const double light = 0.45 + 0.75 * std::max(0.0f, glm::dot(normal, SunWay));
  const Colour cover = ColourOf(grid.Of().Cover(grid.X(x), grid.Z(z), height, grid.SlopeAt(x, z)));
  return {std::min(1.0, cover.R * light), std::min(1.0, cover.G * light),
          std::min(1.0, cover.B * light)};
}

constexpr int Side = 256, TownSide = 512;        // pixels of a picture
constexpr int Finer = 2;                         // spots each way that make a pixel
constexpr float RegionSize = 1920, Reach = 160;  // of the largest thing, with its shade

// Between the points of the grid, which lie seven pixels apart when one looks closely. The land is
// torn along the water and where the map ends, with a pale edge.
class Ground {
 public:
  Ground(const LandGrid& grid, int column, int row)
      : sea_(grid.Of().Sea),
        left_(column * Cells),
        near_(row * Cells),
        columns_(grid.Columns()),
        rows_(grid.Rows()) {
    for (int z = 0; z < Points; ++z)
      for (int x = 0; x < Points; ++x) {
        // There is one point more than cells, so that neighbouring pictures share their border. In
        // the last column and row that point repeats the one before.
        const int atX = std::min(left_ + x, grid.Columns() - 1),
                  atZ = std::min(near_ + z, grid.Rows() - 1);
        points_[z * Points + x] = {LandAt(grid, atX, atZ), grid.At(atX, atZ)};
      }
  }
  // Needs x and z from 0 to below 128, since the next point is read as well. AddLand passes at
  // most 127.94.
  Colour At(double x, double z) const {  // in points
    const int left = static_cast<int>(x), low = static_cast<int>(z);
    const Point* below = &points_[low * Points + left];
    const Point* above = below + Points;
    const double u = x - left, v = z - low;
    const Colour land =
        Mix(Mix(below[0].Land, below[1].Land, u), Mix(above[0].Land, above[1].Land, u), v);
    if (!sea_) return land;
    constexpr Colour Paper = Rgb(0xF4E9CF), Deep = Rgb(0x1A5461);
    const double height = std::lerp(std::lerp(below[0].Height, below[1].Height, u),
                                    std::lerp(above[0].Height, above[1].Height, u), v);
    constexpr double Ragged = 5, Edge = 1.6;  // of the height
    // Counted from the corner of the land, not of the picture, so that the torn line runs on into
    // the next picture.
    const double tear = (Clouds((x + left_) * 1.9, (z + near_) * 1.9, 3) - 0.5) * Ragged;
    const double end = Inside(x + left_, z + near_);
    // The colour deepens with the water, in full from -24 down, and also towards the end of the
    // map, so that the sea passes into the plain colour beyond it.
    if (height <= tear)
      return Mix(Rgb(0x579994), Deep, std::clamp(std::max(-height / 24.0, 1 - end / 12), 0.0, 1.0));
    if (end < 0) return Deep;
    return height <= tear + Edge || end < 0.5 ? Paper : land;
  }
  static constexpr double Margin = 30;  // where nothing of the land is shown any more

 private:
  static constexpr int Cells = LandGrid::RegionCells, Points = Cells + 1;
  struct Point {
    Colour Land;
    double Height;
  };
  // So far from where the map ends; below 0 beyond it.
  double Inside(double x, double z) const {
    // Where the noise is 0.5, the end lies 15 points inside the border: 1 + 28 * 0.5.
    return std::min({x, z, columns_ - 1 - x, rows_ - 1 - z}) - 1 -
           (Margin - 2) * (1.5 * Clouds(x / 14, z / 14, 4) - 0.25);
  }

  bool sea_;
  int left_, near_, columns_, rows_;
  std::vector<Point> points_ = std::vector<Point>(static_cast<std::size_t>(Points) * Points);
};

// `ground` answers the colour of a spot where nothing stands.
template <class Floor>
Canvas Picture(const TopView& view, const Floor& ground, int side = Side) {
  Canvas picture(side, side, 1);
  // Cairo must finish its own drawing before the pixels are written by hand, and be told of the
  // change afterwards.
  cairo_surface_flush(picture.Surface());
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      Colour sum{0, 0, 0};
      for (int i = 0; i < Finer * Finer; ++i) {
        // Spots count from the south but rows of the picture from the top, so y is turned round:
        // with a side of 256 the first row takes spots 510 and 511.
        const int column = x * Finer + i % Finer, row = (side - 1 - y) * Finer + i / Finer;
        const TopView::Spot& spot = view.At(column, row);
        const bool stands = spot.Height > std::numeric_limits<float>::lowest();
        const Colour ink = stands ? spot.Ink : ground(column, row, spot.Shaded);
        sum = {sum.R + ink.R, sum.G + ink.G, sum.B + ink.B};
      }
      std::uint8_t* pixel = picture.Pixels() + y * picture.RowBytes() + x * 4;
      const double share = 255.0 / (Finer * Finer);
      // Blue comes first, as in Cairo's pixels on a little-endian machine. Four spots of 1 times
      // 63.75 give 255, so no ink may be brighter than 1.
      pixel[0] = static_cast<std::uint8_t>(sum.B * share);
      pixel[1] = static_cast<std::uint8_t>(sum.G * share);
      pixel[2] = static_cast<std::uint8_t>(sum.R * share);
      pixel[3] = 255;
    }
  cairo_surface_mark_dirty(picture.Surface());
  return picture;
}

// The town is looked at from close by.
void AddLand(Paintings& pictures, const Land& land, TopView& far, TopView& near) {
  const LandGrid grid(land);
  // Told apart by address: a copy of Vale would be furnished as the court.
  const std::vector<Placement> things = &land == &Vale ? ThingsInVale(grid) : ThingsInCourt(grid);
  for (int row = land.FromRow; row <= land.ToRow; ++row)
    for (int column = land.FromColumn; column <= land.ToColumn; ++column) {
      const engine::Vec2 least = engine::Vec2(column - land.Column, row - land.Row) * RegionSize;
      const bool town = &land == &Vale && least == engine::Vec2(0);
      TopView& view = town ? near : far;
      const int side = town ? TownSide : Side;
      view.LookFrom(least);
      const engine::Vec2 all(land.ToColumn - land.FromColumn + 1, land.ToRow - land.FromRow + 1),
          corner(land.FromColumn - land.Column, land.FromRow - land.Row);
      for (const Placement& thing : things) {
        const engine::Vec2 inside = engine::Vec2(thing.X, thing.Z) - corner * RegionSize;
        const engine::Vec2 beyond = all * RegionSize - inside;
        // Leaves out what stands within 450 of the border, where Ground tears the land away.
        if (land.Sea && std::min({inside.x, inside.y, beyond.x, beyond.y}) <
                            Ground::Margin * LandGrid::CellSize)
          continue;
        if (thing.ObjectId == thing::Cliff) continue;  // from above, part of the slope
        const engine::Vec2 at = engine::Vec2(thing.X, thing.Z) - least;
        // Things from neighbouring regions count too, as far as they or their shade may reach in.
        if (at.x > -Reach && at.y > -Reach && at.x < RegionSize + Reach &&
            at.y < RegionSize + Reach)
          view.Add(thing);
      }
      const Ground ground(grid, column - land.FromColumn, row - land.FromRow);
      // Points of the grid for each spot: 0.25, or 0.125 in the town.
      const double step = static_cast<double>(LandGrid::RegionCells) / (side * Finer);
      const auto floor = [&](int x, int z, bool shaded) {
        const Colour ink = ground.At((x + 0.5) * step, (z + 0.5) * step);
        return shaded ? Mix(ink, Rgb(0x1C2A2C), 0.34) : ink;
      };
      pictures.push_back({fmt::format("minimap/{}x{}", column, row), Picture(view, floor, side),
                          PictureCode::Blocks});
    }
}

// Each floor of a dungeon has pictures of its own; rooms are looked into below their roofs.
void AddBarrow(Paintings& pictures, TopView& view) {
  constexpr float Roof = 40;
  constexpr int Middle = 128;
  const gamedata::DungeonFile barrow = Barrow();
  for (const int floor : {1, 2})
    for (const int row : {-1, 0})
      for (const int column : {-1, 0}) {
        view.LookFrom(engine::Vec2(column, row) * RegionSize);
        for (const auto& [place, room] : barrow.Models)
          if (barrow.Areas[barrow.Rooms[room].AreaNumber].Floor == floor)
            view.Add({place.ObjectId, place.Position.x, place.Position.z, place.Position.y,
                      place.Heading, 1},
                     place.Position.y + Roof);
        pictures.push_back(
            {fmt::format("minimap_d/barrow_{}_{}x{}", floor, Middle + column, Middle + row),
             Picture(view, [](int, int, bool) { return Rgb(0x14110E); }), PictureCode::Blocks});
      }
}

}  // namespace

Paintings MapPictures() {
  Paintings pictures;
  // A spot is 3.75 units wide here and 1.875 in the town. A view needs as many spots as Picture
  // reads from it, side * Finer each way.
  TopView view(Side * Finer, RegionSize / (Side * Finer));
  TopView near(TownSide * Finer, RegionSize / (TownSide * Finer));
  AddLand(pictures, Vale, view, near);
  AddLand(pictures, Court, view, near);
  AddBarrow(pictures, view);
  return pictures;
}

}  // namespace sample
