#pragma once

#include <memory>
#include <string>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "render/scene/scenery_looks.h"
#include "render/scene/sky_renderer.h"
#include "world/terrain/world_terrain.h"

namespace gamedata {
class GameDataContext;
}
namespace world {
struct PoseSettings;
}

namespace render {

// The view of one world, with its sky: follows the player, or is a camera that a developer steers
// with mouse, keys or fingers. The scene owns it, it owns the world. Main thread only.
class WorldViewer : public engine::Component {
 public:
  static constexpr int LateOrder = 90;  // the camera stands before anything looks for it

  struct Services {
    engine::Scene& Objects;
    const gamedata::GameDataContext& Data;
    const world::PoseSettings& Pose;
    SceneryServices Scenery;
  };
  // Around a place in game coordinates; `radius` counts regions. Throws when there is no map.
  static WorldViewer& OpenRegionViewer(const Services& services, float x, float z, int radius);
  static WorldViewer& OpenDungeonViewer(const Services& services, std::uint16_t dungeon,
                                        engine::Vec3 focus);
  WorldViewer(const Services& services, std::unique_ptr<world::WorldTerrain> world);
  // The world, the player and the view go.
  void CloseViewer();

  world::WorldTerrain* World() const { return world_.get(); }
  SceneryLooks& Looks() const { return *looks_; }
  engine::Handle<engine::Object> Player;  // none: a free camera
  bool MayFollow() const;                 // else the launch wants another view than the player's

  engine::Vec3 Focus{0};  // what the camera looks at
  float Yaw = 0, Pitch = 18, Distance = 160;
  std::string Info;
  std::string ViewerInfoLine() const;

  void OnLateStep() override;
  void OnGui(engine::Gui& gui) override;
  void OnDestroyed() override;

 private:
  void CountFrames();
  bool Follows() const { return Player && MayFollow(); }
  void ShowPose(engine::Camera& camera);
  void SteerByTouch();
  void SteerByMouse();
  void SteerByKeys();
  void Limit();
  void PlaceFreely(engine::Camera& camera);
  void FollowSky(engine::Vec3 point);

  Services services_;
  std::unique_ptr<world::WorldTerrain> world_;
  SceneryLooks* looks_;
  std::unique_ptr<SkyRenderer> sky_;  // none in a dungeon
  int frames_ = 0;
  double seconds_ = 0;
  float framesPerSecond_ = 0;
};

}  // namespace render
