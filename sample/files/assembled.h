#pragma once

#include "sample/files/paint/canvas.h"

namespace sample {

// A window, its controls and the frames of the playing screen, put together from the game's
// pictures as the client does it.
Canvas AssembledSheet();
Canvas AssembledLogin();

}  // namespace sample
