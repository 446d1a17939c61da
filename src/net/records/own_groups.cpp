#include "net/records/own_groups.h"

#include <algorithm>

#include "net/records/own_character.h"

namespace net {

bool IsInOwnParty(const OwnCharacterState& own, std::string_view name) {
  const PartyInfo& party = own.Party;
  return party.InParty &&
         std::ranges::find(party.Members, name, &PartyMember::Name) != party.Members.end();
}

std::uint32_t OwnGuildId(const OwnCharacterState& own) {
  return own.Guild.InGuild ? own.Guild.GuildId : 0;
}

bool IsAtWarWith(const OwnCharacterState& own, std::string_view guild) {
  const GuildInfo& mine = own.Guild;
  return mine.InGuild && !guild.empty() &&
         std::ranges::find(mine.WarOpponents, guild, &GuildWar::Name) != mine.WarOpponents.end();
}

}  // namespace net
