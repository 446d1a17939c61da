#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/handle.h"
#include "engine/core/shapes.h"

namespace engine {

class Collider;
class Object;

struct RayHit {
  Vec3 Point{0};
  Vec3 Normal{0};  // of length 1, against the ray
  float Distance = 0;
  Handle<engine::Collider> Collider;
  Handle<engine::Object> Object;  // whose collider it is; its name is the collider's
};

// Which colliders a query asks.
struct RayFilter {
  std::uint32_t Layers = ~std::uint32_t{0};  // a bit for each layer
  bool Triggers = true;
};

// Each asks all colliders that are on. Main thread only.
std::optional<RayHit> CastRay(const Ray& ray, float length, const RayFilter& filter = {});
std::vector<RayHit> CastRayThrough(const Ray& ray, float length,
                                   const RayFilter& filter = {});  // nearest first
bool IsBlocked(Vec3 from, Vec3 to, const RayFilter& filter = {});
std::vector<Handle<Collider>> CollidersNear(Vec3 center, float radius,
                                            const RayFilter& filter = {});

}  // namespace engine
