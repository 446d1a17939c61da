#pragma once

#include <cmath>

#include "engine/core/geometry.h"

namespace engine {

// Moves, scales and turns points of the interface: local x and y axes and the origin, in pixels.
struct GuiMatrix {
  Vec2 x{1, 0}, y{0, 1}, At{0, 0};

  Vec2 Apply(Vec2 point) const { return At + x * point.x + y * point.y; }
  Vec2 Undo(Vec2 point) const {
    const float area = x.x * y.y - x.y * y.x;
    if (area == 0) return {NAN, NAN};  // scaled to nothing: no point is inside anything
    const Vec2 d = point - At;
    return {(d.x * y.y - d.y * y.x) / area, (d.y * x.x - d.x * x.y) / area};
  }
  // `inner` first, then this.
  GuiMatrix operator*(const GuiMatrix& inner) const {
    return {x * inner.x.x + y * inner.x.y, x * inner.y.x + y * inner.y.y, Apply(inner.At)};
  }
  bool Upright() const { return x.y == 0 && y.x == 0 && x.x > 0 && y.y > 0; }
  // How many pixels a unit measures, on average of both directions.
  float Factor() const { return std::sqrt(std::fabs(x.x * y.y - x.y * y.x)); }
};

}  // namespace engine
