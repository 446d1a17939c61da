/*
 * Registers the messages about game events, guides and punishments; EventGuide is the one request
 * among them, and all the rows carry InWorld.
 */
#include "net/records/game_events.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddGameEventRows(OpcodeTable& table) {
  table.Event<EventPhase>({0x4D80, "EventPhase", InWorld});
  table.Event<Punished>({0x4686, "Punished", InWorld});
  table.Event<EventsRunning>({0x4D81, "EventsRunning", InWorld});
  table.Request<EventGuide>({0x8D20, "EventGuide", InWorld});
  table.Event<GuideFired>({0x4D84, "GuideFired", InWorld});
}

}  // namespace net
