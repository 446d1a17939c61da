/*
 * Works out at each tick how steeply the camera must look to see the player's eye point over the
 * bodies in between. Tick measures the bodies near enough to matter, PitchOver does the geometry
 * for one of them, and the steepest result goes to the camera.
 */
#include "features/targets/view_over_heads.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/core/object.h"
#include "world/body/body_model.h"
#include "world/body/model.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace features {

using engine::Vec3;

float ViewOverHeads::PitchOver(const Somebody& one, Vec3 point, Vec3 back) {
  constexpr float Covers = 0.3f, Beside = 1.5f;  // of his width; units beside it
  constexpr float Nearest = 3;                   // whoever is closer stands within him
  constexpr float Below = 6;                     // the point: his chest shows, too
  const float reach = glm::length(back);
  if (reach <= 0) return 0;
  const Vec3 way = back / reach, to = one.Feet - point;
  // As way is level and of length 1, along is the distance from the point toward the camera, and
  // beside the signed distance from that line.
  const float along = to.x * way.x + to.z * way.z, beside = to.x * way.z - to.z * way.x;
  const float half = Covers * one.Wide, above = to.y + one.Tall;
  if (above <= 0 || along < Nearest || along - half > reach || std::abs(beside) > half + Beside)
    return 0;
  // With a reach of 20, a body 13 along the line whose head is 4 above the point gives atan2(4 +
  // 6, 13 - 3), which is 45 degrees. The lower bound keeps the divisor from reaching 0 at a
  // distance of 3.
  return glm::degrees(std::atan2(above + Below, std::max(along - Nearest, Nearest)));
}

void ViewOverHeads::Tick() {
  world::PlayerController* player = around_.Player.Get();
  const world::EntityManager* registry = around_.Entities.Get();
  if (!player || !registry) return;
  world::OrbitCamera& camera = player->Camera;
  const Vec3 eye = player->Position + Vec3(0, world::OrbitCamera::EyeHeight, 0);
  const float yaw = glm::radians(camera.Yaw);
  // Only the level part of the camera's distance counts: 20 at a pitch of 60 degrees gives a
  // length of 10.
  const Vec3 back = Vec3(-std::sin(yaw), 0, -std::cos(yaw)) *
                    (camera.Distance * std::cos(glm::radians(camera.Pitch)));
  const float far = camera.Distance + 40;
  float pitch = 0;
  registry->Entities.EachSeen([&](const world::EntityRecord& one) {
    const Vec3 to = one.Position - eye;
    if (!one.Body || one.UniqueId() == registry->OwnMount || glm::dot(to, to) > far * far) return;
    if (one.Dead || !one.Body->IsShown() || !one.Body->Shape()) return;
    const engine::Bounds& box = one.Body->Shape()->RestBounds();
    if (box.Empty()) return;
    // The scale along x is used for all three axes, so the height is right only for bodies scaled
    // evenly.
    const Vec3 size = (box.Greatest - box.Least) * one.Body->Root().LocalScale().x;
    pitch = std::max(pitch, PitchOver({one.Position, size.y, std::max(size.x, size.z)}, eye, back));
  });
  // Called with 0 as well when nobody is in the way, so the camera is told that, too.
  camera.LookOver(pitch);
}

}  // namespace features
