#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "net/packet/packet.h"

namespace realm {

struct LineFaults {
  std::uint32_t LosesOneIn = 0, FlipsOneIn = 0;  // bytes; 0: none
  std::uint32_t Seed = 1;                        // of the places
  bool Any() const { return LosesOneIn > 0 || FlipsOneIn > 0; }
};

// How the practice server behaves. Written as lines "name value" in a file, or as "--name=value".
struct Scenario {
  std::uint16_t Port = 15779;           // port: of the gateway; 0 is a free one
  std::uint8_t Security = 0x0E;         // security: the flags it offers in the handshake
  std::uint32_t Version = 235;          // version: older clients are asked to update
  std::string Land;                     // land: the folder of a game whose ground holds
  std::string Update;                   // update: a folder of files that those get
  std::string ImageCode;                // image-code: digits that a login must type
  std::chrono::milliseconds Delay{0};   // delay: before each message leaves
  std::chrono::milliseconds Jitter{0};  // jitter: up to so much more, without changing the order
  std::set<std::uint16_t> Drop;         // drop: an opcode that is never sent; may be repeated
  std::set<std::uint16_t> Cut;          // cut: ends the connection in place of sending this opcode
  LineFaults Line;                      // lose, flip: one byte in so many, on the line
  int Crowd = 12;                       // crowd: creatures that walk about in the town
  int Outside = 0;                      // outside: as many more before the gate, behind one's back
  bool People = true;                   // people: at their places, and gates at theirs
  int Monsters = 10;                    // monsters: in each of their fields
  std::uint32_t Seed = 1;               // seed: of their ways
  int LogoutSeconds = 5;                // logout: seconds until a logout is done
  std::string Pin;                      // pin: that accounts must enter; "new": they create one
  bool PinAtJoin = false;               // pin-at-join: asked once a character joins, not at login
  bool PinSilent = false;               // pin-silent: no PIN is ever answered
  std::int32_t MinimumBuild = 0;        // min-build: of the app; 0: any
  std::string BuildLink;                // build-link: where the newer one is
  std::vector<net::Packet> OnEntry;     // send: "opcode body", in hex, to whoever enters the world

  std::function<std::chrono::steady_clock::time_point()> Clock = std::chrono::steady_clock::now;

  // Throws with the line when it can't be understood.
  void Read(std::string_view text);
  void Set(std::string_view name, std::string_view value);
};

// "4283 0A 00": an opcode and a body, in hex. Throws when it is something else.
net::Packet ParseMessage(std::string_view text);

}  // namespace realm
