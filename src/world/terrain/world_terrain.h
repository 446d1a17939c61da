#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/handle.h"
#include "world/terrain/ground.h"
#include "world/terrain/world_looks.h"

namespace engine {
class Object;
class Scene;
}  // namespace engine

namespace gamedata {
class GameDataContext;
struct GameSnapshot;
}  // namespace gamedata

namespace world {

struct MapTables;
struct WorldSettings;

// The world around one base region, or one dungeon: loads it, and knows its heights, walls and
// water. What it looks like is up to its `WorldLooks`. Whoever opens a world owns it; others keep
// handles. Main thread only.
class WorldTerrain : public engine::Mortal {
 public:
  // Throws "Map.pk2 not loaded" when there is no map, and leaves nothing behind then.
  WorldTerrain(engine::Scene& scene, const gamedata::GameDataContext& store,
               const WorldSettings& settings, int column, int row);
  ~WorldTerrain();
  void DisposeWorld();  // frees objects and data; what is still being read is dropped
  // Hears at once of all that is there already.
  void ShowWith(std::unique_ptr<WorldLooks> looks);

  // ---- Loading
  void LoadRegionsAround(int radius);  // the base region is there on return, the others are queued
  void QueueRegion(int column, int row);
  void ProcessQueuedLoads(double milliseconds);
  void LoadTerrainRegion(int column, int row);  // its ground is there on return
  void LoadGroundWithin(engine::Vec3 point, float radius);
  bool IsReady() const;  // the ground of the base region is there
  bool IsLoading() const;
  bool IsRegionLoaded(int column, int row) const;

  // ---- Places
  const MapFrame& Frame() const { return ground_.Frame(); }
  RegionPlace BaseRegion() const { return Frame().Base; }
  RegionPlace RegionOf(engine::Vec3 point) const { return Frame().RegionOf(point); }
  engine::Vec3 RegionOrigin(int column, int row) const { return Frame().OriginOf({column, row}); }
  static std::uint16_t RegionId(int column, int row) { return RegionPlace{column, row}.Id(); }
  engine::Vec2 GameCoordinates(engine::Vec3 point) const { return Frame().GameCoordinates(point); }
  engine::Vec3 PointOfGame(float x, float y) const { return Frame().PointOfGame({x, y}); }
  bool IsDungeon() const { return Frame().Dungeon; }

  // ---- Ground and water
  // The terrain alone; not a number where none is loaded.
  float GroundHeightAt(float x, float z) const { return ground_.HeightAt(x, z); }
  engine::Vec3 TerrainPointAt(float x, float z) const;  // at height 0 without ground
  engine::Vec3 GroundNormal(engine::Vec3 point) const;
  std::string_view GroundKindAt(engine::Vec3 point) const;  // "SAND"; empty without ground
  // None where there's no water, or, if `wet`, where it lies below the terrain.
  std::optional<float> WaterHeightAt(engine::Vec3 point, bool wet) const;
  bool HasWater() const;

  // ---- Looks
  void UpdateForCamera(engine::Camera& camera);
  void StepWorldWater();
  void ApplyViewOffset(engine::Vec3 offset);

  engine::Object* Root() const { return root_.Get(); }  // "World"
  engine::Object* ObjectRoot() const { return objectRoot_.Get(); }
  engine::Object* Templates() const { return templates_.Get(); }  // prototypes; never active
  const WorldSettings& Settings() const { return settings_; }
  const MapTables& Tables() const { return *tables_; }
  const Ground& AllGround() const { return ground_; }
  const std::shared_ptr<const gamedata::GameSnapshot>& Files() const { return files_; }

  std::vector<std::string> LoadLog;  // lines for whoever opened the world to log
  int SightRange = 2;                // 0 to 4: how far regions are loaded and shown

 private:
  const WorldSettings& settings_;
  std::shared_ptr<const gamedata::GameSnapshot> files_;
  std::shared_ptr<const MapTables> tables_;
  Ground ground_;
  std::vector<RegionPlace> queue_;
  std::set<RegionPlace> tried_;  // also those that turned out to be missing or damaged
  engine::Handle<engine::Object> root_, templates_, objectRoot_;
  std::unique_ptr<WorldLooks> looks_;
};

}  // namespace world
