/*
 * Registers the messages for unions and wars between guilds: the seven requests share one builder,
 * the two events bring the declared war and the amount of a compensation.
 */
#include "net/records/guild_relations.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddGuildRelationRows(OpcodeTable& table) {
  // The same number as for the requests in guild.cpp, but a constant of its own: to keep them in
  // one category, change both.
  constexpr std::uint8_t Category = 16;
  const auto request = [](std::uint16_t opcode, std::string_view name) {
    return OpcodeRow{opcode, name, InWorld, ServerKind::Agent, RowMark::None, Category};
  };
  table.Request<InviteToUnion>(request(0x8807, "InviteToUnion"));
  table.Request<ExpelUnionGuild>(request(0x880F, "ExpelUnionGuild"));
  table.Request<LeaveUnion>(request(0x8810, "LeaveUnion"));
  table.Request<DeclareWar>(request(0x8811, "DeclareWar"));
  table.Request<AnswerWar>(request(0x8812, "AnswerWar"));
  table.Request<WarCompensation>(request(0x8813, "WarCompensation"));
  table.Request<GuildService>(request(0x8814, "GuildService"));
  table.Event<WarCompensationTold>({0x4884, "WarCompensationTold", InWorld});
  table.Event<WarDeclared>({0x488F, "WarDeclared", InWorld});
}

}  // namespace net
