/*
 * Answers what a post in a guild may do, which names and nicknames pass, and what a guild level
 * costs and holds. Refusals are codes with 0 for none, so callers can pass them on as they are.
 * Both name checks share IsNameAllowed and add their own rules of length, and both level questions
 * read one table.
 */
#include "rules/guilds.h"

#include <algorithm>

#include "engine/platform/texts.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/look_rows.h"
#include "gamedata/tables/row_table.h"

namespace rules {
namespace {

struct Level {
  GuildLevelPrice Price;
  std::size_t Members;
};
// Entry 0 is level 1, which costs nothing to reach.
constexpr Level Levels[HighestGuildLevel] = {
    {{}, 25},
    {{1'000'000, 1'000}, 50},
    {{2'000'000, 3'000}, 100},
    {{4'000'000, 10'000}, 150},
    {{8'000'000, 30'000}, 200},
};

const Level& LevelOf(int level) {
  // A level out of range takes the nearest entry: 0 reads level 1, and 6 reads level 5, so a price
  // for 6 doesn't mean that there is such a level.
  return Levels[std::clamp(level, 1, HighestGuildLevel) - 1];
}

// As far as names can travel: letters of the West, digits, and blanks between words.
bool IsPlain(char32_t letter) {
  constexpr char32_t FirstAccented = 0xC0, LastAccented = 0xFF, Times = 0xD7, Divided = 0xF7;
  if (letter < 0x80)
    return letter == ' ' || letter == '_' || (letter >= '0' && letter <= '9') ||
           (letter >= 'A' && letter <= 'Z') || (letter >= 'a' && letter <= 'z');
  // The signs for times and divided lie among the accented letters and are no letters themselves.
  return letter >= FirstAccented && letter <= LastAccented && letter != Times && letter != Divided;
}

}  // namespace

bool MayInGuild(net::GuildPost post, GuildDeed deed) {
  switch (post) {
    case net::GuildPost::Master:
      return true;
    case net::GuildPost::Deputy:
      return deed == GuildDeed::Invite || deed == GuildDeed::Expel ||
             deed == GuildDeed::WriteNotice || deed == GuildDeed::GiveNicknames;
    case net::GuildPost::Commander:
      return deed == GuildDeed::Invite;
    default:
      return false;
  }
}

std::uint16_t WhyNotExpelled(const net::GuildMember& by, const net::GuildMember& whom) {
  // Nobody expels the master or himself; this goes before the posts, as a master would pass below.
  if (whom.Authority == net::GuildPost::Master || whom.Number == by.Number)
    return net::NeverExpelled;
  // A deputy can expel members without a post, but no commander and no other deputy.
  const bool may =
      by.Authority == net::GuildPost::Master ||
      (MayInGuild(by.Authority, GuildDeed::Expel) && whom.Authority == net::GuildPost::None);
  return may ? 0 : net::NotForHisPost;
}

bool IsNameAllowed(const gamedata::ReferenceData& data, std::string_view name) {
  // TakeLetter moves `at` on, so the loop has no step of its own.
  for (std::size_t at = 0; at < name.size();)
    if (!IsPlain(engine::TakeLetter(name, at))) return false;
  return std::ranges::none_of(data.AbuseWords->Of(gamedata::AbuseWordRow::Place::Name),
                              [name](const gamedata::AbuseWordRow& row) {
                                // An empty text is part of any name, so an empty row would forbid
                                // them all.
                                return !row.Word.empty() &&
                                       engine::ContainsIgnoringCase(name, row.Word);
                              });
}

std::uint16_t WhyNoGuildName(const gamedata::ReferenceData& data, std::string_view name) {
  constexpr std::size_t Shortest = 2;
  const std::size_t letters = engine::CountLetters(name);
  if (letters < Shortest || letters > LongestGuildName) return net::BadGuildNameLength;
  // Nobody could tell a blank at the end, and two names would look alike.
  const bool trimmed = engine::Trim(name) == name && name.find("  ") == std::string_view::npos;
  return trimmed && IsNameAllowed(data, name) ? 0 : net::BadGuildName;
}

std::uint16_t WhyNoNickname(const gamedata::ReferenceData& data, std::string_view nickname) {
  // There is no least length, so an empty nickname passes.
  const bool fits = engine::CountLetters(nickname) <= LongestNickname;
  return fits && IsNameAllowed(data, nickname) ? 0 : net::BadNickname;
}

GuildLevelPrice PriceOfGuildLevel(int level) {
  return LevelOf(level).Price;
}

std::size_t MostGuildMembers(int level) {
  return LevelOf(level).Members;
}

}  // namespace rules
