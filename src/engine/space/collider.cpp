/*
 * Keeps a list of all colliders, and answers rays and spheres for meshes and boxes. A placed
 * collider moves the ray into the coordinates of its object, tests the plain shape there and
 * brings the normal back to the world. At keeps both matrices and the boxes until the object's
 * place or the shape's own box differs, so every query may call it freely.
 */
#include "engine/space/collider.h"

#include <cmath>

#include "engine/core/object.h"
#include "engine/space/triangle_tree.h"

namespace engine {
namespace {

std::vector<Collider*> every;

}  // namespace

Collider::Collider() : number_(every.size()) {
  every.push_back(this);
}

Collider::~Collider() {
  // The last one takes the place that is now free.
  every[number_] = every.back();
  // Also right when this is the last one itself: it is put in its own place and then popped. The
  // order changes, though: of A, B, C without A, there remain C, B.
  every[number_]->number_ = number_;
  every.pop_back();
}

// A view into the list itself: making or destroying a collider can invalidate it.
std::span<Collider* const> Collider::Every() {
  return every;
}

const PlacedCollider::Place& PlacedCollider::At() const {
  const Mat4& toWorld = Owner().LocalToWorld();
  const Bounds localBox = LocalBox();
  // `place_` begins with a matrix of zeros, which no real placement equals, so the first call
  // computes it.
  if (toWorld != place_.ToWorld || localBox.Least != place_.LocalBox.Least ||
      localBox.Greatest != place_.LocalBox.Greatest)
    place_ = {toWorld, glm::inverse(toWorld), localBox, localBox.Moved(toWorld)};
  return place_;
}

// The direction is left unnormalized on purpose of distances: in an object twice as large it
// becomes 0.5 long, so a hit 10 away in the world lies 5 away here and is still at distance 10.
Ray PlacedCollider::ToLocal(const Ray& ray) const {
  const Mat4& toLocal = At().ToLocal;
  return {toLocal * Vec4(ray.Origin, 1), toLocal * Vec4(ray.Direction, 0)};
}

// The transposed inverse keeps a normal upright on its surface when the object is stretched: at
// double width, (1, 1, 0) turns towards (0.5, 1, 0). The Vec3 drops what the object's position
// adds to the fourth value.
Vec3 PlacedCollider::NormalToWorld(Vec3 normal) const {
  return glm::normalize(Vec3(glm::transpose(At().ToLocal) * Vec4(normal, 0)));
}

// `place_` is left out, as At finds it for the new owner.
void MeshCollider::CopyFields(const MeshCollider& from) {
  Trigger = from.Trigger;
  Tree = from.Tree;
}

Bounds MeshCollider::LocalBox() const {
  return Tree ? Tree->Box() : Bounds();
}

std::optional<Collider::Hit> MeshCollider::Nearest(const Ray& ray, float length) const {
  if (!Tree) return {};
  const auto hit = Tree->Nearest(ToLocal(ray), length);
  if (!hit) return {};
  return Hit{hit->Distance, NormalToWorld(hit->Normal)};
}

void MeshCollider::All(const Ray& ray, float length, std::vector<Hit>& hits) const {
  if (!Tree) return;
  for (const TriangleTree::Hit& hit : Tree->All(ToLocal(ray), length))
    hits.push_back({hit.Distance, NormalToWorld(hit.Normal)});
}

bool MeshCollider::Touches(Vec3 center, float radius) const {
  return Tree && Tree->Touches(center, radius, At().ToWorld);
}

void BoxCollider::CopyFields(const BoxCollider& from) {
  Trigger = from.Trigger;
  Sides = from.Sides;
}

std::optional<Collider::Hit> BoxCollider::Nearest(const Ray& ray, float length) const {
  const Ray local = ToLocal(ray);
  const auto distance = Sides.HitBy(local);
  if (!distance || *distance > length || Sides.Contains(local.Origin)) return {};
  // The side hit is the one that the point lies on, or nearest to.
  const Vec3 from = (local.At(*distance) - Sides.Center()) / Sides.Extent();
  // Dividing by the extent makes unequal sides comparable: on top of a box 10 long and 2 high, a
  // point may be 3 from the middle along the length and 1 in height, yet only the height is at its
  // limit.
  int axis = 0;
  for (int i = 1; i < 3; ++i)
    if (std::abs(from[i]) > std::abs(from[axis])) axis = i;
  Vec3 normal(0);
  normal[axis] = std::copysign(1.0f, from[axis]);
  return Hit{*distance, NormalToWorld(normal)};
}

void BoxCollider::All(const Ray& ray, float length, std::vector<Hit>& hits) const {
  if (const auto hit = Nearest(ray, length)) hits.push_back(*hit);
}

// The nearest point is found in the box's coordinates but measured in the world, where `radius`
// belongs. A center inside the box is its own nearest point.
bool BoxCollider::Touches(Vec3 center, float radius) const {
  const Vec3 local = At().ToLocal * Vec4(center, 1);
  const Vec3 inside = glm::clamp(local, Sides.Least, Sides.Greatest);
  const Vec3 nearest = At().ToWorld * Vec4(inside, 1);
  return glm::distance(nearest, center) <= radius;
}

}  // namespace engine
