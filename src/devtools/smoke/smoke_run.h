#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "devtools/smoke/smoke_report.h"
#include "devtools/staging/stage.h"
#include "engine/core/routine.h"

namespace devtools {

struct SmokeSettings {
  std::vector<std::string> Only;   // parts with one of these words in their keys; none: all
  std::filesystem::path Pictures;  // the folder for them; empty: none are taken
  bool EveryWindow = false;        // also those that the list of parts leaves out
};

// Opens every part of the interface, one after another, and writes down which ones drew. The
// character must be in the world; what is staged is taken back, and no server hears of it. One run
// at a time, as a routine on the app.
engine::Routine RunSmokeCheck(Stage& stage, SmokeSettings settings, SmokeReport& report);

// "-smokecheck FOLDER": runs it in the world, writes its report there, and quits.
void AddSmokeCheck(Stage& stage);

}  // namespace devtools
