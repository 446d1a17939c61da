/*
 * Finds the triangles of a mesh that a ray or a sphere meets, through a tree of boxes. A node with
 * a Count of 0 has its children at the next index and at First; any other is a leaf, whose
 * triangles begin at First. Nearest and All share Walk and differ in what they do with a triangle:
 * Nearest shortens the ray at each hit, All keeps it whole. Touches walks by itself, as it
 * compares boxes with a box. Nothing here changes the tree.
 */
#include "engine/space/triangle_tree.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace engine {
namespace {

// Finds out from dot products whether `p` is nearest to a corner, an edge or the inside, in that
// order for each part. With a (0, 0, 0), b (2, 0, 0), c (0, 2, 0) and p (1, -1, 3), d1 is 2 and d3
// is -2 while vc is negative, so the answer lies on ab at 2 / 4, which is (1, 0, 0).
Vec3 NearestPoint(Vec3 p, Vec3 a, Vec3 b, Vec3 c) {
  const Vec3 ab = b - a, ac = c - a, ap = p - a, bp = p - b, cp = p - c;
  const float d1 = glm::dot(ab, ap), d2 = glm::dot(ac, ap);
  if (d1 <= 0 && d2 <= 0) return a;
  const float d3 = glm::dot(ab, bp), d4 = glm::dot(ac, bp);
  if (d3 >= 0 && d4 <= d3) return b;
  const float vc = d1 * d4 - d3 * d2;
  if (vc <= 0 && d1 >= 0 && d3 <= 0) return a + ab * (d1 / (d1 - d3));
  const float d5 = glm::dot(ab, cp), d6 = glm::dot(ac, cp);
  if (d6 >= 0 && d5 <= d6) return c;
  const float vb = d5 * d2 - d1 * d6;
  if (vb <= 0 && d2 >= 0 && d6 <= 0) return a + ac * (d2 / (d2 - d6));
  const float va = d3 * d6 - d5 * d4;
  if (va <= 0 && d4 >= d3 && d5 >= d6) return b + (c - b) * ((d4 - d3) / (d4 - d3 + d5 - d6));
  return a + (ab * vb + ac * vc) / (va + vb + vc);
}

}  // namespace

// Calls `visit` for the triangles of each leaf that the ray enters, nearer boxes first. `visit` may
// shorten `length`.
template <class Visit>
void TriangleTree::Walk(const Ray& ray, float& length, Visit visit) const {
  // The root is read below without a further check.
  if (nodes_.empty()) return;
  Vec3 inverse;
  for (int axis = 0; axis < 3; ++axis) {
    // Never infinite: that times nothing would be no number.
    const float along = ray.Direction[axis];
    inverse[axis] = 1 / (std::abs(along) > 1e-20f ? along : std::copysign(1e-20f, along));
  }
  // Gives the distance at which the ray enters the box, 0 from inside. It is in when it has
  // entered on all axes, and out when it has left on one: from 0 along x, a box from 2 to 4 gives
  // 2. If `length` is 1, it ends before that, and the result is infinity, as for a box missed.
  const auto enter = [&](const Node& node) {
    const Vec3 a = (node.Least - ray.Origin) * inverse, b = (node.Greatest - ray.Origin) * inverse;
    const Vec3 in = glm::min(a, b), out = glm::max(a, b);
    const float first = std::max(std::max(in.x, in.y), std::max(in.z, 0.0f));
    const float last = std::min(std::min(out.x, out.y), std::min(out.z, length));
    return first <= last ? first : std::numeric_limits<float>::infinity();
  };
  struct Waiting {
    std::uint32_t Node;
    float Distance;
  };
  // One child at most is put here for each level, so the tree's depth bounds it. Touches, which
  // puts both, needs one place for each level, and `Deepest` has to allow for that.
  std::array<Waiting, Deepest> waiting;
  std::size_t count = 0;
  Waiting at{0, enter(nodes_[0])};
  for (;;) {
    // Tested again for those that waited, since `visit` may have shortened `length` meanwhile.
    if (at.Distance <= length) {
      const Node& node = nodes_[at.Node];
      if (node.Count == 0) {
        Waiting near{at.Node + 1, enter(nodes_[at.Node + 1])};
        Waiting far{node.First, enter(nodes_[node.First])};
        if (far.Distance < near.Distance) std::swap(near, far);
        if (far.Distance <= length) waiting[count++] = far;
        at = near;
        continue;
      }
      for (std::uint32_t i = node.First; i < node.First + node.Count; ++i) visit(triangles_[i]);
    }
    if (count == 0) return;
    at = waiting[--count];
  }
}

