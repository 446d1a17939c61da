#include "world/terrain/world_terrain.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <stdexcept>

#include "engine/core/clock.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/graphics/global_values.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_data_context.h"
#include "world/terrain/map_tables.h"
#include "world/terrain/world_settings.h"

namespace world {
namespace {

std::shared_ptr<const gamedata::GameSnapshot> FilesWithMap(const gamedata::GameDataContext& store) {
  auto files = store.Snapshot();
  if (!files || !files->Map) throw std::runtime_error("Map.pk2 not loaded");
  return files;
}

}  // namespace

WorldTerrain::WorldTerrain(engine::Scene& scene, const gamedata::GameDataContext& store,
                           const WorldSettings& settings, int column, int row)
    : settings_(settings),
      files_(FilesWithMap(store)),
      tables_(MapTables::Of(files_->Map)),
      ground_(MapFrame{{column, row}}) {
  LoadLog = tables_->Problems;
  engine::Object& root = scene.Create("World");
  root_ = root;
  templates_ = scene.Create("Templates", &root);
  templates_->SetActive(false);
  objectRoot_ = scene.Create("ObjectRoot", &root);
  engine::globals.Set("_ExTerShadowMode", settings_.ShadowMode);
}

WorldTerrain::~WorldTerrain() {
  DisposeWorld();
}

void WorldTerrain::DisposeWorld() {
  looks_.reset();
  queue_.clear();
  if (root_) root_->Destroy();
  ground_ = Ground(ground_.Frame());
}

void WorldTerrain::ShowWith(std::unique_ptr<WorldLooks> looks) {
  looks_ = std::move(looks);
  for (const TerrainRegion& region : ground_.Regions()) looks_->RegionCame(region);
}

void WorldTerrain::LoadRegionsAround(int radius) {
  const RegionPlace base = BaseRegion();
  LoadTerrainRegion(base.Column, base.Row);
  for (int ring = 1; ring <= radius; ++ring)
    for (int row = -ring; row <= ring; ++row)
      for (int column = -ring; column <= ring; ++column)
        if (std::max(std::abs(column), std::abs(row)) == ring)
          QueueRegion(base.Column + column, base.Row + row);
}

void WorldTerrain::QueueRegion(int column, int row) {
  const RegionPlace place{column, row};
  if (!tried_.contains(place) && std::ranges::find(queue_, place) == queue_.end())
    queue_.push_back(place);
}

void WorldTerrain::ProcessQueuedLoads(double milliseconds) {
  const engine::Stopwatch watch;
  while (!queue_.empty()) {
    const RegionPlace next = queue_.front();
    LoadTerrainRegion(next.Column, next.Row);
    if (watch.Seconds() * 1000 >= milliseconds) return;
  }
  if (looks_) looks_->Build(milliseconds - watch.Seconds() * 1000);
}

void WorldTerrain::LoadTerrainRegion(int column, int row) {
  const RegionPlace place{column, row};
  std::erase(queue_, place);
  if (!tried_.insert(place).second) return;
  try {
    const auto bytes = files_->Map->TryReadFile(fmt::format("region/{}x{}.rgn", column, row));
    if (!bytes) throw std::runtime_error("it is missing");
    auto file =
        std::make_shared<gamedata::RegionFile>(gamedata::ReadFormat<gamedata::RegionFile>(*bytes));
    ground_.Add({place, RegionOrigin(column, row), std::move(file)});
    if (looks_) looks_->RegionCame(*ground_.Find(place));
  } catch (const std::exception& error) {
    LoadLog.push_back(fmt::format("region {}x{}: {}", column, row, error.what()));
  }
}

void WorldTerrain::LoadGroundWithin(engine::Vec3 point, float radius) {
  const RegionPlace low = RegionOf(point - radius), high = RegionOf(point + radius);
  for (int row = low.Row; row <= high.Row; ++row)
    for (int column = low.Column; column <= high.Column; ++column) LoadTerrainRegion(column, row);
}

bool WorldTerrain::IsReady() const {
  return ground_.Find(BaseRegion()) != nullptr;
}

bool WorldTerrain::IsLoading() const {
  return !queue_.empty();
}

bool WorldTerrain::IsRegionLoaded(int column, int row) const {
  return ground_.Find({column, row}) != nullptr;
}

engine::Vec3 WorldTerrain::TerrainPointAt(float x, float z) const {
  const float height = GroundHeightAt(x, z);
  return {x, std::isnan(height) ? 0 : height, z};
}

engine::Vec3 WorldTerrain::GroundNormal(engine::Vec3 point) const {
  return ground_.NormalAt(point.x, point.z);
}

std::string_view WorldTerrain::GroundKindAt(engine::Vec3 point) const {
  const auto tile = ground_.TileAt(point.x, point.z);
  const auto found = tile ? tables_->Tiles.find(*tile) : tables_->Tiles.end();
  return found == tables_->Tiles.end() ? std::string_view() : found->second.Kind;
}

std::optional<float> WorldTerrain::WaterHeightAt(engine::Vec3 point, bool wet) const {
  const auto height = ground_.WaterAt(point.x, point.z);
  if (height && wet && *height <= GroundHeightAt(point.x, point.z)) return {};
  return height;
}

bool WorldTerrain::HasWater() const {
  return std::ranges::any_of(ground_.Regions(), [](const TerrainRegion& region) {
    return std::ranges::any_of(region.Ground->Water,
                               [](const auto& level) { return !std::isnan(level.Height); });
  });
}

void WorldTerrain::UpdateForCamera(engine::Camera& camera) {
  if (looks_) looks_->UpdateForCamera(camera);
}

void WorldTerrain::StepWorldWater() {
  if (looks_) looks_->StepWater();
}

void WorldTerrain::ApplyViewOffset(engine::Vec3 offset) {
  if (looks_) looks_->ApplyViewOffset(offset);
}

}  // namespace world
