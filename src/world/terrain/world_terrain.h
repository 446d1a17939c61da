#pragma once

#include <cmath>
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/object.h"
#include "net/records/places.h"
#include "world/terrain/dungeon.h"
#include "world/terrain/far_structures.h"
#include "world/terrain/footing.h"
#include "world/terrain/region_loader.h"
#include "world/terrain/world_looks.h"

namespace engine {
class Scene;
}  // namespace engine

namespace gamedata {
class GameDataContext;
struct GameSnapshot;
}  // namespace gamedata

namespace world {

class LandAhead;
struct MapTables;
struct WorldSettings;

// The world around one base region, or one dungeon: loads it, and knows its heights, walls and
// water. What it looks like is up to its `WorldLooks`. Whoever opens a world owns it; others keep
// handles. Main thread only.
class WorldTerrain : public engine::Mortal {
 public:
  // Throws "Map.pk2 not loaded" when there is no map, and leaves nothing behind then. `ahead` may
  // have read the base region.
  WorldTerrain(engine::Scene& scene, const gamedata::GameDataContext& store,
               const WorldSettings& settings, int column, int row, LandAhead* ahead = nullptr);
  WorldTerrain(engine::Scene& scene, std::shared_ptr<const gamedata::GameSnapshot> files,
               const WorldSettings& settings, int column, int row,
               std::unique_ptr<RegionLoader> ahead = nullptr);
  ~WorldTerrain();
  void DisposeWorld();  // frees objects and data; what is still being read is dropped
  // Hears at once of all that is there already.
  void ShowWith(std::unique_ptr<WorldLooks> looks);

  // ---- Loading. Regions that are missing or damaged count as loaded, without ground.
  void LoadRegionsAround(int radius);  // the base region is there on return, the others are queued
  void QueueRegion(int column, int row);
  // Takes up what has been read and makes objects of it. All calls of a frame share the time that
  // the longest of them allows; one piece of work is always done.
  void ProcessQueuedLoads(double milliseconds);
  void LoadTerrainRegion(int column, int row);              // its ground is there on return
  void LoadGroundWithin(engine::Vec3 point, float radius);  // the same for all it touches
  void PrepareColliders(engine::Vec3 point, float radius);  // and rays hit their objects
  // Loads what is near and drops what is far from now on; the main camera's place unless told
  // within a frame.
  void SetStreamingCentre(engine::Vec3 point);
  // The ground comes and goes, and what stands on it where somebody looks. Part of each frame, and
  // of what takes its place.
  void Step();
  void DropRegion(int column, int row);
  bool IsReady() const;     // the ground of the base region, or the dungeon, is there
  bool IsLoading() const;   // ground beside the centre is missing
  bool IsBuilding() const;  // the same, or objects there don't stand yet
  bool IsRegionLoaded(int column, int row) const;
  // In place of all regions; how many rooms it has, none when it can't be read.
  std::optional<int> LoadDungeon(std::uint16_t id, engine::Vec3 focus = {0, 0, 0});
  std::string LoaderReport() const;  // one line: regions and times

  // ---- Places
  const MapFrame& Frame() const { return footing_.Terrain.Frame(); }
  RegionPlace BaseRegion() const { return Frame().Base; }
  RegionPlace RegionOf(engine::Vec3 point) const { return Frame().RegionOf(point); }
  engine::Vec3 RegionOrigin(int column, int row) const { return Frame().OriginOf({column, row}); }
  static std::uint16_t RegionId(int column, int row) { return RegionPlace{column, row}.Id(); }
  engine::Vec2 GameCoordinates(engine::Vec3 point) const { return Frame().GameCoordinates(point); }
  engine::Vec3 PointOfGame(float x, float y) const { return Frame().PointOfGame({x, y}); }
  net::Place ToRegion(engine::Vec3 point) const;  // as the servers name it
  bool IsDungeon() const { return Frame().Dungeon; }
  std::uint16_t DungeonId() const { return dungeon_ ? dungeon_->Id() : 0; }
  const Dungeon* Rooms() const { return dungeon_.get(); }  // null above the ground

  // Outdoors the region of the centre, in a dungeon the area of its room; none between the rooms.
  std::optional<int> CurrentArea() const;
  std::string_view AreaNameKey(int area) const;   // of a text
  std::string_view AreaFloorKey(int area) const;  // the same; empty outdoors
  // The picture of the map that shows a point, and where in it the point lies.
  struct MapTile {
    int Column = 0, Row = 0;
    engine::Vec2 Within{0};  // 0 to 1, to the east and to the north
  };
  MapTile MapTileAt(engine::Vec3 point) const;
  // Its file in Media; empty outside all rooms.
  std::string MapTileName(engine::Vec3 point, int column, int row) const;

  int ObjectCount() const;  // placed by the map, also those that are still to be made
  int CountCollidersNear(engine::Vec3 point, float radius) const;

