#pragma once

namespace render {

inline constexpr int EffectTicksPerSecond = 20;
inline constexpr int MostEffectTicksAtOnce = 60;  // after a pause the rest is left out
// What comes into view may make up for so many ticks by itself, all together for so many a frame.
inline constexpr int FewEffectTicks = 5, MostTicksMadeUp = 400;
inline constexpr float LeftBehind = 60;  // as far pieces may stay back where their body has run
inline constexpr float BodyEffectReach = 30;  // what reaches no farther is seen with its body alone
inline constexpr float ItemEffectSight = 300;  // those on things worn aren't drawn farther away
inline constexpr float FarOff = 1 / 3.0f;      // from this part of such a distance on
inline constexpr float HeadMarkSight = 700;    // the same for what hangs over heads
inline constexpr float SmallestEffectScale = 1e-6f;
inline constexpr float SmallestParentScale = 0.001f;
inline constexpr float ShortestEffectWait = 0.05f;  // seconds

}  // namespace render
