#pragma once

#include "sample/files/game_files.h"

namespace sample {

// The tunes of the vale, each a row of bars for a harp, which begin again without a seam.
GameFiles MusicTracks();

}  // namespace sample
