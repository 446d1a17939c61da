/*
 * Messages whose Fields methods hand members to a visitor in the order of the body. FortressWar
 * nests the holders of fortresses, FortressSides the guilds that fight.
 */
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

// Whose the fortresses are, and who fights about them.
namespace net {

struct FortressHolder {
  std::uint32_t FortressId = 0;
  std::string Guild;  // empty: nobody's
  std::uint32_t GuildId = 0;
  std::string Master, Union;
  std::array<std::byte, 12> Crest{};
  std::array<std::uint8_t, 3> Flags{};
  void Fields(auto& f) {
    f("FortressId", FortressId);
    f("Guild", Guild);
    f("GuildId", GuildId);
    f("Master", Master);
    f("Union", Union);
    f("Crest", Crest);
    // By reference, so that a visitor that reads can store into the array; the three flags follow
    // each other without a count.
    for (std::uint8_t& flag : Flags) f("Flag", flag);
  }
};

struct FortressWar {
  enum class News : std::uint8_t { State = 0, InHalfAnHour = 1, Begun = 2, Ended = 6 };
  News Kind = News::State;

  // Of the state alone.
  std::vector<FortressHolder> Holders;
  std::uint32_t AtWar = 0;  // the fortress; 0: none
  void Fields(auto& f) {
    f("Kind", Kind);
    // Kind goes first because it decides whether more follows: with Begun the body ends here, and
    // AtWar stays 0 without meaning that there is no war.
    if (Kind != News::State) return;
    f("Holders", Holders);
    f("AtWar", AtWar);
  }
};

struct FortressFighter {
  std::uint32_t GuildId = 0;
  std::uint8_t Side = 0, Uniform = 0;
  void Fields(auto& f) {
    f("GuildId", GuildId);
    f("Side", Side);
    f("Uniform", Uniform);
  }
};
struct FortressSides {
  std::vector<FortressFighter> Guilds;
  void Fields(auto& f) { f("Guilds", Guilds); }
};

}  // namespace net
