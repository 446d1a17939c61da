#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/core/geometry.h"
#include "gamedata/formats/effect_file.h"

namespace render {

struct EffectLinkPoint {
  engine::Vec3 Place{0};
  std::uint32_t Color = 0;
  float Width = 0;
  engine::Vec3 Axis{0};
};

struct StripVertex {
  engine::Vec3 Place{0};
  engine::Vec2 Uv{0};
  std::uint32_t Color = 0;
};

// What the camera's own axes are.
struct EffectViewContext {
  engine::Vec3 Right{1, 0, 0}, Up{0, 1, 0}, Forward{0, 0, 1};
};

// Makes strips of linked pieces, two corners for each: flat to the camera, a second one across it,
// or as each piece is turned.
class EffectMeshBuilder {
 public:
  // Valid until the next call; empty for fewer than two points.
  std::span<const StripVertex> Build(gamedata::EffectShape kind,
                                     std::span<const EffectLinkPoint> points,
                                     const EffectViewContext& view);
  // Triangles of a strip whose corners begin at `first`: three indices for each but two of them.
  static void WriteStripIndices(std::uint32_t first, std::size_t corners, std::uint32_t* indices);

 private:
  void AddStrip(std::span<const EffectLinkPoint> points, const EffectViewContext& view, bool across,
                bool ownAxis);
  std::vector<StripVertex> strip_;
};

}  // namespace render
