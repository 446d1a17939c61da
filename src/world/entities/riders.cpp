#include "world/entities/riders.h"

#include <algorithm>
#include <utility>

#include "world/entities/entity_tuning.h"

namespace world {

using engine::Object;
using engine::Vec3;

namespace {

// A ridden one goes at its rider's pace, any other pet as fast as it can.
void SetRidden(EntityRecord& pet, bool ridden) {
  if (pet.Kind() != net::EntityKind::Pet || pet.FastMover != ridden) return;
  pet.FastMover = !ridden;
  if (pet.Walking()) pet.TakeSpeed();
}

// At his carrier's back.
void Carry(const EntityScope& scope, EntityRecord& one) {
  const Figure* carrier = scope.FigureOf(one.Spawn.CarrierId);
  if (!carrier || carrier == &one) return;
  constexpr float Behind = 5;
  one.StandStill();
  one.Position = scope.OnFloor(carrier->Position - carrier->Facing.Direction() * Behind);
  one.FaceYaw(carrier->Facing);
}

}  // namespace

bool Riders::IsRiddenMount(std::uint32_t uniqueId) const {
  if (uniqueId == 0) return false;
  return uniqueId == scope_.OwnMount || std::ranges::find(ridden_, uniqueId) != ridden_.end();
}

// One that somebody looks at is mounted once it has a body.
EntityRecord* Riders::MountOf(const EntityRecord& rider) const {
  const std::uint32_t id = rider.Spawn.RideId;
  EntityRecord* mount = id != 0 && id != rider.UniqueId() ? scope_.Entities.Find(id) : nullptr;
  return mount && (mount->Body || !scope_.IsSeen()) ? mount : nullptr;
}

void Riders::LateStep(double, float) {
  ridden_.clear();
  scope_.Entities.Each([this](EntityRecord& rider) {
    if (rider.Spawn.RideId != 0) ridden_.push_back(rider.Spawn.RideId);
    if (rider.Spawn.CarrierId != 0) Carry(scope_, rider);
    if (const EntityRecord* mount = MountOf(rider)) {
      Follow(rider, *mount);
    } else if (rider.InSaddle) {
      rider.InSaddle = rider.MountMoves = false;
      GetOff(rider);
    }
  });
  scope_.Entities.Each(
      [this](EntityRecord& pet) { SetRidden(pet, IsRiddenMount(pet.UniqueId())); });
}

void Riders::LateShow(double, float) {
  scope_.Entities.Each([this](EntityRecord& rider) {
    const EntityRecord* mount = rider.InSaddle ? MountOf(rider) : nullptr;
    if (mount) Seat(rider, *mount);
  });
  if (Figure* own = scope_.OwnFigure())
    SeatOwn(*own);
  else
    ownSits_ = false;
}

void Riders::Follow(EntityRecord& rider, const EntityRecord& mount) {
  rider.InSaddle = true;
  rider.MountMoves = mount.Walking();
  rider.StandStill();
  rider.Position = mount.Position;
  rider.FaceYaw(mount.Facing);
}

void Riders::SeatOwn(Figure& own) {
  const EntityRecord* mount =
      scope_.OwnMount != 0 ? scope_.Entities.Find(scope_.OwnMount) : nullptr;
  if (mount && mount->Body) {
    ownSits_ = true;
    return Seat(own, *mount);
  }
  if (!std::exchange(ownSits_, false)) return;
  GetOff(own);
  if (!own.Body) return;
  own.Body->Root().SetPosition(own.Position);
  own.Body->Root().SetRotation(RootRotation(own.Facing));
}

// Anew in each frame, from where the saddle is now: nothing adds up.
void Riders::Seat(Figure& rider, const EntityRecord& mount) {
  if (!rider.Body) return;
  const Object& below = mount.Body->Root();
  const Object* saddle = mount.Body->FindBone("saddle");
  const Object& seat = saddle ? *saddle : below;
  if (rider.Body->AttachedTo.Get() != mount.Body.get()) {
    rider.Body->AttachedTo = *mount.Body;
    rider.Body->SetRiding(true);
    mount.Body->SetSight(BodyModel::Sight::Presence, 1);  // it comes into view as he does
  }
  mount.Body->SetSight(BodyModel::Sight::State, rider.Body->Alpha());  // nobody rides on nothing
  rider.Body->Root().SetPosition(seat.Position());
  rider.Body->Root().SetRotation(seat.Rotation());
  // Of a seated one less is seen above the saddle.
  rider.Lift = seat.Position().y - mount.Position.y - tuning::LegsInSaddle * rider.PlateHeight;
}

void Riders::GetOff(Figure& rider) {
  rider.Lift = 0;
  if (!rider.Body) return;
  if (BodyModel* mount = rider.Body->AttachedTo.Get()) mount->SetSight(BodyModel::Sight::State, 1);
  rider.Body->AttachedTo = nullptr;
  rider.Body->SetRiding(false);
}

}  // namespace world
