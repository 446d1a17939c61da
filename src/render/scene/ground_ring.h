#pragma once

#include <memory>

#include "engine/core/geometry.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"

namespace gamedata {
class GameTextures;
}

namespace render {

// A ring that lies on the ground and turns. Main thread only.
class GroundRing {
 public:
  explicit GroundRing(float size = 12) : Size(size) {}

  float Size;  // across

  // For this frame. Nothing while the picture is still being read.
  void Draw(gamedata::GameTextures& textures, const char* picture, engine::Vec3 place,
            engine::Quat slope, double now);

 private:
  std::unique_ptr<engine::Mesh> mesh_;
  std::unique_ptr<engine::Material> material_;
};

}  // namespace render
