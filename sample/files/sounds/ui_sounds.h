#pragma once

#include "sample/files/game_files.h"

namespace sample {

// What the interface sounds like, and the table that says when: paper, wood and a small bell.
GameFiles UiSounds();

}  // namespace sample
