#pragma once

#include <vector>

#include "gamedata/formats/effect_file.h"
#include "sample/files/skins/painting.h"

namespace sample {

// What hangs over heads: one sign cut from paper for each, which turns to whoever looks.
struct MarkEffect {
  std::string Path;  // without its ending
  gamedata::EffectFile Effect;
};
std::vector<MarkEffect> MarkEffects();
Paintings MarkPictures();  // they need these

}  // namespace sample
