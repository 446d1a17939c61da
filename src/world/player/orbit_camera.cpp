/*
 * Keeps a yaw, a pitch and a wished distance, and puts the camera behind the character from them.
 * Turn, Zoom and Follow change only those wishes; Place then finds how far the view is free, eases
 * height and distance, adds any shake and moves the camera's object. BodyAlpha reads the distance
 * that the last Place left, so it belongs after it. While Resting is set, those first four do
 * nothing.
 */
#include "world/player/orbit_camera.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/graphics/camera.h"
#include "engine/platform/maths.h"
#include "engine/space/collider.h"
#include "engine/space/ray_casts.h"
#include "world/terrain/world_object.h"
#include "world/terrain/world_terrain.h"

namespace world {

using engine::Vec2;
using engine::Vec3;

namespace {

constexpr float FieldOfView = 60;
constexpr float DegreesAScreen = 180;  // for a drag over its whole height, at the middle setting
constexpr float FollowsAt = 85;        // degrees a second, of one who walks across the picture
constexpr float FromAbove = 45;
constexpr float AboveGround = 2.5f;
constexpr float Feeler = 3;  // between two places where the ground is felt
constexpr float BeforeWall = 1.5f;
constexpr float LettingGo = 2.5f;  // share of what is left, a second
constexpr float BodyGone = 6, BodyWhole = 16;

}  // namespace

void OrbitCamera::Turn(Vec2 drag, int sensitivity) {
  if (Resting) return;
  // Setting 50 gives 180 degrees, 0 gives 30 and 100 gives 330, so even the lowest setting still
  // turns.
  const float degrees = DegreesAScreen * (static_cast<float>(sensitivity) + 10) / 60;
  Yaw = engine::WrapAngle(Yaw + drag.x * degrees);
  Pitch = std::clamp(Pitch - drag.y * degrees, -MostPitch, MostPitch);
}

// `farthest` must not be below Nearest, as std::clamp needs its bounds in order.
void OrbitCamera::Zoom(float factor, float farthest) {
  if (!Resting && std::isfinite(factor) && factor > 0)
    Distance = std::clamp(Distance * factor, Nearest, farthest);
}

// Whoever walks towards the camera is left alone: it would swing round with each step.
void OrbitCamera::Follow(int mode, float facing, bool walks, float seconds) {
  if (Resting) return;
  if (mode == QuarterView) Pitch = FromAbove;
  // The sine makes the turn fastest at a right angle, 85 degrees a second, and zero when he walks
  // straight away from the camera or straight towards it.
  if (mode == ThirdPerson && walks)
    Yaw = engine::WrapAngle(Yaw + std::sin(glm::radians(facing - Yaw)) * FollowsAt * seconds);
}

// Whoever stands and looks the same way sees the same walls, as long as none come or go.
float OrbitCamera::FreeDistance(const WorldTerrain& world, Vec3 eye, Vec3 back, float seconds) {
  constexpr float FeelsAgain = 1;  // seconds
  const std::size_t colliders = engine::Collider::Every().size();
  felt_.Age += seconds;
  // The age catches walls that changed while their number stayed the same. The new record leaves
  // Age out, which sets it back to 0.
  if (felt_.Eye != eye || felt_.Back != back || felt_.Wished != Distance ||
      felt_.Colliders != colliders || felt_.Age >= FeelsAgain)
    felt_ = {eye, back, Distance, colliders, FeelFreeDistance(world, eye, back, Distance)};
  return felt_.Free;
}

float OrbitCamera::FeelFreeDistance(const WorldTerrain& world, Vec3 eye, Vec3 back, float wished) {
  float free = wished;
  // The ray reaches past the wished place, so a wall just behind it counts too: wished 40, wall at
  // 41, free 39.5.
  if (const auto hit = engine::CastRay({eye, back}, wished + BeforeWall, WorldObject::Walls))
    free = std::max(hit->Distance - BeforeWall, 1.0f);
  for (float way = Feeler; way < free + Feeler; way += Feeler) {
    const Vec3 point = eye + back * std::min(way, free);
    const float ground = world.GroundHeightAt(point.x, point.z);
    // Goes back to the last point that was clear: ground felt at 21 leaves 18.
    if (!world.IsDungeon() && point.y < ground + AboveGround) return std::max(way - Feeler, 1.0f);
  }
  return free;
}

float OrbitCamera::TargetHeight(float distance, float mountHeight) {
  constexpr float Far = 150, Span = 140, Least = 13;
  if (mountHeight <= 0) return EyeHeight;
  // With a mount of height 8 the point is 22.2 up at distance 150 and 16.1 at 80; at 10 it would
  // be 10, but is held at 13.
  const float sinks = (distance - Far) * (EyeHeight - mountHeight / 4) / Span;
  return std::max(Least, mountHeight + EyeHeight + sinks);
}

void OrbitCamera::Place(engine::Camera& camera, const WorldTerrain& world, Vec3 feet) {
  if (Resting) return;
  constexpr float Rising = 4;  // share of what is left, a second
  const float wished = TargetHeight(Distance, MountHeight);
  eye_ += (wished - eye_) *
          (1 - std::exp(-Rising * static_cast<float>(camera.OwnEngine().Time().FrameTime())));
  const Vec3 eye = feet + Vec3(0, eye_, 0);
  const engine::Quat turned = glm::angleAxis(glm::radians(Yaw), Vec3(0, 1, 0)) *
                              glm::angleAxis(glm::radians(Pitch), Vec3(1, 0, 0));
  const Vec3 back = turned * Vec3(0, 0, -1);
  const auto seconds = static_cast<float>(camera.OwnEngine().Time().FrameTime());
  // A nearer wall pulls the camera in at once, since the larger value wins. When it goes, the rest
  // fades: 20 units held are about 7.4 after 0.4 seconds.
  held_ = std::max(Distance - FreeDistance(world, eye, back, seconds),
                   held_ * std::exp(-LettingGo * seconds));
  free_ = std::max(Distance - held_, 1.0f);
  camera.FieldOfView = FieldOfView;
  camera.Owner().SetPosition(eye + back * free_ + turned * ShakeOn(seconds));
  camera.Owner().SetRotation(turned);
}

void OrbitCamera::ShakeCamera(std::string_view name, bool moving) {
  constexpr float Unit = 0.02f;  // of strength
  constexpr std::pair<float, float> Shakes[] = {{50, 20}, {200, 25}, {300, 25}, {400, 25}};
  const std::string_view stem = moving ? "SCT_SHAKECAM_MOV" : "SCT_SHAKECAM";
  const std::string_view level = name.starts_with(stem) ? name.substr(stem.size()) : "";
  // Just one digit may follow the stem, which also keeps the index inside the table.
  // "SCT_SHAKECAM_MOV2" without `moving` leaves "_MOV2" and does nothing.
  if (level.size() != 1 || level[0] < '0' || level[0] > '3') return;
  const auto [length, strength] = Shakes[level[0] - '0'];
  shake_ = {length, length, strength * Unit};
}

Vec3 OrbitCamera::ShakeOn(float seconds) {
  if (shake_.Left <= 0) return Vec3(0);
  const float rest = shake_.Left / shake_.Length, gone = (shake_.Length - shake_.Left) / 1000;
  shake_.Left -= seconds * 1000;
  constexpr float Sideways = 130, Upwards = 90;  // radians a second
  return Vec3(std::sin(gone * Sideways) * 0.6f, std::cos(gone * Upwards), 0) *
         (shake_.Strength * rest);
}

float OrbitCamera::BodyAlpha() const {
  return engine::Clamp01((free_ - BodyGone) / (BodyWhole - BodyGone));
}

}  // namespace world
