#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace voice {

// What lets a player into a room, and how he shall be heard there.
struct VoiceGrant {
  enum Option : std::uint8_t {
    Pauses = 0x01,  // nothing is sent while he is silent
    Mends = 0x02,   // each packet helps where the one before it is lost
    CleansNoise = 0x04,
    CleansEcho = 0x08,
    EvensGain = 0x10,
  };

  std::vector<std::string> ServerUrls;  // to try in that order
  std::string Token;                    // nobody logs it
  std::string RoomName, Identity;       // empty: whatever the token says
  int BitRate = 0;                      // a second
  std::uint8_t Flags = 0;
  int StatsPeriod = 0;      // seconds; 0: no figures
  std::string TrustedFile;  // of certificates, in place of the system's

  bool Has(Option option) const { return (Flags & option) != 0; }
};

}  // namespace voice
