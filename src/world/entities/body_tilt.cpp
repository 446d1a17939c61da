/*
 * Blends the ground's normal and two slope factors over time and turns them into a leaning
 * rotation. The setters start a new blend from the present value, so that a change halfway causes
 * no jump. Step moves both blends on, and Lean reads what they have reached.
 */
#include "world/entities/body_tilt.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/platform/maths.h"

namespace world {

using engine::Vec3;

namespace {

constexpr float NormalSeconds = 0.3f, FactorSeconds = 0.1f;
constexpr float NoLength = 1e-8f;  // squared

Vec3 Normalized(Vec3 way) {
  const float length = glm::length(way);
  return length > 1e-12f ? way / length : way;
}

}  // namespace

bool IsTiltKind(net::EntityKind kind) {
  return kind == net::EntityKind::Monster || kind == net::EntityKind::Pet;
}

// The top byte holds the pitch and the next one the roll, in hundredths: 0x64320000 gives 1 and
// 0.5.
bool CreepFactors(std::uint32_t creep, float& pitch, float& roll) {
  pitch = static_cast<float>((creep >> 24) / 100.0);
  roll = static_cast<float>((creep >> 16 & 0xFF) / 100.0);
  return creep != 0;
}

void TiltFrame(Vec3 normal, Vec3 forward, float pitch, float roll, Vec3& side, Vec3& up,
               Vec3& tiltedForward) {
  // With a normal of +y and a forward of +z, side is +x and up comes out as +y. The second product
  // lays forward onto the slope. Scaling the heights then flattens each axis by its own factor, 0
  // making it level, which changes the lengths and so needs the normalizing.
  side = glm::cross(normal, forward);
  tiltedForward = glm::cross(side, normal);
  side.y *= roll;
  tiltedForward.y *= pitch;
  side = Normalized(side);
  tiltedForward = Normalized(tiltedForward);
  up = Normalized(glm::cross(tiltedForward, side));
}

void PitchRoll(Vec3 side, Vec3 forward, float& pitchDegrees, float& rollDegrees) {
  // Rounding can bring a height just past 1, where asin would give NaN. A height of 0.5 means 30
  // degrees.
  pitchDegrees = glm::degrees(std::asin(std::clamp(forward.y, -1.0f, 1.0f)));
  rollDegrees = glm::degrees(std::asin(std::clamp(side.y, -1.0f, 1.0f)));
}

void BodyTiltState::SetCreep(std::uint32_t creep) {
  pitchFrom_ = Pitch;
  rollFrom_ = Roll;
  CreepFactors(creep, pitchTo_, rollTo_);
  factorBlend_ = 0;
}

void BodyTiltState::SetGroundNormal(Vec3 normal) {
  normalFrom_ = Normal;
  normalTo_ = normal;
  normalBlend_ = 0;
}

bool BodyTiltState::Step(float seconds) {
  bool changed = false;
  if (normalBlend_ < 1) {
    normalBlend_ = std::min(1.0f, normalBlend_ + seconds / NormalSeconds);
    // The end takes normalTo_ itself, so that level ground gives exactly the 1 that Lean tests
    // for. In between the normal may be shorter than 1, which TiltFrame makes up for.
    Normal = normalBlend_ < 1 ? normalFrom_ + (normalTo_ - normalFrom_) * normalBlend_ : normalTo_;
    changed = true;
  }
  if (factorBlend_ < 1) {
    factorBlend_ = std::min(1.0f, factorBlend_ + seconds / FactorSeconds);
    Pitch = engine::Lerp(pitchFrom_, pitchTo_, factorBlend_);
    Roll = engine::Lerp(rollFrom_, rollTo_, factorBlend_);
    changed = true;
  }
  return changed;
}

engine::Quat BodyTiltState::Lean(engine::Quat upright) const {
  if (Normal.y == 1) return upright;  // level, as most of a town is
  Vec3 forward = upright * Vec3(0, 0, 1);
  forward.y = 0;
  // Somebody looking straight up or down has no way along the ground, and normalizing would divide
  // by almost 0.
  if (glm::dot(forward, forward) < NoLength) return upright;
  Vec3 side, up, tilted;
  TiltFrame(Normal, glm::normalize(forward), Pitch, Roll, side, up, tilted);
  if (glm::dot(tilted, tilted) <= NoLength || glm::dot(up, up) <= NoLength) return upright;
  return engine::LookRotation(tilted, up);
}

}  // namespace world
