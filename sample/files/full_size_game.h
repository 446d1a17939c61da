#pragma once

#include "sample/files/game_files.h"

namespace sample {

// Brings the sample game to the size of one that has grown for years: 40,000 objects, 60,000
// skills, 150,000 texts and 100,000 files in Media. Its own rows stay as they are.
void GrowToFullSize(GameFiles& files);

}  // namespace sample
