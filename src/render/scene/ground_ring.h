#pragma once

#include <array>
#include <cmath>
#include <functional>
#include <memory>

#include "engine/core/geometry.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"

namespace gamedata {
class GameTextures;
}

namespace render {

// A ring that lies on the ground, however uneven that is, and turns. Main thread only.
class GroundRing {
 public:
  explicit GroundRing(float size = 12) : Size(size) {}

  float Size;  // across

  // For this frame. Nothing while the picture is still being read.
  void Draw(gamedata::GameTextures& textures, const char* picture, engine::Vec3 place,
            const std::function<float(engine::Vec3)>& heightAt, double now);

 private:
  static constexpr int Side = 9;  // points along each side
  void Lie(engine::Vec3 place, const std::function<float(engine::Vec3)>& heightAt);

  std::unique_ptr<engine::Mesh> mesh_;
  std::unique_ptr<engine::Material> material_;
  std::array<engine::Vec3, Side * Side> points_;
  engine::Vec3 place_{NAN};
  float size_ = 0;
};

}  // namespace render
