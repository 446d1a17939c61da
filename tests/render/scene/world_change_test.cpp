/*
 * Builds the same small world again and again, shows it once each time, and compares how many
 * textures, meshes, materials and objects are alive afterwards. Two regions of a made map are
 * loaded and drawn with scenery and sky; all of it belongs to one visit and goes when that visit
 * ends.
 */
#include "../../world/terrain/small_map.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "gamedata/store/game_textures.h"
#include "options/options_store.h"
#include "render/scene/scenery_looks.h"
#include "render/scene/sky_renderer.h"
#include "support/screen_test.h"
#include "world/body/body_settings.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_settings.h"
#include "world/terrain/world_terrain.h"

namespace render {
namespace {

class WorldChange : public tests::ScreenTest {};

TEST_F(WorldChange, LeavesNothingBehind) {
  tests::SmallMap map;
  for (const int row : {10, 11}) {
    auto file = tests::RegionOf({10, row}, tests::RoughHeight);
    file.Water[3].Height = 30;
    map.PutRegion({10, row}, file);
  }
  engine::Engine engine({.Screen = engine::ScreenKind::None});
  engine::Camera& camera = engine.Objects().Create("Camera").Add<engine::Camera>();
  world::WorldSettings settings;
  world::ViewState view;
  world::BodySettings bodies;
  gamedata::GameTextures textures;
  world::ModelStore models(engine.Objects(), textures, bodies);
  options::OptionsStore options(engine.Stored(), engine.Pacing(), engine.Phone());

  // Two frames pass before counting, so that anything the engine puts off until a frame is done
  // with.
  const auto counts = [&] {
    engine.StepFrame();
    engine.StepFrame();
    return std::array{engine::Texture::LiveCount(), engine::Mesh::LiveCount(),
                      engine::Material::LiveCount(), engine.Objects().LiveObjects()};
  };
  const auto visit = [&] {
    world::WorldTerrain world(engine.Objects(), map.Files(), settings, 10, 10);
    SceneryLooks& looks = SceneryLooks::Show(world, {settings, view, models, options});
    world.LoadTerrainRegion(10, 10);
    world.LoadTerrainRegion(10, 11);
    world.ProcessQueuedLoads(1000);
    // Declared after the world it refers to, the sky is destroyed before it.
    SkyRenderer sky(world, looks, view);
    camera.Owner().SetPosition({900, 100, 900});
    sky.FollowPoint({0, 0, 0}, true);
    world.UpdateForCamera(camera);
    camera.Render();
    // Without something drawn, equal counts would prove nothing.
    EXPECT_GT(looks.NodesDrawn(), 0);
  };
  visit();  // what all worlds share stays
  const auto before = counts();
  for (int i = 0; i < 4; ++i) visit();
  EXPECT_EQ(counts(), before);
  // The shared sky goes only after the comparison, since releasing it earlier would change the
  // counts, and while the engine still exists.
  SkyRenderer::ReleaseSharedSky();
}

}  // namespace
}  // namespace render
