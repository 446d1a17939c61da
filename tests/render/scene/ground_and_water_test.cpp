/*
 * Builds two neighbouring regions from one height formula, draws them and reads the screen back to
 * find where the ridge ends and the blue background begins. Heights pass from the region file to
 * the ground renderer, and from there to the water. The daylight test draws nothing: it checks how
 * values glide between the hours of a day, across midnight, and from one environment to another.
 */
#include <cmath>

#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/device.h"
#include "engine/graphics/global_values.h"
#include "render/scene/daylight.h"
#include "render/scene/ground_renderer.h"
#include "render/scene/painted_picture.h"
#include "render/scene/water_surfaces.h"
#include "support/screen_test.h"
#include "world/terrain/map_tables.h"
#include "world/terrain/world_settings.h"

namespace render {
namespace {

using engine::Vec3;
using gamedata::RegionFile;

// A ridge along the border of two regions, crossed by a valley, with water before it.
float HeightAt(float x, float z) {
  // The valley is 60 deep at x = 960 and about 22 deep 200 further on. On the ridge line z = 1920
  // that leaves 200 - 60 - 10 = 130 at its lowest, the point the camera looks at.
  const float valley = 60 * std::exp(-std::pow((x - 960) / 200, 2.0f));
  // Far from the ridge the first term vanishes and the ground lies at -10 or lower, below the
  // water height of 0.
  return 200 * std::exp(-std::pow((z - 1920) / 300, 2.0f)) - valley - 10;
}

world::TerrainRegion Region(int row) {
  auto file = std::make_shared<RegionFile>();
  const auto z0 = static_cast<float>(row) * 1920;
  // Runs from -1 up to and including Points, so the grid has one sample beyond the tiles on each
  // side. Samples are 15 apart and x runs fastest; the renderer relies on that order.
  for (int z = -1; z <= RegionFile::Points; ++z)
    for (int x = -1; x <= RegionFile::Points; ++x)
      file->HeightGrid.push_back(
          HeightAt(static_cast<float>(x) * 15, z0 + static_cast<float>(z) * 15));
  file->Tiles.resize(RegionFile::Points * RegionFile::Points);
  file->Shade.assign(file->Tiles.size(), 255);
  file->Flags.resize(RegionFile::Cells * RegionFile::Cells);
  file->TileIds = {1};
  // Only row 0 gets its water heights set here; for row 1 the condition fails at once and the
  // entries keep their defaults.
  for (int i = 0; i < 64 && row == 0; ++i) file->Water[static_cast<std::size_t>(i)].Height = 0;
  return {{0, row}, {0, 0, z0}, file};
}

class GroundAndWater : public tests::ScreenTest {
 protected:
  GroundAndWater() {
    engine::globals = {};
    camera_.Far = 4000;
    // Pure blue without red is what IsSky looks for, so nothing drawn in the scene may have that
    // colour.
    camera_.Background = {0, 0, 1, 1};
    camera_.Owner().SetPosition({960, 60, 900});
    camera_.Owner().LookAt({960, 130, 1920});
  }
  // WorldToScreen counts y from the bottom and the picture from the top, hence 720 - y. With y =
  // 400 and pixelsAbove = 4 the row is 316; a negative pixelsAbove looks below the point.
  bool IsSky(Vec3 point, int pixelsAbove) {
    const Vec3 on = camera_.WorldToScreen(point);
    const int fromTop = static_cast<int>(720 - on.y) - pixelsAbove;
    const auto pixel = tests::PixelAt(picture_, static_cast<int>(on.x), fromTop);
    return pixel[2] == 255 && pixel[0] == 0;
  }

