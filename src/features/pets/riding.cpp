/*
 * Puts the rider off when his mount is reported gone or when either of them has fallen, and tells
 * the player controller how high the saddle sits. All of it works on the surroundings that OnWorld
 * stored last.
 */
#include "features/pets/riding.h"

#include <algorithm>

#include "engine/core/object.h"
#include "net/records/pets.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace features {
namespace {

// By the server's word: a blow that was to be the last may be survived.
bool HasFallen(const world::Figure* one) {
  // Null counts as not fallen: a mount the registry doesn't have leaves the rider seated here.
  return one && one->Dead && one->Hp == 0;
}

}  // namespace

void Riding::OnSession(net::GameSession& session) {
  gone_ = session.On<net::PetGone>([this](const net::PetGone& gone) {
    if (around_.Entities && around_.Entities->OwnMount == gone.PetId) GetOff();
  });
}

void Riding::OnWorld(const world::Surroundings& around) {
  around_ = around;
  // As high as one sits.
  around_.Player->MountHeight = [this] {
    const world::EntityManager* registry = around_.Entities.Get();
    const world::EntityRecord* mount =
        registry && registry->OwnMount != 0 ? registry->Entities.Find(registry->OwnMount) : nullptr;
    const engine::Object* saddle = mount && mount->Body ? mount->Body->FindBone("saddle") : nullptr;
    // A saddle at 11.5 on a mount standing at 10 gives 1.5; without a saddle bone, or with one
    // below the mount's position, it is 0.
    return saddle ? std::max(0.0f, saddle->Position().y - mount->Position.y) : 0.0f;
  };
}

void Riding::Tick() const {
  const world::EntityManager* registry = around_.Entities.Get();
  if (!registry || registry->OwnMount == 0) return;
  if (HasFallen(registry->Entities.Find(registry->OwnMount)) || HasFallen(registry->OwnFigure()))
    GetOff();
}

void Riding::GetOff() const {
  around_.Entities->GetOff();
}

}  // namespace features
