/*
 * Turns the controller's wishes to walk, turn, stop and sit into requests to the server. OnWorld
 * hangs these callbacks on the player; each looks up the mount when it is called, so the same wish
 * goes out for the mount or for the character himself, whichever holds at that moment. IsRooted is
 * handed over in the same way and gathers the reasons why he can't move. The session has to be set
 * before a callback runs, since they send through it.
 */
#include "features/own/own_walk.h"

#include <algorithm>

#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/movement.h"
#include "net/session/game_session.h"
#include "rules/revival.h"
#include "world/entities/abnormal_states.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace features {

void OwnWalk::OnWorld(const world::Surroundings& around) {
  around_ = around;
  world::PlayerController& player = *around_.Player;
  Join(player.Server.Requests);
  player.ToggleSit = [this] {
    // Nothing is sent from the saddle: the request names no mount and would mean the rider.
    if (Mount() == 0) session_->Send(net::SitOrStand{});
  };
  player.Rooted = [this] { return IsRooted(); };
}

std::uint32_t OwnWalk::Mount() const {
  return around_.Entities->OwnMount;
}

// Who rides asks for his mount.
void OwnWalk::Walk(const net::Walk& way) const {
  if (const std::uint32_t mount = Mount())
    session_->Send(net::RideWalk{mount, way});
  else
    session_->Send(way);
}

void OwnWalk::Join(world::WalkRequests& requests) {
  requests.WalkTo = [this](engine::Vec3 goal) {
    // The goal is a point in the world, but the server is told a region position, which only the
    // terrain can work out. Without terrain the wish is dropped.
    if (around_.World) Walk({.Destination = around_.World->ToRegion(goal)});
  };
  requests.WalkAhead = [this](world::Heading direction) {
    Walk({.Angle = world::HeadingUnits(direction)});
  };
  requests.Turn = [this](world::Heading facing) {
    const std::uint16_t angle = world::HeadingUnits(facing);
    if (const std::uint32_t mount = Mount())
      session_->Send(net::RideTurn{{mount, angle}});
    else
      session_->Send(net::Turn{angle});
  };
  requests.Stop = [this](world::Heading facing) {
    const std::uint16_t angle = world::HeadingUnits(facing);
    if (const std::uint32_t mount = Mount())
      session_->Send(net::RideStop{mount, angle});
    else
      session_->Send(net::Stop{angle});
  };
}

// Goes from reason to reason and stops at the first that holds, so the walk through the buffs
// comes last. Entities, player and own character may each be absent; that only skips their part.
bool OwnWalk::IsRooted() const {
  if (Held() || (around_.Player && !around_.Player->Spawn.StallTitle.empty())) return true;
  const world::EntityManager* registry = around_.Entities.Get();
  if (registry) {
    // Whatever holds his horse holds him.
    const world::EntityRecord* mount = registry->Entities.Find(registry->OwnMount);
    // The state bits of rider and mount are joined, so one rooting state on either is enough.
    const std::uint32_t states = registry->States.BitsOf(registry->OwnUniqueId) |
                                 registry->States.BitsOf(registry->OwnMount);
    if ((states & world::RootingStates) != 0 || (mount && mount->Posture.Lies())) return true;
  }
  const net::OwnCharacterState* own = own_.OwnCharacter();
  // His fall may show later, with the blow.
  if (own && rules::IsDead(*own)) return true;
  const gamedata::ReferenceData& data = data_.Data();
  // A buff whose skill isn't in the tables doesn't hold him.
  return own && std::ranges::any_of(own->Buffs, [&data](const net::OwnBuff& buff) {
           const gamedata::SkillRow* skill = data.SkillById(buff.SkillId);
           return skill && skill->Freezes;
         });
}

}  // namespace features
