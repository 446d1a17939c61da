/*
 * Answers queries by going through all colliders, with no order or index among them.
 * VisitColliders leaves out those that the filter or their state excludes, then a test against the
 * world box spares most of the exact work, and the collider itself decides. Whatever it finds is
 * turned into a RayHit with its point and handles.
 */
#include "engine/space/ray_casts.h"

#include <algorithm>

#include "engine/core/object.h"
#include "engine/space/collider.h"

namespace engine {
namespace {

// `visit` must not make or destroy colliders, as the loop runs over their own list. For the
// layers, a mask of binary 101 lets layers 0 and 2 through, but not 1.
template <class Visit>
void VisitColliders(const RayFilter& filter, Visit visit) {
  for (Collider* collider : Collider::Every()) {
    if (!collider->Enabled() || (collider->Trigger && !filter.Triggers)) continue;
    if (collider->Gone()) continue;  // destroyed in this frame
    const Object& object = collider->Owner();
    if (object.Active() && (filter.Layers >> object.Layer() & 1)) visit(*collider);
  }
}

RayHit Describe(const Ray& ray, const Collider::Hit& hit, Collider& collider) {
  return {ray.At(hit.Distance), hit.Normal, hit.Distance, collider, collider.Owner()};
}

bool Enters(const Ray& ray, float length, const Collider& collider) {
  const auto distance = collider.Box().HitBy(ray);
  return distance && *distance <= length;
}

}  // namespace

std::optional<RayHit> CastRay(const Ray& ray, float length, const RayFilter& filter) {
  std::optional<Collider::Hit> nearest;
  Collider* whose = nullptr;
  VisitColliders(filter, [&](Collider& collider) {
    if (!Enters(ray, length, collider)) return;
    const auto hit = collider.Nearest(ray, length);
    // At equal distance the collider visited first wins.
    if (!hit || (nearest && hit->Distance >= nearest->Distance)) return;
    nearest = hit;
    // Shortens the ray for all that follow: after a hit at 30, a collider whose box begins at 40
    // is not asked.
    length = hit->Distance;
    whose = &collider;
  });
  if (!nearest) return {};
  return Describe(ray, *nearest, *whose);
}

std::vector<RayHit> CastRayThrough(const Ray& ray, float length, const RayFilter& filter) {
  std::vector<RayHit> hits;
  std::vector<Collider::Hit> found;
  VisitColliders(filter, [&](Collider& collider) {
    if (!Enters(ray, length, collider)) return;
    // All only appends, so the last collider's hits must go; the memory is used again.
    found.clear();
    collider.All(ray, length, found);
    for (const Collider::Hit& hit : found) hits.push_back(Describe(ray, hit, collider));
  });
  // Colliders give their hits in any order; those at equal distance stay in the order of the
  // visit.
  std::ranges::stable_sort(hits, {}, &RayHit::Distance);
  return hits;
}

// Two equal points have no direction between them, and dividing by their distance of 0 must not
// happen; nothing blocks them. Otherwise the direction gets length 1, so that `length` ends the
// ray at `to`.
bool IsBlocked(Vec3 from, Vec3 to, const RayFilter& filter) {
  const float length = glm::distance(from, to);
  return length > 0 && CastRay({from, (to - from) / length}, length, filter).has_value();
}

std::vector<Handle<Collider>> CollidersNear(Vec3 center, float radius, const RayFilter& filter) {
  std::vector<Handle<Collider>> near;
  VisitColliders(filter, [&](Collider& collider) {
    // The box goes first as the cheaper test: one that ends at x = 1 is 2 away from a center at x
    // = 3, so a radius of 1.5 rules it out without Touches. An empty box has no nearest point.
    const Bounds box = collider.Box();
    const Vec3 nearest = glm::clamp(center, box.Least, box.Greatest);
    if (!box.Empty() && glm::distance(nearest, center) <= radius &&
        collider.Touches(center, radius))
      near.emplace_back(collider);
  });
  return near;
}

}  // namespace engine
