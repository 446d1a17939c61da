/*
 * Gives the own character the speeds it moves at. Hear stores the server's foot speeds in the own
 * character's state, and Tick picks a pair each frame, the mount's or his own, multiplies it by
 * the movement factor and hands it to the player controller. The choice is made anew each time, so
 * foot speeds return in the first frame in which the mount isn't found. OnSession has to come
 * first, since both work on its session.
 */
#include "features/own/own_speeds.h"

#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "net/records/movement.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace features {

void OwnSpeeds::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_ = session.On<net::SpeedChanged>([this](const net::SpeedChanged& speed) { Hear(speed); });
}

void OwnSpeeds::Tick() const {
  const world::EntityManager* registry = around_.Entities.Get();
  world::PlayerController* player = around_.Player.Get();
  if (!player) return;
  const net::OwnCharacterState& own = session_->OwnCharacter();
  const world::EntityRecord* mount =
      registry->OwnMount != 0 ? registry->Entities.Find(registry->OwnMount) : nullptr;
  // A mount carries him here only once its record is found and has a run speed; until then his own
  // speeds go on.
  const bool rides = mount && mount->Spawn.RunSpeed > 0;
  const float run = rides ? mount->Spawn.RunSpeed : own.RunSpeed,
              walk = rides ? mount->Spawn.WalkSpeed : own.WalkSpeed;
  const float factor = registry->Movement.GetSpeedFactor(rides ? mount->UniqueId() : own.UniqueId);
  // A mount without a walk speed walks as fast as it runs: run 90, walk 0 and factor 1.5 give 135
  // for both. On foot a walk speed of 0 stays 0.
  player->SetSpeeds((rides && walk <= 0 ? run : walk) * factor, run * factor);
}

void OwnSpeeds::Hear(const net::SpeedChanged& speed) const {
  const world::EntityManager* registry = around_.Entities.Get();
  const world::PlayerController* player = around_.Player.Get();
  if (!player) return;
  net::OwnCharacterState& own = session_->OwnCharacter();
  const bool rides = registry->OwnMount != 0;
  const bool ofRide = rides && speed.UniqueId == registry->OwnMount;
  if (!ofRide && speed.UniqueId != own.UniqueId) return;
  const float last = ofRide ? player->RunSpeed() : own.RunSpeed;
  if (speed.Run > 0 && speed.Run != last)
    engine::AppendLogLine(fmt::format("Run speed {} (0x30D0, walk {}{})",
                                      engine::FormatNumber(speed.Run, "0.##"),
                                      engine::FormatNumber(speed.Walk, "0.##"),
                                      ofRide  ? ", mount"
                                      : rides ? ", riding"
                                              : ""));
  // Tick reads the mount's speeds from its spawn record, so they mustn't get into his own, where
  // they would outlast the ride.
  if (ofRide) return;
  // Run and walk are taken one by one: a run of 75 with a walk of 0 changes the run speed and
  // leaves the walk speed.
  if (speed.Run > 0) own.RunSpeed = speed.Run;
  if (speed.Walk > 0) own.WalkSpeed = speed.Walk;
}

}  // namespace features
