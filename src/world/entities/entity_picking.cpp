#include "world/entities/entity_picking.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <limits>
#include <optional>

#include "engine/graphics/camera.h"
#include "engine/graphics/lens.h"
#include "engine/platform/maths.h"
#include "world/entities/entity_lookups.h"

namespace world {

using engine::Vec2;
using engine::Vec3;

namespace {

constexpr float Forgiven = 0.05f, LeastForgiven = 18;  // of the screen's height; pixels
constexpr float GateStep = 0.016f;                     // between the rays that look for gates
constexpr float Far = std::numeric_limits<float>::max();

struct Aim {
  float Missed;  // pixels beside the body; 0: it was hit
  float Depth;   // of the body
  bool operator<(const Aim& other) const {
    return Missed != other.Missed ? Missed < other.Missed : Missed == 0 && Depth < other.Depth;
  }
};

// Half of what is seen of it from the side, in world units.
float HalfWidthOf(const BodyModel& body) {
  if (!body.Shape() || body.Shape()->RestBounds().Empty()) return 0;
  const auto& bounds = body.Shape()->RestBounds();
  const Vec3 size = bounds.Greatest - bounds.Least;
  return std::min(size.x, size.z) / 2 * body.Root().LocalScale().x;
}

float HeightOf(const BodyModel& body) {
  if (!body.Shape() || body.Shape()->RestBounds().Empty()) return 0;
  return body.Shape()->RestBounds().Greatest.y * body.Root().LocalScale().y;
}

// `reach`: so many pixels beside the line from feet to head still mean it, also where the body is
// thinner; what is wider has to be hit.
std::optional<Aim> AimAt(const EntityRecord& entity, const engine::Lens& lens, Vec2 point,
                         float reach) {
  const Vec3 feet = lens.ToScreen(entity.Position);
  const Vec3 head = lens.ToScreen(entity.Head());
  if (feet.z <= 0 || head.z <= 0) return std::nullopt;
  const Vec2 from(feet), line = Vec2(head) - from;
  const float length = glm::dot(line, line);
  const float part = length > 1 ? engine::Clamp01(glm::dot(point - from, line) / length) : 0;
  const float beside = glm::distance(point, from + line * part);
  const float height = entity.PlateHeight + entity.Lift;
  const float unit = height > 0 ? std::sqrt(length) / height : 0;
  const float missed = std::max(beside - HalfWidthOf(*entity.Body) * unit, 0.0f);
  if (missed > 0 && beside >= reach) return std::nullopt;
  return Aim{missed, feet.z};
}

// Gates are large and flat: a line from feet to head says little about them.
std::uint32_t PickGateByRays(const EntityScope& scope, const engine::Camera& camera, Vec2 point) {
  const float step = GateStep * camera.TargetSize().y;
  engine::Ray rays[9];
  for (int i = 0; i < 9; ++i)
    rays[i] = camera.ScreenToRay(point + Vec2(i % 3 - 1, i / 3 - 1) * step);
  std::uint32_t best = 0;
  float nearest = Far;
  scope.Entities.Each([&](const EntityRecord& gate) {
    if (gate.Kind() != net::EntityKind::Gate || scope.IsEntityHidden(gate.Spawn)) return;
    const float wide = std::max(gate.PickWidth, gate.Body ? HalfWidthOf(*gate.Body) : 0);
    const Vec3 half{wide, gate.Body ? HeightOf(*gate.Body) / 2 : gate.PlateHeight, wide};
    const Vec3 middle = gate.Position + Vec3(0, gate.Body ? half.y : 0, 0);
    const engine::Bounds box{middle - half, middle + half};
    for (const engine::Ray& ray : rays) {
      const float at = box.HitBy(ray).value_or(Far);
      if (at >= nearest) continue;
      nearest = at;
      best = gate.UniqueId();
    }
  });
  return best;
}

}  // namespace

std::uint32_t PickEntityAtScreenPoint(const EntityScope& scope, const engine::Camera& camera,
                                      Vec2 point, bool own) {
  const float reach = std::max(Forgiven * camera.TargetSize().y, LeastForgiven);
  const engine::Lens lens(camera);
  Aim best{reach, 0};
  std::uint32_t picked = 0;
  bool onOwnMount = false;
  scope.Entities.EachSeen([&](const EntityRecord& entity) {
    if (entity.Kind() == net::EntityKind::Gate || !scope.CanBeTapped(entity)) return;
    const auto aim = AimAt(entity, lens, point, reach);
    if (!aim || !(*aim < best)) return;
    if (entity.UniqueId() == scope.OwnMount) {  // gives way to all others, as he does
      onOwnMount = true;
      return;
    }
    best = *aim;
    const Figure* rider = scope.RiderOf(entity.UniqueId());
    picked = rider ? rider->UniqueId() : entity.UniqueId();
  });
  if (picked != 0) return picked;
  if (own && (onOwnMount || OwnBodyScreenDistance(scope, camera, point) < reach))
    return scope.OwnUniqueId;
  return PickGateByRays(scope, camera, point);
}

}  // namespace world
