#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <optional>

#include "engine/core/geometry.h"

namespace engine {

struct Ray {
  Vec3 origin{0};
  Vec3 direction{0, 0, 1};  // of length 1

  Vec3 At(float distance) const { return origin + direction * distance; }
};

// Points with dot(normal, point) + distance >= 0 lie in front.
struct Plane {
  Vec3 normal{0, 1, 0};
  float distance = 0;

  float DistanceTo(Vec3 point) const { return glm::dot(normal, point) + distance; }
};

// A box along the axes. As made it holds nothing, and grows by what is added.
struct Bounds {
  Vec3 least{std::numeric_limits<float>::max()};
  Vec3 greatest{std::numeric_limits<float>::lowest()};

  bool Empty() const { return least.x > greatest.x; }
  Vec3 Center() const { return (least + greatest) * 0.5f; }
  Vec3 Extent() const { return (greatest - least) * 0.5f; }  // from the centre to a face
  void Add(Vec3 point) {
    least = glm::min(least, point);
    greatest = glm::max(greatest, point);
  }
  void Add(const Bounds& other) {
    least = glm::min(least, other.least);
    greatest = glm::max(greatest, other.greatest);
  }
  bool Contains(Vec3 point) const {
    return glm::all(glm::greaterThanEqual(point, least)) &&
           glm::all(glm::lessThanEqual(point, greatest));
  }
  // The box around this one after it was moved and turned.
  Bounds Moved(const Mat4& by) const {
    if (Empty()) return *this;
    const Vec3 center = by * Vec4(Center(), 1);
    const Vec3 half = Extent();
    const Vec3 extent = glm::abs(Vec3(by[0])) * half.x + glm::abs(Vec3(by[1])) * half.y +
                        glm::abs(Vec3(by[2])) * half.z;
    return {center - extent, center + extent};
  }
  // How far along the ray it is entered: 0 from inside, none when it is missed.
  std::optional<float> HitBy(const Ray& ray) const {
    float enter = 0, leave = std::numeric_limits<float>::max();
    for (int axis = 0; axis < 3; ++axis) {
      if (ray.direction[axis] == 0) {
        if (ray.origin[axis] < least[axis] || ray.origin[axis] > greatest[axis]) return {};
        continue;
      }
      const float a = (least[axis] - ray.origin[axis]) / ray.direction[axis];
      const float b = (greatest[axis] - ray.origin[axis]) / ray.direction[axis];
      enter = std::max(enter, std::min(a, b));
      leave = std::min(leave, std::max(a, b));
    }
    if (enter > leave) return {};
    return enter;
  }
};

// What a camera sees, as the six sides of a matrix from the world to clip space.
struct Frustum {
  std::array<Plane, 6> planes;  // left, right, bottom, top, near, far; inside lies in front

  static Frustum Of(const Mat4& matrix) {
    const Mat4 rows = glm::transpose(matrix);
    const Vec4 sides[6] = {rows[3] + rows[0], rows[3] - rows[0], rows[3] + rows[1],
                           rows[3] - rows[1], rows[3] + rows[2], rows[3] - rows[2]};
    Frustum frustum;
    for (std::size_t i = 0; i < 6; ++i) {
      const float length = glm::length(Vec3(sides[i]));
      const float scale = length > 0 ? 1 / length : 0;
      frustum.planes[i] = {Vec3(sides[i]) * scale, sides[i].w * scale};
    }
    return frustum;
  }
  // May say yes to a box just outside a corner.
  bool Sees(const Bounds& box) const {
    const Vec3 center = box.Center(), half = box.Extent();
    for (const Plane& plane : planes)
      if (plane.DistanceTo(center) + glm::dot(glm::abs(plane.normal), half) < 0) return false;
    return true;
  }
  bool Sees(Vec3 center, float radius) const {
    for (const Plane& plane : planes)
      if (plane.DistanceTo(center) < -radius) return false;
    return true;
  }
};

}  // namespace engine
