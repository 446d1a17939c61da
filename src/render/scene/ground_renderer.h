#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/shapes.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/renderer_values.h"
#include "engine/graphics/texture.h"
#include "render/scene/ground_lamps.h"
#include "render/scene/ground_sheet.h"
#include "render/scene/tile_layers.h"
#include "world/terrain/map_tables.h"
#include "world/terrain/terrain_region.h"

namespace engine {
class Camera;
}
namespace world {
struct WorldSettings;
}

namespace render {

// Draws the ground of all regions that have come: for each camera as many squares as it sees,
// larger ones farther away. Main thread only.
class GroundRenderer {
 public:
  GroundRenderer(const world::WorldSettings& settings, const world::MapTables& maps,
                 TileLayers& tiles);
  ~GroundRenderer();

  void Add(const world::TerrainRegion& region);
  void Remove(world::RegionPlace place);
  float SightRange = 3500;
  GroundLamps Lamps;

  // Of a region, for whoever draws on its ground: one layer of a texture that many share. None for
  // one that isn't there.
  struct HeightsLayer {
    engine::Handle<engine::Texture> Heights;
    int Layer = 0;
  };
  HeightsLayer HeightsOf(world::RegionPlace place) const;
  int NodesDrawn() const { return nodesDrawn_; }  // for the last camera

 private:
  // A region is one square, whose quarters are squares again, down to the smallest.
  static constexpr int Levels = 4;
  struct Range {
    float Low, High;
  };
  struct Region {
    engine::Vec3 Origin;
    std::shared_ptr<const gamedata::RegionFile> File;
    GroundSheet* Sheet;
    int Layer;
    bool Holes = false;
    engine::RendererValues Values;  // where it lies, for the shader
    std::vector<std::uint8_t> Tiles;
    std::vector<Range> Ranges[Levels];  // of the squares' heights, row after row
  };
  struct View;
  void FindLayer(Region& region);
  void Fill(const Region& region);
  void Restore();  // after a lost graphics device
  void Draw(engine::Camera& camera);
  void ShineOn(world::RegionPlace place, Region& region);
  void Draw(const Region& region, int level, int x, int z, const View& view);

  const world::WorldSettings& settings_;
  const world::MapTables& maps_;
  TileLayers& tiles_;
  engine::Handle<engine::Texture> shown_;  // the tiles that all regions refer to
  std::unique_ptr<engine::Mesh> square_;
  std::vector<std::unique_ptr<GroundSheet>> sheets_;
  std::map<world::RegionPlace, Region> regions_;
  engine::Subscription beforeCull_, restored_;
  int nodesDrawn_ = 0;
};

// A height as the shaders read it from a picture: exact to a thousandth, the same in each region.
void PackHeight(float height, std::uint8_t* rgba);

}  // namespace render
