#pragma once

#include "sample/files/skins/painting.h"

namespace sample {

// What the ground is covered with: they repeat, and their alpha is how high each blade or stone
// stands, so that one cover ends ragged where the next begins.
Paintings GroundPictures();

}  // namespace sample
