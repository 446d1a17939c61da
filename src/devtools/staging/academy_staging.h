#pragma once

#include "devtools/staging/stage.h"

namespace devtools {

// The own character teaches made-up people. Nothing while a server is there: that has academies of
// its own.
TakeBack StageAcademy(const Stage& stage);
// Many others look for students on the board.
TakeBack StageAcademyBoard(const Stage& stage);

void AddAcademyStaging(Stage& stage);

}  // namespace devtools
