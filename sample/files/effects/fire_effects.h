#pragma once

#include "sample/files/effects/light_effects.h"

namespace sample {

gamedata::EffectFile Flame(const Dyes& dyes, float size);  // lasts; 1 is a torch
gamedata::EffectFile Halo(const Dyes& dyes, float size);   // lasts, around a lamp
gamedata::EffectFile Firework(const Dyes& dyes);           // falls in sparks

}  // namespace sample
