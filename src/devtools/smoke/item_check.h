#pragma once

#include <string>
#include <vector>

#include "devtools/staging/stage.h"

namespace devtools {

// What a check of the requests about things has found. Whoever reads it compares bytes.
struct ItemCheckReport {
  std::vector<std::string> Lines;
  int UsesRight = 0, UsesWrong = 0;
  int Asking = 0;  // a window has to answer first
  int Later = 0;   // nothing comes of such things yet
  int MovesRight = 0, MovesWrong = 0;

  bool IsSound() const { return UsesWrong == 0 && MovesWrong == 0 && UsesRight > 0; }
  std::string Summary() const;
};

// Uses one of each kind of thing, by a tap in the bag and from a quick slot, and compares what a
// server would be asked with the bytes that it expects; so too what is bought, sold and moved. The
// character must be in a world without a server.
ItemCheckReport CheckItems(Stage& stage);

// "-itemcheck": writes the report to "itemcheck.txt" beside the preferences, and to the log.
void AddItemCheck(Stage& stage);

}  // namespace devtools
