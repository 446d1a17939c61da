/*
 * Leans bodies with the ground. Came settles who takes part, for a Creep of 0 keeps an entity out;
 * LateShow then follows the others that have a body, looking at the ground only after a move or a
 * turn but stepping the lean each time.
 */
#include "world/entities/ground_tilt.h"

#include <fmt/format.h>
#include <utility>

#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/platform/maths.h"
#include "world/entities/entity_settings.h"

namespace world {

namespace {

constexpr double LogPeriod = 2;
constexpr float SamePlace = 1e-10f;  // squared distance

}  // namespace

void GroundTilt::Came(EntityRecord& entity) {
  if (settings_.NoTilt || !IsTiltKind(entity.Kind())) entity.Creep = 0;
  entity.Lean.State.SetCreep(entity.Creep);
}

void GroundTilt::Follow(EntityRecord& entity, double now) const {
  GroundLean& lean = entity.Lean;
  // Measured from the place of the last look, not of the last frame, so slow steps add up until
  // they count. The limit is squared: 1e-10 stands for 1e-5 units.
  const engine::Vec3 moved = entity.Position - lean.At;
  // Who stands still costs no look at the ground. The first yaw equals none.
  if (!engine::NearlyEqual(entity.Facing.Degrees, lean.Facing) ||
      glm::dot(moved, moved) >= SamePlace) {
    lean.State.SetGroundNormal(scope_.World->GroundNormal(entity.Position));
    lean.At = entity.Position;
    lean.Facing = entity.Facing.Degrees;
  }
  // Steps on even without a new look; the exchange stores now and hands back the time of the step
  // before.
  const double before = std::exchange(lean.Stepped, now);
  if (lean.State.Step(static_cast<float>(now - before))) entity.Stands.reset();
}

void GroundTilt::LateShow(double now, float) {
  if (!scope_.World) return;
  scope_.Entities.EachInTurn([&](EntityRecord& entity) {
    if (entity.Creep == 0 || !entity.Body) return;
    Follow(entity, now);
    if (settings_.TiltLog && now >= entity.Lean.NextLogAt && entity.Lean.State.Normal.y != 1 &&
        !entity.Body->IsCulled())
      Log(entity, now);
  });
}

void GroundTilt::Log(EntityRecord& entity, double now) {
  entity.Lean.NextLogAt = now + LogPeriod;
  // These angles are measured on the body's root, while the state's own Pitch and Roll are printed
  // as factors.
  const engine::Object& root = entity.Body->Root();
  float pitch, roll;
  PitchRoll(root.Right(), root.Forward(), pitch, roll);
  const BodyTiltState& state = entity.Lean.State;
  engine::LogGame(fmt::format(
      "TILT {} {} creep 0x{:08X} factors {:.2f}/{:.2f} normal ({:.3f}, {:.3f}, {:.3f}) "
      "pitch {:.1f} roll {:.1f}",
      entity.UniqueId(), entity.CodeName.empty() ? "?" : entity.CodeName, entity.Creep, state.Pitch,
      state.Roll, state.Normal.x, state.Normal.y, state.Normal.z, pitch, roll));
}

}  // namespace world
