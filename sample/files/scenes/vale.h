#pragma once

#include "sample/files/skins/painting.h"

namespace sample {

// The vale from its river: the town on the left bank, the meadow on the right.
enum class Hour : std::uint8_t { Morning, Noon, Evening, Night };
Canvas PaintVale(Hour hour);

// What the screens of loading and waiting show, with their gauge.
Paintings LoadingPictures();

}  // namespace sample
