#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "gamedata/formats/effect_file.h"

namespace sample {

// Three dyes of one paper, 0xRRGGBB: nearly white, its colour, and what it fades into. And what it
// is cut to: "leaf" or "splinter".
struct Dyes {
  std::uint32_t Bright, Full, Deep;
  std::string_view Scrap = "leaf";
};
constexpr std::uint32_t Tint(std::uint32_t rgb, double alpha) {
  return static_cast<std::uint32_t>(alpha * 255 + 0.5) << 24 | rgb;
}

// Effects that play around a body.
gamedata::EffectFile RisingGlory(const Dyes& dyes);  // somebody has grown
gamedata::EffectFile SmallGlory(const Dyes& dyes);   // a pet has
gamedata::EffectFile Appearing(const Dyes& dyes);    // out of a puff of smoke
gamedata::EffectFile Gleam(const Dyes& dyes);        // of something put on
gamedata::EffectFile Healing(const Dyes& dyes);      // a draught
gamedata::EffectFile Warp(const Dyes& dyes);         // going to another place
// Sparks that rise about somebody, for what lasts long: many of them still leave him to be seen.
gamedata::EffectFile Shimmer(const Dyes& dyes);
gamedata::EffectFile Leaves(const Dyes& dyes);              // fall behind somebody, and stay there
gamedata::EffectFile Aura(const Dyes& dyes, float height);  // lasts
gamedata::EffectFile Shockwave(const Dyes& dyes);           // knocks somebody back
gamedata::EffectFile BladeLight(const Dyes& dyes, float length);  // lasts, from the hilt on
gamedata::EffectFile Capture(const Dyes& dyes);                   // threads close around a beast

}  // namespace sample
