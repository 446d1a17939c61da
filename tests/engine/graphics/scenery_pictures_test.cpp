/*
 * Renders one landscape of sky, two-tile terrain, a lamp and water, and checks the picture at two
 * points. Materials, textures and meshes are locals that the scene refers to, so they have to live
 * until the camera has rendered.
 */
#include <cmath>

#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/global_values.h"
#include "engine/graphics/point_light.h"
#include "engine/graphics/render_world.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/texture_array.h"
#include "solids.h"
#include "support/screen_test.h"

namespace engine {
namespace {

class SceneryPictures : public tests::ScreenTest {};

Picture Plain(int size, Color color) {
  Picture picture{.width = size, .height = size};
  for (int i = 0; i < size * size; ++i)
    for (float channel : {color.r, color.g, color.b, color.a})
      picture.rgba.push_back(static_cast<std::uint8_t>(channel * 255));
  return picture;
}

TEST_F(SceneryPictures, GroundOfTwoTilesWaterAndSky) {
  globals = {};
  Engine engine({.screen = ScreenKind::None});
  Scene& scene = engine.Objects();
  Camera& camera = scene.Create("Camera").Add<Camera>();
  camera.Owner().SetPosition({0, 14, -40});
  camera.Owner().LookAt({0, 6, 0});

  const auto sky = Material::Make("Tornvale/Sky");
  const auto dome = tests::Ball(900);
  scene.Create("Sky").Add<Renderer>(*dome, *sky);

  // Grass with a square of sand, and a hole; the shade darkens one side.
  const auto tiles = TextureArray::Make(8, 8, 2, {.wrap = Wrap::Repeat, .mipmaps = true});
  tiles->Fill(0, Plain(8, {0.35f, 0.5f, 0.25f, 1}));
  tiles->Fill(1, Plain(8, {0.8f, 0.7f, 0.5f, 1}));
  // Red is the tile number as a raw byte, so the 5 by 5 texels set to 1 show layer 1, the sand.
  // Green 0 in columns 14 and 15 cuts the hole along the whole length of the map.
  Picture map = Plain(17, {0, 1, 0, 1});
  for (int y = 6; y < 11; ++y)
    for (int x = 3; x < 8; ++x) map.At(x, y)[0] = 1;
  for (int y = 0; y < 17; ++y) map.At(14, y)[1] = map.At(15, y)[1] = 0;
  map.At(4, 13)[2] = 255;
  // Point filtering keeps tile numbers from being blended with their neighbours.
  const auto ground = Texture::FromPicture(map, {.filter = Filter::Point});
  const auto terrain = Material::Make("Tornvale/Terrain");
  terrain->Set("_Tiles", Handle<Texture>(*tiles));
  terrain->Set("_Ground", Handle<Texture>(*ground));
  const auto land = tests::Ground(80, 16);
  scene.Create("Land").Add<Renderer>(*land, *terrain);
  Object& lamp = scene.Create("Lamp");
  lamp.SetPosition({0, 2, -12});
  lamp.Add<PointLight>().Color = {1, 0.5f, 0.2f, 1};

  // Slopes from -0.5 to 0.5 become bytes from 64 to 191, with level at 127, so that negative
  // slopes fit into the picture.
  Picture slopes{.width = 64, .height = 64};
  for (int y = 0; y < 64; ++y)
    for (int x = 0; x < 64; ++x)
      for (double slope : {std::sin(x * 0.4) * 0.5, std::sin(y * 0.6 + x * 0.2) * 0.5, 0.0, 0.5})
        slopes.rgba.push_back(static_cast<std::uint8_t>(127.5 + 127 * slope));
  const auto waves = Texture::FromPicture(slopes, {.wrap = Wrap::Repeat, .mipmaps = true});
  const auto water = Material::Make("Tornvale/Water");
  water->SetMainTexture(*waves);
  const auto surface = tests::Ground(30, 8, 4);
  Object& lake = scene.Create("Lake");
  // Raised half a unit, so the water does not lie in the same plane as the land.
  lake.SetPosition({18, 0.5f, 12});
  lake.Add<Renderer>(*surface, *water);

  camera.Render();
  Photograph("scenery");
  const Picture picture = screen_.Read();
  // PixelAt counts rows from the top: row 5 is sky and row 700 is land.
  const auto top = tests::PixelAt(picture, 640, 5), grass = tests::PixelAt(picture, 640, 700);
  EXPECT_GT(top[2], top[0]);      // a blue sky
  EXPECT_GT(grass[1], grass[0]);  // above green land
}

}  // namespace
}  // namespace engine
