#pragma once

#include <string>

namespace world {

// How the launch has changed the registry. Owned by the app.
struct EntitySettings {
  bool NoTilt = false;          // bodies stay upright on slopes
  bool TiltLog = false;         // a line every 2 s for each that leans
  bool WalkLog = false;         // how the own character walks, to a file
  float WalkModel = 0;          // the object that the own character looks like; 0: itself
  bool PhoneDropNames = false;  // things on the ground show their names as on a phone
  bool LogClicks = false;       // what every tap on the world means
  bool HideOthers = false;      // players, foreign pets and monsters aren't drawn
  bool AutoTarget = false;      // the first monster is selected when nobody is
  float ForcedPlateTitle = 0;   // from 1 on: the title of every player
  std::string ForcedGuildName;  // of the first NPC
  std::string FakeRarity;       // of every monster: its number, with a "p" that of a party monster
  std::string FakeStatus;       // abnormal states, hexadecimal, of oneself and the first selected
};

}  // namespace world
