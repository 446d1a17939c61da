#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <set>
#include <vector>

#include "engine/core/event.h"
#include "engine/platform/thread_pool.h"
#include "gamedata/store/texture_cache.h"
#include "render/scene/daylight.h"
#include "render/scene/ground_renderer.h"
#include "render/scene/placed_models.h"
#include "render/scene/water_surfaces.h"
#include "world/terrain/world_looks.h"

namespace options {
class OptionsStore;
}
namespace world {
class LandAhead;
struct ViewState;
class WorldTerrain;
}  // namespace world

namespace render {

class EffectStore;

// What every view of a world needs; kept by the app.
struct SceneryServices {
  const world::WorldSettings& Settings;
  world::ViewState& View;
  world::ModelStore& Models;
  options::OptionsStore& Options;
  EffectStore* Effects = nullptr;     // none: no lamp burns
  world::LandAhead* Ahead = nullptr;  // none: each world reads its first region when it opens
};

// The looks of one world: ground, water, placed objects and the light on all of them. The world
// owns it. Main thread only.
class SceneryLooks : public world::WorldLooks {
 public:
  SceneryLooks(world::WorldTerrain& world, const SceneryServices& services);
  ~SceneryLooks() override;
  // Makes it for a world that has none.
  static SceneryLooks& Show(world::WorldTerrain& world, const SceneryServices& services);

  void RegionCame(const world::TerrainRegion& region) override;
  void RegionLeft(world::RegionPlace region) override;
  void ObjectCame(engine::Object& object) override;
  bool Build(double milliseconds) override;
  void UpdateForCamera(engine::Camera& camera) override;
  void StepWater() override;
  void ApplyViewOffset(engine::Vec3 offset) override { ViewMoved.Raise(offset); }
  void PlaceBody(engine::Object& object, int room) override;

  // The environment of the region that counts from now on.
  void FollowRegion(world::RegionPlace region);
  // For the next frame: no plant stands between the camera and this.
  void KeepInSight(engine::Vec3 body) { inSight_ = body; }
  Daylight& Light() { return light_; }
  const DayHour& Now() const { return now_; }
  float SightRange() const;
  // From the map's files, else from the interface's; none when both lack it, and until it is read.
  engine::Handle<engine::Texture> LoadPicture(std::string_view path);
  // Where every frame has to be complete, nothing may.
  bool MayComeLater() const;
  // Land, houses or pictures near this place are still missing.
  bool IsComing(engine::Vec3 place) const;
  // The same, or a loading picture hides what the camera hasn't drawn yet.
  bool IsAwaited(engine::Vec3 place) const;
  // Somebody at this place would see how ground or houses come.
  bool IsBuilding(engine::Vec3 place) const {
    return tiles_.Waiting() || models_.WaitsWithin(place, world::RegionPlace::Size);
  }
  int NodesDrawn() const { return ground_.NodesDrawn(); }

  engine::Event<engine::Vec3> ViewMoved;  // sky and weather go along

 private:
  world::WorldTerrain& world_;
  SceneryServices services_;
  engine::ThreadPool pool_;
  gamedata::TextureCache pictures_;
  TileLayers tiles_;
  GroundRenderer ground_;
  WaterSurfaces water_;
  PlacedModels models_;
  Daylight light_;
  DayHour now_;
  void LightEffects();
  void UpdateRoom(engine::Camera& camera);
  std::vector<int> rooms_;                // of the dungeon: the camera's, and those seen from it
  std::set<std::uint64_t> hiddenBodies_;  // by the numbers of their objects
  std::optional<engine::Vec3> inSight_;
  engine::Subscription lampCame_, modelCame_;
  bool followed_ = false;  // some region's environment holds
};

}  // namespace render
