#pragma once

#include <array>
#include <cstdint>
#include <utility>

#include "engine/core/geometry.h"
#include "render/effects/effect_particle.h"

// Turns what effect files say for old graphics cards into values of the shader "Tornvale/Effect".
namespace render {

// Blend factors as materials number them; unknown ones mean the source's alpha.
int MapBlendFactor(int d3dBlend);
std::pair<int, int> MapBlendPair(int source, int destination);

// A stage gives (x a + y b + z a b + w) times the scale.
struct StageConstantsOf {
  engine::Vec4 K{0, 0, 1, 0};
  float Scale = 1;
};
StageConstantsOf StageConstants(int operation);
// 1: the picture; 0: the colour of the corner.
float ArgumentIsTexture(int argument);
float FirstArgumentIsTexture(int operation, int argument);
float EffectCullValue(int cull, bool linked);  // 0 both sides, 2 front faces only

Axes RotationMatrixArray(engine::Quat rotation);  // right, up and forward, turned

using ColorBytes = std::array<std::uint8_t, 4>;  // red, green, blue, alpha
// From 0xAARRGGBB; the alpha times the glow.
inline ColorBytes SwapColourOrder(std::uint32_t color, float glowAlpha = 1) {
  const auto byte = [&](int shift) { return static_cast<std::uint8_t>(color >> shift); };
  std::uint8_t alpha = byte(24);
  if (glowAlpha < 1)
    alpha = static_cast<std::uint8_t>(static_cast<float>(alpha) * glowAlpha + 0.5f);
  return {byte(16), byte(8), byte(0), alpha};
}

}  // namespace render
