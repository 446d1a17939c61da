#include "world/entities/movement_sync.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/platform/maths.h"
#include "world/entities/entity_tuning.h"

namespace world {

using namespace tuning;

namespace {

constexpr float UsualPercent = 100;

}  // namespace

float MovementSync::SpeedScaleFor(engine::Vec3 position, std::optional<engine::Vec3> source,
                                  engine::Vec3 destination) {
  if (!source) return 1;
  const float ours = glm::distance(position, destination);
  const float theirs = glm::distance(*source, destination);
  if (ours <= theirs) return 1;
  return theirs <= 0 ? MostCatchUp : std::min(MostCatchUp, ours / theirs);
}

float MovementSync::HorizontalDistance(engine::Vec3 way) {
  return std::hypot(way.x, way.z);
}

float MovementSync::RecordSpeed(EntityRecord& entity) {
  net::SpawnRecord& spawn = entity.Spawn;
  if (entity.FastMover && spawn.RunSpeed > 0 && entity.SpeedScale * spawn.RunSpeed > AlwaysRunsFrom)
    spawn.Running = true;
  const float speed = spawn.Running ? spawn.RunSpeed : spawn.WalkSpeed;
  if (speed > 0) return speed;
  return spawn.RunSpeed > 0 ? spawn.RunSpeed : SpeedWithoutOne;
}

float MovementSync::GetSpeedFactor(std::uint32_t uniqueId) const {
  const auto found = speedFactors_.find(uniqueId);
  return found == speedFactors_.end() ? 1 : found->second;
}

bool MovementSync::IsOwnSide(std::uint32_t uniqueId) const {
  return scope_.IsOwn(uniqueId) || (scope_.OwnMount != 0 && scope_.OwnMount == uniqueId);
}

EntityRecord* MovementSync::FindMover(std::uint32_t uniqueId) const {
  EntityRecord* entity = scope_.Entities.Find(uniqueId);
  return entity && entity->Spawn.CarrierId == 0 ? entity : nullptr;
}

void MovementSync::ApplyMovement(const net::MovementRecord& moved) {
  if (IsOwnSide(moved.UniqueId)) return MoveOwn(moved);
  if (EntityRecord* entity = FindMover(moved.UniqueId)) MoveOther(*entity, moved);
}

void MovementSync::MoveOwn(const net::MovementRecord& moved) {
  const auto source = moved.Source ? scope_.RegionToWorld(*moved.Source) : std::nullopt;
  const auto destination =
      moved.Destination ? scope_.RegionToWorld(*moved.Destination) : std::nullopt;
  if (source && scope_.Self.SelfPosition &&
      glm::distance(*source, scope_.Self.SelfPosition()) > OwnTolerance)
    scope_.Orders.SelfCorrected(*source,
                                moved.Destination ? CorrectionKind::Moved : CorrectionKind::Turned);
  if (!destination) return;
  if (!moved.Source) scope_.Orders.SelfEchoNoSource(*destination);
  scope_.Orders.SelfMoveOrder(*destination);
}

void MovementSync::MoveOther(EntityRecord& entity, const net::MovementRecord& moved) {
  if (entity.Dead) return;
  const auto source = moved.Source ? scope_.RegionToWorld(*moved.Source) : std::nullopt;
  if (source && glm::distance(*source, entity.Position) > SnapDistance) entity.Position = *source;
  if (!moved.Destination) {
    if (moved.KeepsMoving) return StartWalkByAngle(entity, moved.Angle);
    entity.Destination.reset();
    entity.PendingYaw = Heading::FromUnits(moved.Angle).ToYaw();
    return;
  }
  const auto destination = scope_.RegionToWorld(*moved.Destination);
  if (!destination) return;
  if (!entity.Walking() && glm::distance(*destination, entity.Position) < NearEnough) return;
  entity.Destination = destination;
  entity.PendingYaw.reset();
  entity.SpeedScale = SpeedScaleFor(entity.Position, source, *destination);
  entity.Speed = RecordSpeed(entity);
}

void MovementSync::Came(EntityRecord& entity) {
  const net::SpawnRecord& spawn = entity.Spawn;
  if (spawn.BerserkSpeed > 0 && spawn.BerserkSpeed != UsualPercent)
    SetSpeedFactor(spawn.UniqueId, spawn.BerserkSpeed / UsualPercent);
  if (entity.Dead) return;
  if (const auto destination =
          spawn.Destination ? scope_.RegionToWorld(*spawn.Destination) : std::nullopt) {
    entity.Destination = destination;
    entity.Speed = RecordSpeed(entity);
  } else if (spawn.MoveByAngle) {
    StartWalkByAngle(entity, spawn.Angle);
  }
}

void MovementSync::StartWalkByAngle(EntityRecord& entity, std::uint16_t heading) {
  entity.Destination =
      entity.Position + Heading::FromWalkUnits(heading).Direction() * AngleWalkReach;
  entity.PendingYaw.reset();
  entity.SpeedScale = 1;
  entity.Speed = RecordSpeed(entity);
}

void MovementSync::PutAt(EntityRecord& entity, const net::EntityStopRecord& at) {
  const auto position = scope_.RegionToWorld(at.Position);
  if (!position) return;
  entity.Destination.reset();
  entity.Position = *position;
  entity.SpeedScale = 1;
  entity.PendingYaw.reset();
  if (!entity.Dead) entity.Facing = Heading::FromUnits(at.Angle).ToYaw();
}

void MovementSync::ApplyEntityStop(const net::EntityStopRecord& stopped) {
  if (!scope_.IsOwn(stopped.UniqueId)) {
    if (EntityRecord* entity = FindMover(stopped.UniqueId)) PutAt(*entity, stopped);
    return;
  }
  const auto position = scope_.RegionToWorld(stopped.Position);
  if (!position) return;
  scope_.Orders.SelfCorrected(*position, CorrectionKind::Stopped);
  if (!scope_.Self.SelfStopKept()) scope_.Orders.SelfStopOrder();
  scope_.Orders.SelfFaced(Heading::FromUnits(stopped.Angle).ToYaw());
}

void MovementSync::ApplyPositionCorrection(const net::EntityStopRecord& placed) {
  if (EntityRecord* entity = FindMover(placed.UniqueId)) return PutAt(*entity, placed);
  if (!scope_.IsOwn(placed.UniqueId)) return;
  const auto position = scope_.RegionToWorld(placed.Position);
  if (!position) return;
  scope_.Orders.SelfCorrected(*position, CorrectionKind::Placed);
  scope_.Orders.SelfFaced(Heading::FromUnits(placed.Angle).ToYaw());
}

void MovementSync::ApplyTurn(const net::EntityTurned& turned) {
  const Yaw yaw = Heading::FromUnits(turned.Angle).ToYaw();
  if (scope_.IsOwn(turned.UniqueId)) return scope_.Orders.SelfFaced(yaw);
  EntityRecord* entity = FindMover(turned.UniqueId);
  if (entity && !entity->Dead) entity->PendingYaw = yaw;
}

void MovementSync::ApplySpeedChange(std::uint32_t uniqueId, float walkSpeed, float runSpeed) {
  EntityRecord* entity = scope_.Entities.Find(uniqueId);
  if (!entity) return;
  entity->Spawn.WalkSpeed = walkSpeed;
  entity->Spawn.RunSpeed = runSpeed;
  if (entity->Walking()) entity->Speed = RecordSpeed(*entity);
}

void MovementSync::SetRunning(EntityRecord& entity, bool running) {
  entity.Spawn.Running = running;
  if (entity.Walking()) entity.Speed = RecordSpeed(entity);
}

void MovementSync::Step(double, float seconds) {
  scope_.Entities.Each([&](EntityRecord& entity) {
    if (entity.UniqueId() == scope_.OwnMount) {  // goes with its rider
      if (scope_.Self.SelfPosition) entity.Position = scope_.Self.SelfPosition();
      return;
    }
    if (entity.Walking()) Walk(entity, seconds);
    if (!entity.PendingYaw) return;
    const float goal = entity.PendingYaw->Degrees;
    entity.Facing.Degrees =
        engine::MoveTowardAngle(entity.Facing.Degrees, goal, TurnSpeed * seconds);
    if (std::fabs(engine::AngleBetween(entity.Facing.Degrees, goal)) < 0.01f)
      entity.PendingYaw.reset();
  });
}

void MovementSync::Walk(EntityRecord& entity, float seconds) const {
  const engine::Vec3 way = *entity.Destination - entity.Position;
  const float left = HorizontalDistance(way);
  const float step = entity.Speed * entity.SpeedScale * GetSpeedFactor(entity.UniqueId()) * seconds;
  if (left > 0.001f) entity.PendingYaw = Yaw::Of(way);
  if (step >= left) {
    entity.Position = scope_.OnFloor(*entity.Destination);
    entity.Destination.reset();
    entity.SpeedScale = 1;
    return;
  }
  const float part = step / left;
  entity.Position = scope_.OnFloor(entity.Position + engine::Vec3(way.x * part, 0, way.z * part));
}

}  // namespace world
