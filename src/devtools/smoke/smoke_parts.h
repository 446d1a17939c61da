#pragma once

#include <span>
#include <stdexcept>
#include <string_view>

#include "devtools/capture/tour.h"

namespace devtools {

// Thrown by a stop: here and now this part can't be shown. The check goes on with the next one.
struct SmokeCheckFailure : std::runtime_error {
  using std::runtime_error::runtime_error;
};
inline constexpr std::string_view NotBuilt = "not built", OnlyAlone = "only without a server";

// One part of the interface that the smoke check opens. All that the game is to have stand here
// already: a window is tried as soon as its class exists, an element of the HUD as soon as its row
// says what makes it show.
struct SmokePart {
  Stop Shows;              // "hud.Minimap", "win.Store", as reports call it, and what makes it show
  std::string_view Drawn;  // the same part in the draw log
  std::string_view Window = {};   // its row in the table of windows; none: an element of the HUD
  double Waits = 5, Settles = 0;  // seconds: until it has drawn, and then for its picture
  bool IsAlone = false;           // skipped while somebody plays on a server

  std::string_view Key() const { return Shows.Name; }
};
std::span<const SmokePart> SmokeParts();

// A monster, a player and an NPC in front of the camera, for the parts that need somebody.
TakeBack SpawnSmokeRivals(Stage& stage);

}  // namespace devtools
