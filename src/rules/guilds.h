#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>

#include "net/records/guild.h"

namespace gamedata {
struct ReferenceData;
}

// Who may do what in a guild, what it costs, and how it may be called. Refusals are those of
// `net::GuildRefusal`; 0: none.
namespace rules {

enum class GuildDeed : std::uint8_t {
  Invite,
  Expel,  // somebody without a post
  WriteNotice,
  GiveNicknames,
  GivePosts,
  PassMaster,
  LevelUp,
  Disband,
  Unite,  // with other guilds, and part from them
  WageWar,
};
bool MayInGuild(net::GuildPost post, GuildDeed deed);
std::uint16_t WhyNotExpelled(const net::GuildMember& by, const net::GuildMember& whom);

// Letters that any client can show, and no word that names may not hold.
bool IsNameAllowed(const gamedata::ReferenceData& data, std::string_view name);
std::uint16_t WhyNoGuildName(const gamedata::ReferenceData& data, std::string_view name);
std::uint16_t WhyNoNickname(const gamedata::ReferenceData& data, std::string_view nickname);
inline constexpr std::size_t LongestGuildName = 12, LongestNickname = 12;  // letters
inline constexpr std::size_t LongestNoticeTitle = 60, LongestNotice = 1'000;

inline constexpr std::uint64_t FoundingPrice = 500'000;  // gold
inline constexpr int HighestGuildLevel = 5;
struct GuildLevelPrice {
  std::uint64_t Gold = 0;    // of its master
  std::uint32_t Points = 0;  // of the guild
};
GuildLevelPrice PriceOfGuildLevel(int level);  // to reach it from the one before
std::size_t MostGuildMembers(int level);

}  // namespace rules
