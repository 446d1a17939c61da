#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/core/handle.h"
#include "engine/core/object.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/texture.h"
#include "render/scene/daylight.h"
#include "render/scene/ground_renderer.h"
#include "world/terrain/terrain_region.h"

namespace render {

// The water of all regions that have come, on a layer of its own, so that mirrors can leave it out.
// Main thread only.
class WaterSurfaces {
 public:
  static constexpr int Layer = 4;

  explicit WaterSurfaces(engine::Object& parent) : parent_(parent) {}
  ~WaterSurfaces();
  // `ground` tells how deep the water is.
  void Add(const world::TerrainRegion& region, const GroundRenderer::HeightsLayer& ground);
  void Remove(world::RegionPlace place);

  int Detail = 1;  // 0: one layer of waves
  void SetWaves(const engine::Handle<engine::Texture>& picture);
  void Step(double time, const DayHour& light);  // moves the waves

 private:
  struct Surface {
    std::unique_ptr<engine::Mesh> Mesh;
    engine::Handle<engine::Object> Object;
  };
  // For all whose heights are in the same texture.
  engine::Material& PaperFor(const engine::Handle<engine::Texture>& heights);

  engine::Object& parent_;
  engine::Handle<engine::Texture> waves_;
  std::vector<std::unique_ptr<engine::Material>> papers_;
  std::map<world::RegionPlace, Surface> surfaces_;
};

}  // namespace render
