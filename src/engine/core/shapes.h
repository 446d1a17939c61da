#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <optional>

#include "engine/core/geometry.h"

namespace engine {

struct Ray {
  Vec3 Origin{0};
  Vec3 Direction{0, 0, 1};  // of length 1

  Vec3 At(float distance) const { return Origin + Direction * distance; }
};

// Points with dot(normal, point) + distance >= 0 lie in front.
struct Plane {
  Vec3 Normal{0, 1, 0};
  float Distance = 0;

  float DistanceTo(Vec3 point) const { return glm::dot(Normal, point) + Distance; }
};

// A box along the axes. As made it holds nothing, and grows by what is added.
struct Bounds {
  Vec3 Least{std::numeric_limits<float>::max()};
  Vec3 Greatest{std::numeric_limits<float>::lowest()};

  bool Empty() const { return Least.x > Greatest.x; }
  Vec3 Center() const { return (Least + Greatest) * 0.5f; }
  Vec3 Extent() const { return (Greatest - Least) * 0.5f; }  // from the centre to a face
  void Add(Vec3 point) {
    Least = glm::min(Least, point);
    Greatest = glm::max(Greatest, point);
  }
  void Add(const Bounds& other) {
    Least = glm::min(Least, other.Least);
    Greatest = glm::max(Greatest, other.Greatest);
  }
  bool Contains(Vec3 point) const {
    return glm::all(glm::greaterThanEqual(point, Least)) &&
           glm::all(glm::lessThanEqual(point, Greatest));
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
      if (ray.Direction[axis] == 0) {
        if (ray.Origin[axis] < Least[axis] || ray.Origin[axis] > Greatest[axis]) return {};
        continue;
      }
      const float a = (Least[axis] - ray.Origin[axis]) / ray.Direction[axis];
      const float b = (Greatest[axis] - ray.Origin[axis]) / ray.Direction[axis];
      enter = std::max(enter, std::min(a, b));
      leave = std::min(leave, std::max(a, b));
    }
    if (enter > leave) return {};
    return enter;
  }
};

// What a camera sees, as the six sides of a matrix from the world to clip space.
struct Frustum {
  std::array<Plane, 6> Planes;  // left, right, bottom, top, near, far; inside lies in front

  static Frustum Of(const Mat4& matrix) {
    const Mat4 rows = glm::transpose(matrix);
    const Vec4 sides[6] = {rows[3] + rows[0], rows[3] - rows[0], rows[3] + rows[1],
                           rows[3] - rows[1], rows[3] + rows[2], rows[3] - rows[2]};
    Frustum frustum;
    for (std::size_t i = 0; i < 6; ++i) {
      const float length = glm::length(Vec3(sides[i]));
      const float scale = length > 0 ? 1 / length : 0;
      frustum.Planes[i] = {Vec3(sides[i]) * scale, sides[i].w * scale};
    }
    return frustum;
  }
  // May say yes to a box just outside a corner.
  bool Sees(const Bounds& box) const {
    const Vec3 center = box.Center(), half = box.Extent();
    for (const Plane& plane : Planes)
      if (plane.DistanceTo(center) + glm::dot(glm::abs(plane.Normal), half) < 0) return false;
    return true;
  }
  bool Sees(Vec3 center, float radius) const {
    for (const Plane& plane : Planes)
      if (plane.DistanceTo(center) < -radius) return false;
    return true;
  }
};

}  // namespace engine
