#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/core/shapes.h"

namespace engine {

// Triangles sorted into nested boxes, so that a ray meets few of them. Never changes: all copies of
// a body share one. Making it takes a while and is work for a worker. Any thread.
class TriangleTree {
 public:
  struct Hit {
    float Distance = 0;
    Vec3 Normal{0};  // of length 1, against the ray: both sides of a triangle count
    std::uint32_t Triangle = 0;
  };

  // Three indices a triangle. Throws when one names no point.
  TriangleTree(std::span<const Vec3> points, std::span<const std::uint32_t> indices);

  const Bounds& Box() const { return box_; }
  std::size_t Triangles() const { return triangles_.size(); }

  // The direction may have any length; distances count in it.
  std::optional<Hit> Nearest(const Ray& ray, float length) const;
  // Nearest first. Where triangles meet, the ray hits one of them.
  std::vector<Hit> All(const Ray& ray, float length) const;
  // Whether a sphere reaches any of them once they are placed.
  bool Touches(Vec3 center, float radius, const Mat4& place) const;

 private:
  struct Triangle {
    Vec3 Corner, ToSecond, ToThird;
    std::uint32_t Number;
  };
  // A leaf has triangles. Else the first child follows, and `first` is the second.
  struct Node {
    Vec3 Least;
    std::uint32_t First;
    Vec3 Greatest;
    std::uint32_t Count;
  };
  struct Builder;
  static constexpr int Deepest = 64;
  template <class Visit>
  void Walk(const Ray& ray, float& length, Visit visit) const;
  static bool Meets(const Triangle& triangle, const Ray& ray, float length, float& distance);
  static Hit Describe(const Triangle& triangle, const Ray& ray, float distance);

  std::vector<Node> nodes_;
  std::vector<Triangle> triangles_;
  Bounds box_;
};

}  // namespace engine
