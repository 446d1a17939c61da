/*
 * Enters the messages of movement into the opcode table: what the player asks for as requests,
 * what entities then do as events.
 */
#include "net/records/movement.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddMovementRows(OpcodeTable& table) {
  table.Request<Walk>({0x7021, "Walk"});
  table.Request<Stop>({0x7023, "Stop"});
  table.Request<Turn>({0x7024, "Turn"});
  table.Request<RideWalk>({0x8101, "RideWalk"});
  table.Request<RideStop>({0x8102, "RideStop"});
  table.Request<RideTurn>({0x8103, "RideTurn"});
  table.Request<Trace>({0x8104, "Trace"});
  table.Request<SetWalkMode>({0x8105, "SetWalkMode"});
  table.Request<SitOrStand>({0x8106, "SitOrStand"});
  table.Request<Gesture>({0x8107, "Gesture"});

  // This opcode and the next two are those of Walk, Stop and Turn plus 0x4000: 0x7021 becomes
  // 0xB021.
  table.Event<EntityMoved>({0xB021, "EntityMoved"});
  table.Event<EntityStopped>({0xB023, "EntityStopped"});
  table.Event<EntityTurned>({0xB024, "EntityTurned"});
  table.Event<SpeedChanged>({0x30D0, "SpeedChanged"});
  table.Event<EntityGesture>({0x4180, "EntityGesture"});
  table.Event<EntityPlaced>({0x4181, "EntityPlaced"});
}

}  // namespace net
