#pragma once

#include <cstdint>
#include <string>

#include "net/guard/guard_values.h"

namespace net {

// Whether guilds and parties may point at places, and how long one waits for the next time (ms).
inline constexpr GuardFeature GuildPings{0x1014D442}, PingPause{0x1014D443}, PartyPings{0x1014D444};

// Somebody of the own guild or party points at a place on the map, which players read as X and Y.
struct MapPing {
  std::string Sender;
  float X = 0, Y = 0;
  std::uint32_t Milliseconds = 30'000;  // that it stays
  void Fields(auto& f) {
    f("Sender", Sender);
    f("X", X);
    f("Y", Y);
    if (f.More(true)) f("Milliseconds", Milliseconds);
  }
};
struct GuildPinged : MapPing {};
struct PartyPinged : MapPing {};

// The same to the own ones, by the player.
struct PingedPlace {
  float X = 0, Y = 0;
  void Fields(auto& f) {
    f("X", X);
    f("Y", Y);
  }
};
struct PingGuild : PingedPlace {};
struct PingParty : PingedPlace {};

}  // namespace net
