#pragma once

#include <cstdint>
#include <string>

namespace net {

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

}  // namespace net
