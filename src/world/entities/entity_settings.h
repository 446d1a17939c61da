#pragma once

#include <string>

namespace world {

// How the launch has changed the registry. Owned by the app.
struct EntitySettings {
  bool NoTilt = false;          // bodies stay upright on slopes
  bool TiltLog = false;         // a line every 2 s for each that leans
  bool AutoTarget = false;      // the first monster is selected when nobody is
  float ForcedPlateTitle = 0;   // from 1 on: the title of every player
  std::string ForcedGuildName;  // of the first NPC
  std::string FakeStatus;       // abnormal states, hexadecimal, of oneself and the first selected
};

}  // namespace world
