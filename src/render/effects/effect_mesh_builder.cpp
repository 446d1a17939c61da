/*
 * Turns a chain of points into a triangle strip with two corners for each point. Build clears the
 * strip it owns, has AddStrip fill it once or twice, and returns a view of it. WriteStripIndices
 * then lists the triangles for such a strip, wherever its corners begin.
 */
#include "render/effects/effect_mesh_builder.h"

#include <algorithm>

namespace render {

using engine::Vec3;
using gamedata::EffectShape;

namespace {

Vec3 Normal(Vec3 vector, Vec3 otherwise) {
  const float length = glm::length(vector);
  return length > 1e-6f ? vector / length : otherwise;
}

}  // namespace

std::span<const StripVertex> EffectMeshBuilder::Build(EffectShape kind,
                                                      std::span<const EffectLinkPoint> points,
                                                      const EffectViewContext& view) {
  strip_.clear();
  if (points.size() < 2) return {};
  AddStrip(points, view, false, kind == EffectShape::ObjectStrip);
  if (kind == EffectShape::DoublePipe) {
    // Two corners twice make triangles without area between both strips.
    strip_.push_back(strip_.back());
    const std::size_t joint = strip_.size();
    strip_.emplace_back();
    AddStrip(points, view, true, false);
    // The corner held open takes the first one of the second strip. With two added corners that
    // strip begins at an even index, so its triangles keep their winding.
    strip_[joint] = strip_[joint + 1];
  }
  return strip_;
}

void EffectMeshBuilder::AddStrip(std::span<const EffectLinkPoint> points,
                                 const EffectViewContext& view, bool across, bool ownAxis) {
  for (std::size_t i = 0; i < points.size(); ++i) {
    const EffectLinkPoint& point = points[i];
    Vec3 side = point.Axis;
    if (!ownAxis) {
      // The direction runs from the point before to the point after; at the ends the point itself
      // stands in for the missing one.
      const Vec3 from = points[i > 0 ? i - 1 : 0].Place;
      const Vec3 way = Normal(points[std::min(i + 1, points.size() - 1)].Place - from, view.Up);
      side = Normal(glm::cross(way, view.Forward), view.Right);
      if (across) side = Normal(glm::cross(way, side), view.Up);
    }
    const Vec3 half = side * (point.Width / 2);
    // Runs from 0 to 1, for three points 0, 0.5 and 1. Build's check for two points keeps the
    // divisor above 0.
    const float along = static_cast<float>(i) / static_cast<float>(points.size() - 1);
    strip_.push_back({point.Place + half, {along, 0}, point.Color});
    strip_.push_back({point.Place - half, {along, 1}, point.Color});
  }
}

// Odd triangles swap two corners to keep the winding: four corners give 0, 1, 2 and 1, 3, 2. The
// caller provides the room.
void EffectMeshBuilder::WriteStripIndices(std::uint32_t first, std::size_t corners,
                                          std::uint32_t* indices) {
  for (std::uint32_t i = 0; i + 2 < corners; ++i) {
    const std::uint32_t odd = i & 1;
    for (const std::uint32_t corner : {i, i + 1 + odd, i + 2 - odd}) *indices++ = first + corner;
  }
}

}  // namespace render
