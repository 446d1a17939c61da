#include "sample/files/world/map_pictures.h"

#include <algorithm>
#include <fmt/format.h>

#include "sample/files/world/land_grid.h"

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

}  // namespace

Paintings MapPictures() {
  constexpr int Side = LandGrid::RegionCells;
  Paintings pictures;
  for (const Land* land : {&Vale, &Court}) {
    const LandGrid grid(*land);
    for (int row = land->FromRow; row <= land->ToRow; ++row)
      for (int column = land->FromColumn; column <= land->ToColumn; ++column) {
        Canvas picture(Side, Side, 2);
        for (int z = 0; z < Side; ++z)
          for (int x = 0; x < Side; ++x)
            picture.Fill(Outline::Box(x, Side - 1 - z, 1, 1),
                         LandAt(grid, (column - land->FromColumn) * Side + x,
                                (row - land->FromRow) * Side + z));
        pictures.push_back(
            {fmt::format("minimap/{}x{}", column, row), std::move(picture), PictureCode::Blocks});
      }
  }
  return pictures;
}

}  // namespace sample
