#pragma once

#include "sample/files/skins/painting.h"

namespace sample {

// What effects are painted with: white on clear, since each effect brings its own colour.
Paintings EffectPictures();

}  // namespace sample
