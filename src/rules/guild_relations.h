#pragma once

#include <cstddef>
#include <cstdint>

#include "net/records/guild_relations.h"

namespace net {
struct GuildInfo;
}

// How guilds stand together, and on what terms they go to war.
namespace rules {

inline constexpr std::size_t MostUnionGuilds = 8;
// The guild that is in it for the longest time has the say in its union.
bool LeadsUnion(const net::GuildInfo& guild);

inline constexpr std::uint32_t LongestWar = 24;  // hours
inline constexpr std::uint64_t HighestStake = 1'000'000'000;
net::WarTerms TermsOf(std::uint32_t hours, std::uint64_t stake);
bool AreWarTerms(const net::WarTerms& terms);  // else nobody goes to war on them

}  // namespace rules
