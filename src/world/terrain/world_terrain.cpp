/*
 * Sets up and tears down one loaded world and passes its drawing on to a WorldLooks, which may
 * come later or not at all. The constructor takes a snapshot of the game files, gets region source
 * and map frame from a loader, and creates the scene objects under one root. ShowWith then tells
 * the looks what is already there; until then the calls for camera, water, offset and bodies draw
 * nothing. DisposeWorld is also the destructor's work.
 */
#include "world/terrain/world_terrain.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/global_values.h"
#include "engine/space/ray_casts.h"
#include "gamedata/store/game_data_context.h"
#include "world/terrain/land_ahead.h"
#include "world/terrain/map_tables.h"
#include "world/terrain/world_settings.h"
#include "world/terrain/world_step.h"

namespace world {
namespace {

// Called while files_ is initialised, so it throws before the tables read the map and before the
// scene gets any object.
std::shared_ptr<const gamedata::GameSnapshot> WithMap(
    std::shared_ptr<const gamedata::GameSnapshot> files) {
  if (!files || !files->Map) throw std::runtime_error("Map.pk2 not loaded");
  return files;
}

}  // namespace

WorldTerrain::WorldTerrain(engine::Scene& scene, const gamedata::GameDataContext& store,
                           const WorldSettings& settings, int column, int row, LandAhead* ahead)
    : WorldTerrain(scene, store.Snapshot(), settings, column, row,
                   ahead ? ahead->Take(store.Snapshot(), {column, row}) : nullptr) {}

WorldTerrain::WorldTerrain(engine::Scene& scene,
                           std::shared_ptr<const gamedata::GameSnapshot> files,
                           const WorldSettings& settings, int column, int row,
                           std::unique_ptr<RegionLoader> ahead)
    : scene_(scene),
      settings_(settings),
      files_(WithMap(std::move(files))),
      tables_(MapTables::Of(files_->Map)),
      loader_(ahead ? std::move(ahead)
                    : std::make_unique<RegionLoader>(
                          RegionSource::Of(files_, {{column, row}}, settings.YawSign))),
      source_(loader_->Source()),
      footing_(source_.Frame) {
  LoadLog = tables_->Problems;
  // Reads both functions at each call, so they can be set after construction. Until both are
  // there, or for an object without a name, nothing passes.
  footing_.Passes = [this](std::uint32_t object) {
    if (!ObjectFilterActive || !ObjectAllowed || !ObjectFilterActive()) return false;
    const auto name = tables_->Names.find(object);
    return name != tables_->Names.end() && ObjectAllowed(name->second);
  };
  engine::Object& root = scene.Create("World");
  root_ = root;
  templates_ = scene.Create("Templates", &root);
  templates_->SetActive(false);
  objectRoot_ = scene.Create("ObjectRoot", &root);
  root.Add<WorldStep>().World = *this;
  engine::globals.Set("_ExTerShadowMode", settings_.ShadowMode);
}

WorldTerrain::~WorldTerrain() {
  DisposeWorld();
}

void WorldTerrain::DisposeWorld() {
  looks_.reset();
  loader_.reset();
  regions_.clear();
  toHide_.clear();
  dungeonObjects_ = {};
  if (root_) root_->Destroy();
  // Built from its own frame: the ground is forgotten, but Frame() still answers.
  footing_ = Footing(Frame());
}

void WorldTerrain::ShowWith(std::unique_ptr<WorldLooks> looks) {
  looks_ = std::move(looks);
  // The new looks never knew the dropped regions, and must hear of all others again, before the
  // objects.
  toHide_.clear();
  for (auto& [place, entry] : regions_) entry.Shown = false;
  while (TellLooks()) {
  }
  for (engine::Object* object : objectRoot_->Children()) looks_->ObjectCame(*object);
}

int WorldTerrain::ObjectCount() const {
  // Adds up the queues and what stands under the root; that handle is tested because DisposeWorld
  // destroys the root.
  std::size_t count = dungeonObjects_.Waiting.size();
  for (const auto& [place, entry] : regions_) count += entry.Waiting.size();
  return static_cast<int>(count + (objectRoot_ ? objectRoot_->Children().size() : 0));
}

int WorldTerrain::CountCollidersNear(engine::Vec3 point, float radius) const {
  return static_cast<int>(engine::CollidersNear(point, radius).size());
}

void WorldTerrain::UpdateForCamera(engine::Camera& camera) {
  cameraServed_ = Now();
  if (looks_) looks_->UpdateForCamera(camera);
}

void WorldTerrain::StepWorldWater() {
  if (looks_) looks_->StepWater();
}

void WorldTerrain::ApplyViewOffset(engine::Vec3 offset) {
  if (looks_) looks_->ApplyViewOffset(offset);
}

void WorldTerrain::PlaceBody(engine::Object& object, engine::Vec3 point, int room) {
  if (!dungeon_ || !looks_) return;
  // Room 0 is a valid number, so only negative ones ask RoomAt; a point outside all rooms passes
  // on -1.
  looks_->PlaceBody(object, room >= 0 ? room : dungeon_->RoomAt(point).value_or(-1));
}

}  // namespace world
