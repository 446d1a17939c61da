#pragma once

#include <string>

#include "devtools/staging/stage.h"
#include "engine/core/routine.h"

namespace devtools {

// Pictures of one window after another, each with made-up contents, into a folder. In the world,
// one at a time; what goes wrong is told in the log, and costs that picture only.

// All that players have with each other, or those with these names ("guild,mall"); the app goes on.
engine::Routine TourWindows(Stage& stage, std::string folder, std::string only);
// Every form of the windows of play; then the app quits, with 1 when a picture is missing.
engine::Routine SweepWindows(Stage& stage, std::string folder, std::string only);
// By a script, "FOLDER|bag:Inventory|keeptip:Inventory.ShowTipOf(13)|wait:2.5": a name and what the
// console's "open" takes, or a scene, joined by "+". "keep" leaves open what the last one opened.
// Then it quits.
engine::Routine SweepBySteps(Stage& stage, std::string script);

void AddWindowTours(Stage& stage);

}  // namespace devtools
