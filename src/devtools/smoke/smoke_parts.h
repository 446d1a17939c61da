#pragma once

#include <span>
#include <stdexcept>
#include <string>
#include <string_view>

#include "devtools/staging/stage.h"

namespace devtools {

// Thrown by a step: here and now this part can't be shown. The check goes on with the next one.
struct SmokeCheckFailure : std::runtime_error {
  using std::runtime_error::runtime_error;
};
inline constexpr std::string_view NotBuilt = "not built";

// One part of the interface that the smoke check opens. All that the game is to have stand here
// already: a window is tried as soon as its class exists, an element of the HUD as soon as its row
// says what makes it show.
struct SmokePart {
  std::string_view Key;     // in reports: "hud.Minimap", "win.Store"
  std::string_view Drawn;   // the same part in the draw log
  std::string_view Window;  // its row in the table of windows; none: an element of the HUD
  // What makes an element show, or what a window's sample needs beside it.
  TakeBack (*Show)(Stage&) = nullptr;
  double Waits = 5, Settles = 0;  // seconds: until it has drawn, and then for its picture
};
std::span<const SmokePart> SmokeParts();

// Shows the part; throws `SmokeCheckFailure` when it can't be shown.
TakeBack OpenSmokePart(Stage& stage, const SmokePart& part);
void CloseSmokeWindows(Stage& stage);

// A monster, a player and an NPC in front of the camera, for the parts that need somebody.
TakeBack SpawnSmokeRivals(Stage& stage);

}  // namespace devtools
