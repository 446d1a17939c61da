#pragma once

#include "sample/files/effects/light_effects.h"

namespace sample {

// What a blade leaves in the air.
struct Sweep {
  float Radius = 10, Height = 11.5f;
  float Roll = 0;        // degrees that its plane leans
  bool ToRight = false;  // else from the right to the left
  int Times = 1, Every = 6;
};
gamedata::EffectFile Crescent(const Dyes& dyes, const Sweep& sweep);
gamedata::EffectFile Whirl(const Dyes& dyes);     // several rounds of a pole
gamedata::EffectFile Lance(const Dyes& dyes);     // straight ahead
gamedata::EffectFile Quake(const Dyes& dyes);     // where a heavy blow meets the ground
gamedata::EffectFile Gathered(const Dyes& dyes);  // light that collects between the hands
// A blow has met somebody: a sickle of paper, that wide and turned by so much.
gamedata::EffectFile Struck(std::uint32_t tint, float size, float degrees);
gamedata::EffectFile Cut(const Dyes& dyes, float degrees);  // an arrow has
gamedata::EffectFile Bolt(const Dyes& dyes, float size);    // flies until it is there
gamedata::EffectFile Tail(const Dyes& dyes);                // of an arrow
gamedata::EffectFile TrapInGrass(const Dyes& dyes);         // waits on the ground
gamedata::EffectFile Indraft(const Dyes& dyes);             // drawn into somebody
gamedata::EffectFile Furrow(const Dyes& dyes);              // the ground breaks open
gamedata::EffectFile Burst(const Dyes& dyes);               // magic has met somebody

}  // namespace sample
