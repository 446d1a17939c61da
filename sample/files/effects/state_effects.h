#pragma once

#include <string>

#include "sample/files/effects/mark_effects.h"

namespace sample {

// What floats around whoever is frozen, burns or sleeps, for as long as he does. Each state has
// signs of its own, so that several can be told apart on one body.
std::vector<MarkEffect> StateEffects();
Paintings StatePictures();      // they need these
std::string StateEffectSets();  // rows of named sets, one a state

}  // namespace sample
