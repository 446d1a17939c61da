#include "sample/files/world/map_pictures.h"

#include <algorithm>
#include <fmt/format.h>
#include <vector>

#include "sample/files/world/land_grid.h"
#include "sample/files/world/placements.h"
#include "sample/files/world/top_view.h"
#include "sample/files/world/world_files.h"

namespace sample {
namespace {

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
  const Land& land = grid.Of();
  const float height = grid.At(x, z);
  if (land.Sea && height < 0)
    return Mix(Rgb(0x579994), Rgb(0x1A5461), std::min(1.0, -height / 24.0));
  const engine::Vec3 normal = glm::normalize(engine::Vec3(grid.At(x - 1, z) - grid.At(x + 1, z), 30,
                                                          grid.At(x, z - 1) - grid.At(x, z + 1)));
  const double light = 0.45 + 0.75 * std::max(0.0f, glm::dot(normal, SunWay));
  const Colour cover = ColourOf(land.Cover(grid.X(x), grid.Z(z), height, grid.SlopeAt(x, z)));
  return {std::min(1.0, cover.R * light), std::min(1.0, cover.G * light),
          std::min(1.0, cover.B * light)};
}

constexpr int Side = 256;                        // pixels of a picture
constexpr int Finer = 2;                         // spots each way that make a pixel
constexpr float RegionSize = 1920, Reach = 160;  // of the largest thing, with its shade

// Between the points of the grid, which lie seven pixels apart when one looks closely.
class Ground {
 public:
  Ground(const LandGrid& grid, int column, int row) {
    for (int z = 0; z < Points; ++z)
      for (int x = 0; x < Points; ++x)
        points_[z * Points + x] =
            LandAt(grid, std::min(column * LandGrid::RegionCells + x, grid.Columns() - 1),
                   std::min(row * LandGrid::RegionCells + z, grid.Rows() - 1));
  }
  Colour At(double x, double z) const {  // in points
    const int left = static_cast<int>(x), low = static_cast<int>(z);
    const auto between = [&](int line) {
      const Colour* points = &points_[line * Points + left];
      return Mix(points[0], points[1], x - left);
    };
    return Mix(between(low), between(low + 1), z - low);
  }

 private:
  static constexpr int Points = LandGrid::RegionCells + 1;
  std::vector<Colour> points_ = std::vector<Colour>(static_cast<std::size_t>(Points) * Points);
};

// `ground` answers the colour of a spot where nothing stands.
template <class Floor>
Canvas Picture(const TopView& view, const Floor& ground) {
  Canvas picture(Side, Side, 1);
  cairo_surface_flush(picture.Surface());
  for (int y = 0; y < Side; ++y)
    for (int x = 0; x < Side; ++x) {
      Colour sum{0, 0, 0};
      for (int i = 0; i < Finer * Finer; ++i) {
        const int column = x * Finer + i % Finer, row = (Side - 1 - y) * Finer + i / Finer;
        const TopView::Spot& spot = view.At(column, row);
        const bool stands = spot.Height > std::numeric_limits<float>::lowest();
        const Colour ink = stands ? spot.Ink : ground(column, row, spot.Shaded);
        sum = {sum.R + ink.R, sum.G + ink.G, sum.B + ink.B};
      }
      std::uint8_t* pixel = picture.Pixels() + y * picture.RowBytes() + x * 4;
      const double share = 255.0 / (Finer * Finer);
      pixel[0] = static_cast<std::uint8_t>(sum.B * share);
      pixel[1] = static_cast<std::uint8_t>(sum.G * share);
      pixel[2] = static_cast<std::uint8_t>(sum.R * share);
      pixel[3] = 255;
    }
  cairo_surface_mark_dirty(picture.Surface());
  return picture;
}

void AddLand(Paintings& pictures, const Land& land, TopView& view) {
  const LandGrid grid(land);
  const std::vector<Placement> things = &land == &Vale ? ThingsInVale(grid) : ThingsInCourt(grid);
  for (int row = land.FromRow; row <= land.ToRow; ++row)
    for (int column = land.FromColumn; column <= land.ToColumn; ++column) {
      const engine::Vec2 least = engine::Vec2(column - land.Column, row - land.Row) * RegionSize;
      view.LookFrom(least);
      for (const Placement& thing : things) {
        const engine::Vec2 at = engine::Vec2(thing.X, thing.Z) - least;
        if (at.x > -Reach && at.y > -Reach && at.x < RegionSize + Reach &&
            at.y < RegionSize + Reach)
          view.Add(thing);
      }
      const Ground ground(grid, column - land.FromColumn, row - land.FromRow);
      constexpr double Step = static_cast<double>(LandGrid::RegionCells) / (Side * Finer);
      const auto floor = [&](int x, int z, bool shaded) {
        const Colour ink = ground.At((x + 0.5) * Step, (z + 0.5) * Step);
        return shaded ? Mix(ink, Rgb(0x1C2A2C), 0.34) : ink;
      };
      pictures.push_back(
          {fmt::format("minimap/{}x{}", column, row), Picture(view, floor), PictureCode::Blocks});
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
  TopView view(Side * Finer, RegionSize / (Side * Finer));
  AddLand(pictures, Vale, view);
  AddLand(pictures, Court, view);
  AddBarrow(pictures, view);
  return pictures;
}

}  // namespace sample
