#include "render/scene/water_surfaces.h"

#include <cmath>
#include <vector>

#include "engine/core/scene.h"
#include "engine/graphics/renderer.h"

namespace render {
namespace {

using engine::Vec3;
using engine::Vec4;
using gamedata::RegionFile;

constexpr float Square = 240;

std::unique_ptr<engine::Mesh> MakeMesh(const RegionFile& file) {
  std::vector<Vec3> places;
  std::vector<std::uint32_t> indices;
  for (int i = 0; i < RegionFile::Squares * RegionFile::Squares; ++i) {
    const float height = file.Water[static_cast<std::size_t>(i)].Height;
    if (std::isnan(height)) continue;
    const float x = static_cast<float>(i % RegionFile::Squares) * Square;
    const float z = static_cast<float>(i / RegionFile::Squares) * Square;
    const auto at = static_cast<std::uint32_t>(places.size());
    places.insert(places.end(), {{x, height, z},
                                 {x, height, z + Square},
                                 {x + Square, height, z + Square},
                                 {x + Square, height, z}});
    indices.insert(indices.end(), {at, at + 1, at + 2, at, at + 2, at + 3});
  }
  if (places.empty()) return nullptr;
  auto mesh = std::make_unique<engine::Mesh>("water");
  mesh->SetPositions(places);
  mesh->SetIndices(indices);
  return mesh;
}

}  // namespace

WaterSurfaces::~WaterSurfaces() {
  while (!surfaces_.empty()) Remove(surfaces_.begin()->first);
}

void WaterSurfaces::Add(const world::TerrainRegion& region,
                        engine::Handle<engine::Texture> heights) {
  Remove(region.Place);
  Surface made{.Mesh = MakeMesh(*region.Ground)};
  if (!made.Mesh) return;
  made.Material = engine::Material::Make("Tornvale/Water");
  made.Material->SetMainTexture(waves_);
  made.Material->Set("_Heights", std::move(heights));
  made.Material->Set("_Origin", Vec4(region.Origin.x, region.Origin.z, 15, 0));
  engine::Object& object = parent_.OwnScene().Create("Water", &parent_);
  object.SetLayer(Layer);
  object.SetPosition(region.Origin);
  object.Add<engine::Renderer>(*made.Mesh, *made.Material);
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
  for (auto& [place, surface] : surfaces_) surface.Material->SetMainTexture(waves_);
}

void WaterSurfaces::Step(double time, const DayHour& light) {
  const auto flow = [&](double speed) { return static_cast<float>(std::fmod(time * speed, 1)); };
  for (auto& [place, surface] : surfaces_) {
    surface.Material->Set("_Flow", Vec4(flow(0.011), flow(0.007), flow(-0.017), flow(0.021)));
    surface.Material->Set("_Waves", Detail > 0 ? 2.0f : 1.0f);
    surface.Material->Set("_SkyTop", Vec4(light.SkyTop, 1));
  }
}

}  // namespace render