  engine::Engine engine_{{.Screen = engine::ScreenKind::None}};
  engine::Scene& scene_ = engine_.Objects();
  engine::Camera& camera_ = scene_.Create("Camera").Add<engine::Camera>();
  world::WorldSettings settings_;
  world::MapTables maps_;
  // The pool stands before the tiles because members are built in this order and tiles_ takes
  // pool_; likewise engine_ comes before scene_ and camera_.
  engine::ThreadPool pool_{"test", 1};
  TileLayers tiles_{nullptr, pool_};
  engine::Picture picture_;
};

TEST_F(GroundAndWater, IsDrawnAtTheHeightsOfTheFileAcrossBorders) {
  GroundRenderer ground(settings_, maps_, tiles_);
  WaterSurfaces water(scene_.Create("World"));
  water.SetWaves(Waves().Get(true));
  for (const int row : {0, 1}) {
    const world::TerrainRegion region = Region(row);
    ground.Add(region);
    // HeightsOf asks the ground for a region it was given one line earlier, so the ground has to
    // be added first.
    water.Add(region, ground.HeightsOf(region.Place));
  }
  const std::int64_t draws = engine::device.Counters.DrawCalls;
  camera_.Render();
  EXPECT_EQ(engine::device.Counters.DrawCalls - draws, 2) << "Both regions share their draws";
  Photograph("ground-and-water");
  picture_ = screen_.Read();
  // These x and z = 1920 are multiples of 15, so each point lies on a grid sample, where the drawn
  // height should equal the formula. The crest is also the border of both regions.
  for (const float x : {300.0f, 645.0f, 960.0f, 1005.0f, 1500.0f}) {
    const Vec3 top(x, HeightAt(x, 1920), 1920);
    EXPECT_FALSE(IsSky(top, -4)) << "The ridge is too low at " << x;
    EXPECT_TRUE(IsSky(top, 4)) << "The ridge is too high at " << x;
  }

  ground.Remove({0, 0});
  ground.Remove({0, 1});
  water.Remove({0, 0});
  camera_.Render();
  picture_ = screen_.Read();
  EXPECT_TRUE(IsSky({960, 0, 1500}, 0)) << "A region that has left still shows";
}

TEST(Daylight, PassesFromHourToHourAcrossMidnight) {
  // HourOf takes the time as a fraction of the day, so 8 o'clock is 8 / 24.
  const auto hour = [](float at) { return HourOf(UsualDay(), at / 24); };
  EXPECT_FLOAT_EQ(hour(8).FogEnd, 5500);
  EXPECT_NEAR(hour(18).Tint.y, 0.85f, 1e-4f);
  EXPECT_NEAR(hour(7.25f).FogStart, 1200, 0.1f);
  for (const float night : {20.5f, 22.0f, 0.0f, 4.9f})
    EXPECT_NEAR(hour(night).Ambient, 0.85f, 1e-4f);

  // From 22 to 6 is eight hours across midnight, in which FogEnd falls from 900 to 100. At
  // midnight two of them are over: 900 - 800 * 2 / 8 = 700; at two o'clock four are: 500.
  gamedata::DayEnvironment two{"two", {{.At = 6, .FogEnd = 100}, {.At = 22, .FogEnd = 900}}};
  EXPECT_NEAR(HourOf(two, 0.0f).FogEnd, 700, 0.1f);  // two hours after 22
  EXPECT_NEAR(HourOf(two, 2 / 24.0f).FogEnd, 500, 0.1f);

  Daylight light;
  light.Follow(two, false);
  light.Advance(1.5f);
  // After 1.5 the change is half done, so the value is the mean of the usual day and of the 100
  // that the new one has at 6 o'clock. The further 2 below carry it past its end, where it stays.
  EXPECT_NEAR(light.Now(0.25f).FogEnd, (HourOf(UsualDay(), 0.25f).FogEnd + 100) / 2, 0.5f);
  light.Advance(2);
  EXPECT_NEAR(light.Now(0.25f).FogEnd, 100, 0.1f);
  light.SetWeather(1);
  EXPECT_NEAR(light.Now(0.25f).FogEnd, 60, 0.1f);
}

}  // namespace
}  // namespace render
