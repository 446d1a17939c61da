/*
 * Turns Direct3D blend factors, texture stage operations and cull modes into material numbers and
 * shader constants by fixed tables, without any state.
 */
#include "render/effects/effect_render_math.h"

#include <glm/gtc/quaternion.hpp>

namespace render {

int MapBlendFactor(int d3dBlend) {
  constexpr int SourceAlpha = 5;
  constexpr int Factors[] = {0, 1, 3, 6, 5, 10, 7, 8, 2, 4, 9, 5, 10};
  return d3dBlend >= 1 && d3dBlend <= 13 ? Factors[d3dBlend - 1] : SourceAlpha;
}

std::pair<int, int> MapBlendPair(int source, int destination) {
  if (source == 12) return {5, 10};  // one word for both factors
  if (source == 13) return {10, 5};
  return {MapBlendFactor(source), MapBlendFactor(destination)};
}

StageConstantsOf StageConstants(int operation) {
  switch (operation) {
    case 1:
    case 2:
      return {{1, 0, 0, 0}, 1};
    case 3:
      return {{0, 1, 0, 0}, 1};
    case 5:
      return {{0, 0, 1, 0}, 2};
    case 6:
      return {{0, 0, 1, 0}, 4};
    case 7:
      return {{1, 1, 0, 0}, 1};
    case 8:
      return {{1, 1, 0, -0.5f}, 1};
    case 9:
      return {{1, 1, 0, -0.5f}, 2};
    case 10:
      return {{1, -1, 0, 0}, 1};
    case 11:
      // a + b - a b: two halves give 0.75.
      return {{1, 1, -1, 0}, 1};
    default:
      // Operation 4 and the unlisted ones keep the defaults, K = (0, 0, 1, 0) and scale 1, so the
      // stage gives a times b.
      return {};
  }
}

float ArgumentIsTexture(int argument) {
  // Only the low three bits count, so 18 means the picture just as 2 does.
  return (argument & 7) == 2 ? 1 : 0;
}
float FirstArgumentIsTexture(int operation, int argument) {
  return operation == 1 ? 0 : ArgumentIsTexture(argument);
}
float EffectCullValue(int cull, bool linked) {
  return !linked && cull == 3 ? 2 : 0;
}

Axes RotationMatrixArray(engine::Quat rotation) {
  return glm::mat3_cast(rotation);
}

}  // namespace render
