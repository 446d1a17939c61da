/*
 * Brings the character to an item on the ground and then asks the server for it with a PickUp
 * message. A tap and PickUpNearest both enter through Fetch, which goes straight ahead when the
 * walk is open and otherwise hands the route to GoAround, whose callbacks end in PickUpGroundItem
 * or LeaveThere. The world comes from the last OnWorld. Ids nobody could reach are kept in
 * outOfReach_, so that the nearest search can pass over them.
 */
#include "features/items/pick_ups.h"

#include <algorithm>
#include <cmath>

#include "hud/hud_kit.h"
#include "net/records/item_use.h"
#include "net/records/own_groups.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"
#include "world/entities/nearest_item.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace features {

namespace {

constexpr float Reach = 10;

}  // namespace

void PickUps::OnWorld(const world::Surroundings& around) {
  around_ = around;
  outOfReach_.clear();
}

void PickUps::OnRegistry(world::EntityManager& registry) {
  registry.Taps.PickupRequested = [this](std::uint32_t id) { Fetch(id); };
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
  // Free alone passes. A right that is neither Free nor Others refuses without a log line.
  return right == net::PickRight::Free;
}

bool PickUps::MayGo(std::uint32_t id) const {
  // MayTake comes last because it may write to the log; the tests before it keep that line back
  // while he is dead or locked in an action.
  return around_.Player && !around_.Player->Dead && !around_.Player->ActionLocked() && MayTake(id);
}

// As far as he has to go.
bool PickUps::IsWayOpen(engine::Vec3 point) const {
  const engine::Vec3 here = around_.Player->Position;
  const float flat = std::hypot(point.x - here.x, point.z - here.z);
  // Within Reach nothing is traced, which also keeps a flat of zero out of the division. Farther
  // off the trace ends 0.9 of Reach short: with flat 30 the step back is 10 * 0.9 / 30 = 0.3 of
  // the way, so 21 of 30 are walked in the trace.
  return flat <= Reach ||
         !around_.World->TraceWalk(here, point + (here - point) * (Reach * 0.9f / flat)).Stopped();
}

void PickUps::LeaveThere(std::uint32_t id) {
  outOfReach_.push_back(id);
  kit_.AddSystemLogLine(kit_.Skin().Word("Something is in the way."), 0);
}

void PickUps::Fetch(std::uint32_t id) {
  const world::EntityRecord* thing = around_.Player ? around_.Entities->Entities.Find(id) : nullptr;
  // An unknown id, or no player at all, also goes on to PickUpGroundItem, where MayGo refuses if
  // there is no player.
  if (!thing || IsWayOpen(thing->Position)) return PickUpGroundItem(id);
  if (!MayGo(id)) return;
  around_.Entities->Taps.TurnsAway.Raise();
  const auto take = [this, id] {
    // This runs after the walk around, so the entity is looked up anew by id instead of keeping
    // the pointer from above. If it has gone meanwhile, nothing happens.
    const auto* there = around_.Entities ? around_.Entities->Entities.Find(id) : nullptr;
    if (there) IsWayOpen(there->Position) ? PickUpGroundItem(id) : LeaveThere(id);
  };
  if (!GoAround({thing->Position, Reach, take, [this, id] { LeaveThere(id); }})) LeaveThere(id);
}

void PickUps::PickUpNearest() {
  if (!around_.Player) return;
  const auto find = [this](const auto& fits) {
    return world::FindItemToPickUp(*around_.Entities, session_->OwnCharacter(), fits);
  };
  // Up to three searches, each made only when the one before gave 0: things with an open way,
  // things not noted in outOfReach_, and at last, with that list emptied, whatever the search
  // offers.
  std::uint32_t item =
      find([this](const world::EntityRecord& one) { return IsWayOpen(one.Position); });
  if (item == 0)
    item = find([this](const world::EntityRecord& one) {
      return std::ranges::find(outOfReach_, one.UniqueId()) == outOfReach_.end();
    });
  if (item == 0 && !outOfReach_.empty()) {  // he may stand elsewhere by now
    outOfReach_.clear();
    item = find([](const world::EntityRecord&) { return true; });
  }
  if (item != 0) Fetch(item);
}

void PickUps::PickUpGroundItem(std::uint32_t id) {
  if (!MayGo(id)) return;
  around_.Entities->Taps.TurnsAway.Raise();
  const world::EntityRecord* thing = around_.Entities->Entities.Find(id);
  const auto take = [this, id] { session_->Send(net::PickUp{id}); };
  // Without a known entity there is no position to walk to, so the request is sent from where he
  // stands.
  if (!thing) return take();
  around_.Player->WalkToInteract(thing->Position, Reach, take);
}

}  // namespace features
