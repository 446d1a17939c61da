#pragma once

namespace combat {

inline constexpr float EffectSight = 700;         // effects of bodies farther away aren't drawn
inline constexpr double LongestWaitForBody = 10;  // seconds, of an effect for one who just came

}  // namespace combat
