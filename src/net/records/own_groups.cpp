/*
 * Answers whom the own character belongs with, and what he may pick up, by searching the party and
 * guild kept in his state. Nothing is changed or stored, so each answer holds only until the next
 * change of that state.
 */
#include "net/records/own_groups.h"

#include <algorithm>

#include "net/records/fortress.h"
#include "net/records/guild.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "net/records/spawn_record.h"

namespace net {

bool IsInOwnParty(const OwnCharacterState& own, std::string_view name) {
  const PartyInfo& party = *own.Party;
  return party.InParty &&
         std::ranges::find(party.Members, name, &PartyMember::Name) != party.Members.end();
}

std::uint32_t OwnGuildId(const OwnCharacterState& own) {
  return own.Guild->InGuild ? own.Guild->GuildId : 0;
}

const GuildMember* OwnMembership(const OwnCharacterState& own) {
  if (!own.Guild->InGuild) return nullptr;
  const auto& members = own.Guild->Members;
  const auto self = std::ranges::find(members, own.Name, &GuildMember::Name);
  // Points into the guild's own list, so it must not be kept across a change of Members.
  return self == members.end() ? nullptr : &*self;
}

bool IsOwnGuildOrUnion(const OwnCharacterState& own, const FortressHolder& holder) {
  const GuildInfo& mine = *own.Guild;
  // 0 means no guild on either side, so a place without a holder is never taken for his own.
  if (!mine.InGuild || holder.GuildId == 0) return false;
  return holder.GuildId == mine.GuildId ||
         std::ranges::find(mine.UnionGuilds, holder.GuildId, &UnionGuild::GuildId) !=
             mine.UnionGuilds.end();
}

bool IsAtWarWith(const OwnCharacterState& own, std::uint32_t guildId) {
  const GuildInfo& mine = *own.Guild;
  return mine.InGuild && guildId != 0 &&
         std::ranges::find(mine.WarOpponents, guildId, &GuildWar::GuildId) !=
             mine.WarOpponents.end();
}

PickRight PickRightOf(const OwnCharacterState& own, const SpawnRecord& thing) {
  constexpr std::uint32_t Nobody = 0xFFFFFFFF;
  // A thing without an owner counts as owner 0 and is free to him, whatever OwnerId holds.
  const std::uint32_t owner = thing.HasOwner ? thing.OwnerId : 0;
  if (owner == 0 || owner == own.UniqueId) return PickRight::Free;
  if (owner == Nobody) return PickRight::Nobodys;
  const PartyInfo& party = *own.Party;
  // What he has had before, and has lost, lies there as if he had dropped it himself.
  const bool shared =
      party.InParty && thing.DropperId != owner && (party.Kind & SharesItems) != 0 &&
      std::ranges::find(party.Members, owner, &PartyMember::UniqueId) != party.Members.end();
  // In a party that shares items, a thing owned by member 7 is free if 9 dropped it, but remains
  // another's if 7 did.
  return shared ? PickRight::Free : PickRight::Others;
}

}  // namespace net
