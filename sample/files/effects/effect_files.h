#pragma once

#include "sample/files/game_files.h"

namespace sample {

// Every `.efp`, and `skilleffect.txt`, which says what they are played for.
GameFiles EffectFiles();

}  // namespace sample
