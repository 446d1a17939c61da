#pragma once

#include <cstddef>
#include <cstdint>
#include <glm/mat3x3.hpp>

#include "engine/core/geometry.h"

namespace render {

// Right, up and forward of something.
using Axes = glm::mat3;

// One piece of an effect that lives now, around the place where the effect began and in its own
// unit of length.
//
// What every tick and every picture reads stands first, here and in `EffectInstance`.
struct EffectParticle {
  int Order = 0;                     // of birth
  std::uint32_t Color = 0xFFFFFFFF;  // 0xAARRGGBB
  engine::Vec3 Position{0};
  engine::Vec3 Motion{0};  // in a tick
  engine::Vec3 Size{1};
  engine::Vec2 ShapeTurn{1, 0};  // about its own z: cosine and sine
  engine::Vec2 UvOffset{0}, UvScale{1};
  bool NoDepthWrite = false;
  bool Alive = true;
  // Its neighbours in the strip that it is a point of.
  EffectParticle* Previous = nullptr;
  EffectParticle* Next = nullptr;
  Axes Orientation{1};  // in the world

  // Pieces lie all over the memory: this one is on its way while others are worked on.
  void Fetch(std::size_t lines = 2) const {
    constexpr std::size_t Line = 64;
    for (std::size_t at = 0; at < lines * Line; at += Line)
      __builtin_prefetch(reinterpret_cast<const char*>(this) + at);
  }
};

}  // namespace render
