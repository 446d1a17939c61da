/*
 * Tells who leads a union, and builds and checks the terms of a guild war.
 */
#include "rules/guild_relations.h"

#include "net/records/guild.h"

namespace rules {

using enum net::WarTerms::WarKind;

bool LeadsUnion(const net::GuildInfo& guild) {
  // The leader stands first in the list.
  return !guild.UnionGuilds.empty() && guild.UnionGuilds.front().GuildId == guild.GuildId;
}

net::WarTerms TermsOf(std::uint32_t hours, std::uint64_t stake) {
  return {.Hours = hours, .Kind = stake > 0 ? ForStake : ForHonour, .Stake = stake};
}

bool AreWarTerms(const net::WarTerms& terms) {
  // The kind must fit the stake: ForStake with a stake of 0 is refused.
  return terms.Hours >= 1 && terms.Hours <= LongestWar && terms.Stake <= HighestStake &&
         terms.Kind == (terms.Stake > 0 ? ForStake : ForHonour);
}

}  // namespace rules
