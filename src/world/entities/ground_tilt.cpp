#include "world/entities/ground_tilt.h"

#include <cmath>
#include <fmt/format.h>
#include <glm/gtc/quaternion.hpp>

#include "engine/log/log.h"
#include "engine/platform/maths.h"
#include "world/entities/entity_settings.h"

namespace world {

namespace {

constexpr double LogPeriod = 2;
constexpr float SamePlace = 1e-10f;  // squared distance

}  // namespace

std::uint32_t GroundTilt::TiltCreepOf(const EntityRecord& entity) const {
  return !settings_.NoTilt && entity.Body && IsTiltKind(entity.Kind()) ? entity.Creep : 0;
}

GroundTilt::TiltEntry& GroundTilt::EntryOf(const EntityRecord& entity, std::uint32_t creep) {
  engine::Object& root = entity.Body->Root();
  TiltEntry& entry = tilts_[entity.UniqueId()];
  if (entry.Creep == creep && entry.Node.Get() == &root) return entry;
  entry = {};
  entry.Node = root;
  entry.Creep = creep;
  entry.State.SetCreep(creep);
  return entry;
}

void GroundTilt::Follow(TiltEntry& entry, const EntityRecord& entity, float seconds) const {
  const engine::Vec3 moved = entity.Position - entry.LastPosition;
  // Who stands still costs no look at the ground. The first yaw equals none.
  if (!engine::NearlyEqual(entity.Facing.Degrees, entry.LastYaw) ||
      glm::dot(moved, moved) >= SamePlace) {
    entry.State.SetGroundNormal(scope_.World->GroundNormal(entity.Position));
    entry.LastPosition = entity.Position;
    entry.LastYaw = entity.Facing.Degrees;
  }
  entry.State.Step(seconds);
}

void GroundTilt::LateStep(double now, float seconds) {
  if (!scope_.World) return;
  scope_.Entities.EachInTurn([&](EntityRecord& entity) {
    const std::uint32_t creep = TiltCreepOf(entity);
    if (creep == 0) return;
    TiltEntry& entry = EntryOf(entity, creep);
    Follow(entry, entity, seconds);
    if (entity.Body->IsCulled()) return;
    const engine::Quat upright = entry.Node->Rotation(), leans = entry.State.Lean(upright);
    if (leans == upright) return;
    entry.Node->SetRotation(leans);
    if (settings_.TiltLog && now >= entry.NextLogAt) Log(entry, entity, now);
  });
}

void GroundTilt::Log(TiltEntry& entry, const EntityRecord& entity, double now) {
  entry.NextLogAt = now + LogPeriod;
  float pitch, roll;
  PitchRoll(entry.Node->Right(), entry.Node->Forward(), pitch, roll);
  const BodyTiltState& state = entry.State;
  engine::Log(fmt::format(
      "[Tornvale] TILT {} {} creep 0x{:08X} factors {:.2f}/{:.2f} normal ({:.3f}, {:.3f}, {:.3f}) "
      "pitch {:.1f} roll {:.1f}",
      entity.UniqueId(), entity.CodeName.empty() ? "?" : entity.CodeName, entry.Creep, state.Pitch,
      state.Roll, state.Normal.x, state.Normal.y, state.Normal.z, pitch, roll));
}

}  // namespace world
