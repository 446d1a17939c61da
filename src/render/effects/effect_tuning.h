#pragma once

namespace render {

inline constexpr int EffectTicksPerSecond = 20;
inline constexpr int MostEffectTicksAtOnce = 60;  // after a pause the rest is left out
// Half the edge of the box in which an effect is looked for: its pieces may fly far, unless it is
// one of a body, which has a view distance.
inline constexpr float EffectReach = 1000, BodyEffectReach = 150;
inline constexpr float ItemEffectSight = 300;  // those on things worn aren't drawn farther away
inline constexpr float FarOff = 1 / 3.0f;      // from this part of such a distance on
inline constexpr float HeadMarkSight = 700;    // the same for what hangs over heads
inline constexpr float SmallestEffectScale = 1e-6f;
inline constexpr float SmallestParentScale = 0.001f;
inline constexpr float ShortestEffectWait = 0.05f;  // seconds

}  // namespace render