// Solves for the shares u and v of the two edges, and the distance, at which ray and plane meet.
// For edges (1, 0, 0) and (0, 1, 0) at the origin, a ray from (0.25, 0.5, 2) along (0, 0, -1)
// gives u 0.25, v 0.5 and distance 2. Either face counts, as `scale` may have either sign.
bool TriangleTree::Meets(const Triangle& triangle, const Ray& ray, float length, float& distance) {
  // Rays through the seam of two triangles must not slip between them.
  constexpr float Slack = 1e-5f;
  const Vec3 side = glm::cross(ray.Direction, triangle.ToThird);
  const float scale = glm::dot(triangle.ToSecond, side);
  // The ray runs along the plane, or the triangle has no area.
  if (scale == 0) return false;
  const Vec3 from = ray.Origin - triangle.Corner;
  const float u = glm::dot(from, side) / scale;
  // Written with a negation so that a value that is no number is turned away too.
  if (!(u >= -Slack && u <= 1 + Slack)) return false;
  const Vec3 across = glm::cross(from, triangle.ToSecond);
  const float v = glm::dot(ray.Direction, across) / scale;
  if (!(v >= -Slack && u + v <= 1 + Slack)) return false;
  distance = glm::dot(triangle.ToThird, across) / scale;
  return distance >= 0 && distance <= length;
}

// The normal is turned against the ray, so the order of the corners does not matter.
TriangleTree::Hit TriangleTree::Describe(const Triangle& triangle, const Ray& ray, float distance) {
  const Vec3 normal = glm::normalize(glm::cross(triangle.ToSecond, triangle.ToThird));
  return {distance, glm::dot(normal, ray.Direction) > 0 ? -normal : normal, triangle.Number};
}

std::optional<TriangleTree::Hit> TriangleTree::Nearest(const Ray& ray, float length) const {
  const Triangle* nearest = nullptr;
  Walk(ray, length, [&](const Triangle& triangle) {
    float distance;
    if (!Meets(triangle, ray, length, distance)) return;
    // Serves both as the limit for the rest of the walk and as the result. An equal distance still
    // passes Meets, so the later triangle wins.
    length = distance;
    nearest = &triangle;
  });
  if (!nearest) return {};
  return Describe(*nearest, ray, length);
}

std::vector<TriangleTree::Hit> TriangleTree::All(const Ray& ray, float length) const {
  std::vector<Hit> hits;
  Walk(ray, length, [&](const Triangle& triangle) {
    float distance;
    if (Meets(triangle, ray, length, distance)) hits.push_back(Describe(triangle, ray, distance));
  });
  std::ranges::sort(hits, {}, &Hit::Distance);
  // A ray through a seam can meet both triangles, which should count once. The sort must come
  // first, as only neighbours are compared; at distance 9, hits up to 0.0001 apart become one.
  const auto [first, last] = std::ranges::unique(hits, [](const Hit& a, const Hit& b) {
    return b.Distance - a.Distance <= 1e-5f * (1 + b.Distance);
  });
  hits.erase(first, last);
  return hits;
}

bool TriangleTree::Touches(Vec3 center, float radius, const Mat4& place) const {
  if (nodes_.empty()) return false;
  // The sphere's own box, as the triangles see it.
  const Bounds near = Bounds{center - radius, center + radius}.Moved(glm::inverse(place));
  // The exact test is made in the world, because in a stretched object the sphere would no longer
  // be round. The boxes only sort out beforehand what is too far away.
  const auto at = [&](Vec3 point) { return Vec3(place * Vec4(point, 1)); };
  std::array<std::uint32_t, Deepest> waiting;
  std::size_t count = 0;
  waiting[count++] = 0;
  while (count > 0) {
    const std::uint32_t number = waiting[--count];
    const Node& node = nodes_[number];
    // Being apart on a single axis is enough to leave out a node with all below it.
    if (glm::any(glm::greaterThan(node.Least, near.Greatest)) ||
        glm::any(glm::lessThan(node.Greatest, near.Least)))
      continue;
    if (node.Count == 0) {
      waiting[count++] = node.First;
      waiting[count++] = number + 1;
      continue;
    }
    for (std::uint32_t i = node.First; i < node.First + node.Count; ++i) {
      const Triangle& triangle = triangles_[i];
      const Vec3 nearest =
          NearestPoint(center, at(triangle.Corner), at(triangle.Corner + triangle.ToSecond),
                       at(triangle.Corner + triangle.ToThird));
      // Squares are compared, which saves the root; a triangle that just reaches the sphere
      // touches it.
      if (glm::dot(nearest - center, nearest - center) <= radius * radius) return true;
    }
  }
  return false;
}

}  // namespace engine
