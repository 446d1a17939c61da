#pragma once

#include <cstdint>

#include "engine/core/geometry.h"
#include "net/records/spawn_record.h"

// How a body leans with the ground below it.
namespace world {

bool IsTiltKind(net::EntityKind kind);

// The shares of the slope that a body follows along and across its way; 1 lies on the ground. False
// when it doesn't lean at all.
bool CreepFactors(std::uint32_t creep, float& pitch, float& roll);

// The axes of a body that stood upright, looking along `forward`, and leans with the ground.
void TiltFrame(engine::Vec3 normal, engine::Vec3 forward, float pitch, float roll,
               engine::Vec3& side, engine::Vec3& up, engine::Vec3& tiltedForward);
// How far those axes rise, in degrees.
void PitchRoll(engine::Vec3 side, engine::Vec3 forward, float& pitchDegrees, float& rollDegrees);

// Follows the ground gently: a new normal is reached in 0.3 s, new factors in 0.1 s.
class BodyTiltState {
 public:
  void SetCreep(std::uint32_t creep);
  void SetGroundNormal(engine::Vec3 normal);
  bool Step(float seconds);  // whether anything changed

  // An upright rotation, leaned.
  engine::Quat Lean(engine::Quat upright) const;

  engine::Vec3 Normal{0, 1, 0};
  float Pitch = 0, Roll = 0;

 private:
  engine::Vec3 normalFrom_{0}, normalTo_{0};
  float normalBlend_ = 1;
  float pitchFrom_ = 0, rollFrom_ = 0, pitchTo_ = 0, rollTo_ = 0;
  float factorBlend_ = 1;
};

}  // namespace world
