#pragma once

#include <memory>
#include <string>

#include "engine/core/event.h"
#include "engine/core/handle.h"
#include "engine/core/object.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/texture.h"
#include "render/scene/daylight.h"

namespace world {
struct ViewState;
struct WorldSettings;
class WorldTerrain;
}  // namespace world

namespace render {

class SceneryLooks;

// The sky over a world of regions: dome, clouds, sun and moon, around the point that it is told to
// follow. Owned by whoever opened the world; must end before it. Main thread only.
class SkyRenderer {
 public:
  // `settings` is where the lens flare finds the sun.
  SkyRenderer(world::WorldTerrain& world, SceneryLooks& looks, world::ViewState& state);
  ~SkyRenderer();

  // Once a frame. With `environment`, the light becomes that of the region at `point`.
  void FollowPoint(engine::Vec3 point, bool environment);
  const std::string& EnvironmentName() const;

  // The pictures of clouds and waves are shared, and kept for the next world until this.
  static void ReleaseSharedSky();

 private:
  void ShowSunAndMoon(float time);

  world::WorldTerrain& world_;
  SceneryLooks& looks_;
  world::ViewState& state_;
  engine::Handle<engine::Object> root_;
  std::unique_ptr<engine::Mesh> dome_, clouds_, disc_;
  std::unique_ptr<engine::Material> cloudPaper_, sunPaper_, moonPaper_;
  engine::Handle<engine::Texture> sunPicture_;  // of all skies
  std::unique_ptr<engine::Texture> moonPicture_;
  engine::Handle<engine::Renderer> cloudsShown_;
  engine::Handle<engine::Object> sun_, moon_;
  engine::Subscription moved_;
  int phase_ = -1;  // that the moon's picture shows
  static int living_;
};

}  // namespace render
