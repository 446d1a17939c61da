#include "world/entities/movement_sync.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "world/entities/entity_tuning.h"

namespace world {

namespace {

constexpr float UsualPercent = 100;

}  // namespace

float MovementSync::SpeedScaleFor(engine::Vec3 position, std::optional<engine::Vec3> source,
                                  engine::Vec3 destination) {
  if (!source) return 1;
  const float ours = glm::distance(position, destination);
  const float theirs = glm::distance(*source, destination);
  if (ours <= theirs) return 1;
  return theirs <= 0 ? tuning::MostCatchUp : std::min(tuning::MostCatchUp, ours / theirs);
}

float MovementSync::GetSpeedFactor(std::uint32_t uniqueId) const {
  const auto found = speedFactors_.find(uniqueId);
  return found == speedFactors_.end() ? 1 : found->second;
}

// Who rides goes where his mount does: what is said of it is meant for him.
Figure* MovementSync::FindMover(std::uint32_t uniqueId) const {
  const bool carriesOwn = scope_.OwnMount != 0 && scope_.OwnMount == uniqueId;
  Figure* figure = scope_.FigureOf(carriesOwn ? scope_.OwnUniqueId : uniqueId);
  return figure && figure->Spawn.CarrierId == 0 ? figure : nullptr;
}

void MovementSync::ApplyMovement(const net::MovementRecord& moved) {
  Figure* mover = FindMover(moved.UniqueId);
  if (!mover) return;
  MoveOrder order{.Way = Heading::FromUnits(moved.Angle), .KeepsMoving = moved.KeepsMoving};
  if (moved.KeepsMoving) order.Way = Heading::FromWalkUnits(moved.Angle);
  if (moved.Source) order.Source = scope_.RegionToWorld(*moved.Source);
  if (moved.Destination) {
    order.Destination = scope_.RegionToWorld(*moved.Destination);
    if (!order.Destination) return;  // where nothing is loaded
  }
  mover->Ordered(order);
}

void MovementSync::Came(EntityRecord& entity) {
  const net::SpawnRecord& spawn = entity.Spawn;
  if (spawn.BerserkSpeed > 0 && spawn.BerserkSpeed != UsualPercent)
    SetSpeedFactor(spawn.UniqueId, spawn.BerserkSpeed / UsualPercent);
  if (entity.Dead) return;
  if (const auto destination =
          spawn.Destination ? scope_.RegionToWorld(*spawn.Destination) : std::nullopt) {
    entity.Destination = destination;
    entity.TakeSpeed();
  } else if (spawn.MoveByAngle) {
    entity.WalkByAngle(Heading::FromWalkUnits(spawn.Angle));
  }
}

void MovementSync::ApplyEntityStop(const net::EntityStopRecord& stopped) {
  Figure* figure = FindMover(stopped.UniqueId);
  if (const auto at = figure ? scope_.RegionToWorld(stopped.Position) : std::nullopt)
    figure->Stopped(*at, Heading::FromUnits(stopped.Angle).ToYaw());
}

void MovementSync::ApplyPositionCorrection(const net::EntityStopRecord& placed) {
  Figure* figure = FindMover(placed.UniqueId);
  if (const auto at = figure ? scope_.RegionToWorld(placed.Position) : std::nullopt)
    figure->Placed(*at, Heading::FromUnits(placed.Angle).ToYaw());
}

void MovementSync::ApplyTurn(const net::EntityTurned& turned) {
  if (Figure* figure = FindMover(turned.UniqueId))
    figure->Turned(Heading::FromUnits(turned.Angle).ToYaw());
}

void MovementSync::ApplySpeedChange(std::uint32_t uniqueId, float walkSpeed, float runSpeed) {
  EntityRecord* entity = scope_.Entities.Find(uniqueId);
  if (!entity) return;
  entity->Spawn.WalkSpeed = walkSpeed;
  entity->Spawn.RunSpeed = runSpeed;
  if (entity->Walking()) entity->TakeSpeed();
}

void MovementSync::Step(double, float seconds) {
  const bool carriesOwn = scope_.OwnFigure() != nullptr;
  scope_.Entities.Each([&](EntityRecord& entity) {
    if (!carriesOwn || entity.UniqueId() != scope_.OwnMount)
      entity.Step(scope_, GetSpeedFactor(entity.UniqueId()), seconds);
  });
}

// The own mount goes with its rider, once he has made his step.
void MovementSync::LateStep(double, float) {
  const Figure* own = scope_.OwnFigure();
  EntityRecord* mount = scope_.OwnMount != 0 ? scope_.Entities.Find(scope_.OwnMount) : nullptr;
  if (!own || !mount) return;
  mount->StandStill();
  mount->Position = own->Position;
  mount->FaceYaw(own->Facing);
}

}  // namespace world
