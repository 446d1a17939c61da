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
    float distance = 0;
    Vec3 normal{0};  // of length 1, against the ray: both sides of a triangle count
    std::uint32_t triangle = 0;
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
    Vec3 corner, toSecond, toThird;
    std::uint32_t number;
  };
  // A leaf has triangles. Else the first child follows, and `first` is the second.
  struct Node {
    Vec3 least;
    std::uint32_t first;
    Vec3 greatest;
    std::uint32_t count;
  };
  struct Builder;
  static constexpr int kDeepest = 64;
  template <class Visit>
  void Walk(const Ray& ray, float& length, Visit visit) const;
  static bool Meets(const Triangle& triangle, const Ray& ray, float length, float& distance);
  static Hit Describe(const Triangle& triangle, const Ray& ray, float distance);

  std::vector<Node> nodes_;
  std::vector<Triangle> triangles_;
  Bounds box_;
};

}  // namespace engine
