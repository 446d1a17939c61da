/*
 * Keeps one mesh and one scene object for each region that has water. `Add` builds them from the
 * region's file, `Remove` takes them away, and `Step` moves the waves and passes on the colour of
 * the sky. Surfaces whose ground heights lie in the same texture share a material, so the region's
 * origin and its layer travel in the corners instead.
 */
#include "render/scene/water_surfaces.h"

#include <cmath>

#include "engine/core/scene.h"
#include "engine/graphics/renderer.h"

namespace render {
namespace {

using engine::Vec3;
using engine::Vec4;
using gamedata::RegionFile;

constexpr float Square = 240;

// Each corner also says where its region lies, and in which layer of the heights.
std::unique_ptr<engine::Mesh> MakeMesh(const world::TerrainRegion& region, int layer) {
  const RegionFile& file = *region.Ground;
  std::vector<Vec3> places;
  std::vector<std::uint32_t> indices;
  for (int i = 0; i < RegionFile::Squares * RegionFile::Squares; ++i) {
    const float height = file.Water[static_cast<std::size_t>(i)].Height;
    // NaN marks a square without water.
    if (std::isnan(height)) continue;
    const float x = static_cast<float>(i % RegionFile::Squares) * Square;
    const float z = static_cast<float>(i / RegionFile::Squares) * Square;
    const auto at = static_cast<std::uint32_t>(places.size());
    places.insert(places.end(), {{x, height, z},
                                 {x, height, z + Square},
                                 {x + Square, height, z + Square},
                                 {x + Square, height, z}});
    // Each square has four corners of its own, as neighbours may differ in height. The second one
    // starts at 4 and gives 4, 5, 6 and 4, 6, 7.
    indices.insert(indices.end(), {at, at + 1, at + 2, at, at + 2, at + 3});
  }
  // A dry region gets no mesh, and `Add` then makes no object.
  if (places.empty()) return nullptr;
  auto mesh = std::make_unique<engine::Mesh>("water");
  mesh->SetPositions(places);
  mesh->SetIndices(indices);
  mesh->SetUvs(std::vector(places.size(), engine::Vec2(region.Origin.x, region.Origin.z)));
  // The layer goes into the first byte, so it must lie below 256; the other three are 0.
  mesh->SetColors(
      std::vector(places.size(), engine::Mesh::Bytes4{static_cast<std::uint8_t>(layer)}));
  mesh->SetOftenChanging(true);  // so few corners that those of all regions travel together
  return mesh;
}

}  // namespace

// Goes through `Remove`, so that each object leaves the scene before its mesh is freed.
WaterSurfaces::~WaterSurfaces() {
  while (!surfaces_.empty()) Remove(surfaces_.begin()->first);
}

// Looks for a material with this heights texture before making one. A new one gets the current
// waves at once, since `SetWaves` reaches just those that exist.
engine::Material& WaterSurfaces::PaperFor(const engine::Handle<engine::Texture>& heights) {
  for (const auto& paper : papers_)
    if (paper->TextureOf("_Heights") == heights) return *paper;
  papers_.push_back(engine::Material::Make("Tornvale/Water"));
  papers_.back()->SetMainTexture(waves_);
  papers_.back()->Set("_Heights", heights);
  return *papers_.back();
}

void WaterSurfaces::Add(const world::TerrainRegion& region,
                        const GroundRenderer::HeightsLayer& ground) {
  // Adding a region again replaces its surface; `emplace` alone would keep the old one. If the
  // region has become dry, the old surface still goes.
  Remove(region.Place);
  Surface made{.Mesh = MakeMesh(region, ground.Layer)};
  if (!made.Mesh) return;
  engine::Object& object = parent_.OwnScene().Create("Water", &parent_);
  object.SetLayer(Layer);
  object.SetPosition(region.Origin);
  object.Add<engine::Renderer>(*made.Mesh, PaperFor(ground.Heights));
  made.Object = object;
  surfaces_.emplace(region.Place, std::move(made));
}

void WaterSurfaces::Remove(world::RegionPlace place) {
  const auto found = surfaces_.find(place);
  if (found == surfaces_.end()) return;
  if (found->second.Object) found->second.Object->Destroy();
  surfaces_.erase(found);
}

void WaterSurfaces::SetWaves(const engine::Handle<engine::Texture>& picture) {
  if (waves_ == picture) return;
  waves_ = picture;
  for (const auto& paper : papers_) paper->SetMainTexture(waves_);
}

void WaterSurfaces::Step(double time, const DayHour& light) {
  // Keeps the fraction of the way, computed as a double so that it stays smooth after hours. At
  // 100 seconds the four are 0.1, 0.7, -0.7 and 0.1.
  const auto flow = [&](double speed) { return static_cast<float>(std::fmod(time * speed, 1)); };
  for (const auto& paper : papers_) {
    paper->Set("_Flow", Vec4(flow(0.011), flow(0.007), flow(-0.017), flow(0.021)));
    paper->Set("_Waves", Detail > 0 ? 2.0f : 1.0f);
    paper->Set("_SkyTop", Vec4(light.SkyTop, 1));
  }
}

}  // namespace render
