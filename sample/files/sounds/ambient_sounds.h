#pragma once

#include "sample/files/game_files.h"

namespace sample {

// Wind, water, birds and the like, and the table that says where they are heard, by day and by
// night.
GameFiles AmbientSounds();

}  // namespace sample