  // ---- Ground and water
  // The terrain alone; not a number where none is loaded. In a dungeon the highest floor.
  float GroundHeightAt(float x, float z) const {
    return IsDungeon() ? footing_.HighestCellAt(x, z).value_or(NAN)
                       : footing_.Terrain.HeightAt(x, z);
  }
  engine::Vec3 TerrainPointAt(float x, float z) const;  // at height 0 without ground
  // What one stands on, coming from the point's height: terrain, bridge or upper floor. The height
  // itself without ground, so that far things keep theirs.
  float GroundHeightAt(engine::Vec3 point) const;
  float GroundHeight(float x, float reference, float z) const;  // not a number without ground
  // The floor of an object at most a step away; not a number without one.
  float WalkingCellHeight(engine::Vec3 point) const;
  std::optional<float> GroundHeightBelow(engine::Vec3 point, float distance) const;
  // The first thing below, roofs included; else the terrain.
  float DropHeightAt(engine::Vec3 point, float reach) const;
  engine::Vec3 GroundNormal(engine::Vec3 point) const;      // upwards without ground
  std::string_view GroundKindAt(engine::Vec3 point) const;  // "SAND"; empty without ground
  WalkTrace TraceWalk(engine::Vec3 from, engine::Vec3 to) const { return footing_.Trace(from, to); }
  // None where there's no water, or, if `wet`, where it lies below the terrain.
  std::optional<float> WaterHeightAt(engine::Vec3 point, bool wet) const;
  bool HasWater() const;

  // When both say yes, the own character walks through that object's walls.
  std::function<bool()> ObjectFilterActive;
  std::function<bool(std::string_view name)> ObjectAllowed;

  // ---- Fortresses. The world shows those structures that stand and that no entity shows.
  // What is none stays as it was. A unique id of 0: the entity is gone; a state of 0: the
  // structure lies in ruins.
  void SetStructureMark(std::uint32_t structure, std::optional<std::uint32_t> uniqueId,
                        std::optional<std::uint16_t> state) {
    structures_.SetMark(structure, uniqueId, state);
  }
  // For those without a mark; none: not known.
  std::function<std::optional<std::uint16_t>(std::uint32_t structure)> StructureStateOf;
  std::function<bool(std::uint32_t uniqueId)> StructurePresent;  // as an entity

  // ---- Looks
  void UpdateForCamera(engine::Camera& camera);
  void StepWorldWater();
  void ApplyViewOffset(engine::Vec3 offset);
  // A body in a dungeon has its room's light and is hidden with it; -1 finds the room.
  void PlaceBody(engine::Object& object, engine::Vec3 point, int room = -1);

  engine::Object* Root() const { return root_.Get(); }  // "World"
  engine::Object* ObjectRoot() const { return objectRoot_.Get(); }
  engine::Object* Templates() const { return templates_.Get(); }  // prototypes; never active
  const WorldSettings& Settings() const { return settings_; }
  const MapTables& Tables() const { return *tables_; }
  const Ground& AllGround() const { return footing_.Terrain; }
  const std::shared_ptr<const gamedata::GameSnapshot>& Files() const { return files_; }

  std::vector<std::string> LoadLog;  // lines for whoever opened the world to log
  int SightRange = 2;                // 0 to 4: how far regions are loaded
  bool GroundOnly = false;           // nobody looks: objects wait
  bool Hurries = false;              // somebody waits for it: it may take most of a frame

 private:
  friend class WorldStep;
  friend class FarStructures;
  // A region that was asked for.
  struct Entry {
    bool Read = false;   // be it without success
    bool Shown = false;  // its looks know of it
    double Since = 0;
    std::deque<StandingObject> Waiting;  // to stand in the scene
    std::vector<engine::Handle<engine::Object>> Standing;
  };
  using Entries = std::map<RegionPlace, Entry>;
  void Adopt(RegionParts parts);
  bool DoPiece(double milliseconds);  // false when nothing is left to do
  bool TellLooks();
  void PlaceObject(Entry& entry);
  engine::Object& PlaceModel(const std::string& path, const StandingObject& standing,
                             bool collides);
  void Drop(Entries::iterator entry);
  void DropFarRegion();
  void Show();  // what only a frame does
  int Reach() const;
  double Now() const;

  engine::Scene& scene_;
  const WorldSettings& settings_;
  std::shared_ptr<const gamedata::GameSnapshot> files_;
  std::shared_ptr<const MapTables> tables_;
  std::unique_ptr<RegionLoader> loader_;
  RegionSource source_;
  Footing footing_;
  Entries regions_;
  std::vector<RegionPlace> toHide_;  // dropped while nobody looked
  std::unique_ptr<const Dungeon> dungeon_;
  Entry dungeonObjects_;
  engine::Handle<engine::Object> root_, templates_, objectRoot_;
  std::unique_ptr<WorldLooks> looks_;
  FarStructures structures_;

  engine::Vec3 centre_{0};
  std::optional<RegionPlace> centreRegion_;
  int reached_ = -1;                           // how far around it regions were asked for
  double centreSet_ = -1, cameraServed_ = -1;  // in the frame of this time
  double budgetOf_ = -1, spent_ = 0;           // milliseconds of that frame
  double longestPiece_ = 0, readSeconds_ = 0;
  int readRegions_ = 0;
};

}  // namespace world
