#pragma once

#include <string>

#include "devtools/staging/stage.h"

namespace devtools {

// An effect file on the own character, so much higher, for some seconds; 0: until it is taken back.
TakeBack StageEffect(const Stage& stage, const std::string& file, float higher, float seconds);
TakeBack StageEffectBehind(const Stage& stage, const std::string& file);  // his back, for good
// What the item with that code name looks like on him.
void StageItemLook(const Stage& stage, std::string_view codeName);

void AddEffectStaging(Stage& stage);

}  // namespace devtools
