#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/core/handle.h"
#include "engine/core/object.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/texture.h"
#include "world/terrain/world_terrain.h"

namespace render {

class SceneryLooks;

// The round shadows under bodies, lying on the ground of one world. Main thread only.
class ShadowSphere {
 public:
  struct Body {
    engine::Vec3 Place;
    float Scale = 1;
    float Depth = 1;  // how much darker than usual
    friend bool operator==(const Body&, const Body&) = default;
  };
  static constexpr int Most = 64;      // and the own one
  static constexpr float Reach = 300;  // farther bodies have none

  // None while the game's picture of it is still being read.
  static std::unique_ptr<ShadowSphere> Make(world::WorldTerrain& world, SceneryLooks& looks);
  ShadowSphere(world::WorldTerrain& world, engine::Handle<engine::Texture> picture);

  // Once a frame. `detail` 2 draws them out, away from the light; 0 draws none. The first body is
  // the player's own.
  void Update(int detail, std::span<const Body> bodies);
  void Release();
  world::WorldTerrain* World() const { return world_.Get(); }

 private:
  static constexpr int Side = 4;  // points along a shadow
  struct Print {
    ShadowSphere::Body Body;
    engine::Vec3 Places[Side * Side];
  };
  bool Lay(const Body& body, std::size_t number, int detail);  // false: it lies as before
  void Cut(std::size_t number);
  void Paint();

  engine::Handle<world::WorldTerrain> world_;
  std::unique_ptr<engine::Material> paper_;
  std::unique_ptr<engine::Mesh> mesh_;
  std::vector<Print> prints_;  // of the last frame: who stands still keeps them
  std::size_t drawn_ = 0;
  int detail_ = 0;
  // Of the mesh; they keep their memory from frame to frame.
  std::vector<engine::Vec3> places_;
  std::vector<engine::Vec2> uvs_;
  std::vector<engine::Mesh::Bytes4> colors_;
  std::vector<std::uint32_t> indices_;
};

}  // namespace render
