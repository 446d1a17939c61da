#pragma once

#include "sample/files/skins/painting.h"

namespace sample {

// The land from above, a picture for each region; north is up.
Paintings MapPictures();

}  // namespace sample
