#pragma once

#include <cstdint>
#include <glm/mat3x3.hpp>

#include "engine/core/geometry.h"

namespace render {

// Right, up and forward of something.
using Axes = glm::mat3;

// One piece of an effect that lives now, around the place where the effect began and in its own
// unit of length.
struct EffectParticle {
  int Order = 0;                     // of birth
  std::uint32_t Color = 0xFFFFFFFF;  // 0xAARRGGBB
  engine::Vec3 Position{0};
  engine::Vec3 Motion{0};  // in a tick
  engine::Vec3 Size{1};
  Axes Orientation{1};  // in the world
  Axes Rotation{1};     // within that
  engine::Vec2 UvOffset{0}, UvScale{1};
  bool NoDepthWrite = false;
  bool Alive = true;
  // Its neighbours in the strip that it is a point of.
  EffectParticle* Previous = nullptr;
  EffectParticle* Next = nullptr;
};

}  // namespace render
