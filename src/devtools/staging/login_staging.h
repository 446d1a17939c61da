#pragma once

#include "devtools/staging/stage.h"

namespace devtools {

// Boxes of the login screen, which must show its form.
TakeBack StageExitBox(Stage& stage);
TakeBack StageRegionList(Stage& stage);
TakeBack StageRepairQuestion(const Stage& stage, bool ours);  // the files are this app's own
TakeBack StageLoginError(const Stage& stage, std::string_view key);

// Also the tour that photographs them all.
void AddLoginStaging(Stage& stage);

}  // namespace devtools
