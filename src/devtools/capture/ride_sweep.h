#pragma once

namespace devtools {

class Stage;

// "-ridesweep 2191,2192": the own character and somebody beside him mount one ride after the other,
// each standing and running, and again with a new body. Pictures of all that and a table of how
// they sit go into a folder; "done.txt" comes last. It takes about twelve seconds for each.
void AddRideSweep(Stage& stage);

}  // namespace devtools
