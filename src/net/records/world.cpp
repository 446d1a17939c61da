/*
 * Supplies the out-of-line members of the own character's state, with a short text of it, and adds
 * the rows for entering the world, for the server's notices and for the character's own numbers.
 */
#include "net/records/world.h"

#include <fmt/format.h>

#include "net/records/academy.h"
#include "net/records/exchange.h"
#include "net/records/friends.h"
#include "net/records/guild.h"
#include "net/records/party.h"
#include "net/session/opcode_rows.h"

namespace net {

// Defaulted here, behind the includes for academy, exchange, friends, guild and party, so that
// those types are complete where copying and destroying are compiled.
OwnCharacterState::OwnCharacterState() = default;
OwnCharacterState::OwnCharacterState(const OwnCharacterState&) = default;
OwnCharacterState& OwnCharacterState::operator=(const OwnCharacterState&) = default;
OwnCharacterState::~OwnCharacterState() = default;

std::string OwnCharacterState::ToString() const {
  return fmt::format("{} Lv.{} HP {} MP {} Gold {} SP {}", Name, Level, Hp, Mp, Gold, SkillPoints);
}

void AddWorldRows(OpcodeTable& table) {
  using enum SessionState;
  // The character's data, id and stats are accepted before the game is entered, since it is the
  // arrival of the id that makes AgentSteps set InGame.
  constexpr StateSet entering{CharacterSelection, JoiningGame, LoadingWorld, InGame};

  // The only row here for any state.
  table.Event<RequestRefused>({0x4000, "RequestRefused", AnyState});
  table.Event<OwnCharacterReceived>({0x3013, "OwnCharacterReceived", entering});
  table.Event<OwnIdReceived>({0x3020, "OwnIdReceived", entering});
  table.Request<WorldReady>({0x3012, "WorldReady", InWorld});
  table.Request<EnterDone>({0x750E, "EnterDone", InWorld});
  table.Event<PlaceChanged>({0x4085, "PlaceChanged", InWorld});
  table.Event<QuestMarksReceived>({0x4486, "QuestMarksReceived", InWorld});

  table.Event<ServerInfo>({0x4082, "ServerInfo", InWorld});
  table.Event<ServerClock>({0x4083, "ServerClock", InWorld});
  table.Event<SkyChanged>({0x4084, "SkyChanged", InWorld});
  table.Request<Ping>({0x8005, "Ping", InWorld});
  table.Event<PingAnswer>({0x4005, "PingAnswer", InWorld});
  table.Event<OwnStats>({0x4086, "OwnStats", entering});
  table.Event<OwnValue>({0x4087, "OwnValue", InWorld});
}

}  // namespace net
