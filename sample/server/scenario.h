#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "realm/scenario.h"
#include "sample/server/spoilt_line.h"

namespace sample {

// How the practice server behaves. Written as lines "name value" in a file, or as "--name=value";
// what every realm has goes by the names "delay", "jitter", "drop", "cut", "send", "crowd",
// "outside", "people", "monsters", "seed" and "logout".
struct Scenario : realm::Scenario {
  Scenario();

  std::uint16_t Port = 15779;     // port: of the gateway; 0 is a free one
  std::uint8_t Security = 0x0E;   // security: the flags it offers in the handshake
  std::uint32_t Version = 235;    // version: older clients are asked to update
  std::string Land;               // land: the folder of a game whose ground holds
  std::string Update;             // update: a folder of files that those get
  std::string ImageCode;          // image-code: digits that a login must type
  SpoiltLine::Faults Line;        // lose, flip: one byte in so many, on the line
  std::string Pin;                // pin: that accounts must enter; "new": they create one
  bool PinAtJoin = false;         // pin-at-join: asked once a character joins, not at login
  bool PinSilent = false;         // pin-silent: no PIN is ever answered
  std::int32_t MinimumBuild = 0;  // min-build: of the app; 0: any
  std::string BuildLink;          // build-link: where the newer one is

  // Throws with the line when it can't be understood.
  void Read(std::string_view text);
  void Set(std::string_view name, std::string_view value);
};

}  // namespace sample
