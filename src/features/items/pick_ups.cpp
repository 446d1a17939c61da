#include "features/items/pick_ups.h"

#include "hud/hud_kit.h"
#include "net/records/item_use.h"
#include "net/records/own_groups.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace features {

void PickUps::OnRegistry(world::EntityManager& registry) {
  registry.Taps.PickupRequested = [this](std::uint32_t id) { PickUpGroundItem(id); };
}

// What isn't known here, the server may know.
bool PickUps::MayTake(std::uint32_t id) const {
  const world::EntityRecord* thing = around_.Entities->Entities.Find(id);
  if (!thing || thing->Kind() != net::EntityKind::Item) return true;
  const net::PickRight right = net::PickRightOf(session_->OwnCharacter(), thing->Spawn);
  if (right == net::PickRight::Others)
    kit_.AddSystemLogLine(
        kit_.Skin().TextOr("UIIT_MSG_STRGERR_LOCKED_BY_OTHER_ONE", "It belongs to somebody else."),
        0);
  return right == net::PickRight::Free;
}

void PickUps::PickUpGroundItem(std::uint32_t id) {
  constexpr float Reach = 10;
  if (!around_.Player || around_.Player->Dead || around_.Player->ActionLocked() || !MayTake(id))
    return;
  around_.Entities->Taps.TurnsAway.Raise();
  const world::EntityRecord* thing = around_.Entities->Entities.Find(id);
  const auto take = [this, id] { session_->Send(net::PickUp{id}); };
  if (!thing) return take();
  around_.Player->WalkToInteract(thing->Position, Reach, take);
}

}  // namespace features
