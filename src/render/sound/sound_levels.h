#pragma once

#include <optional>

namespace render {

// The arithmetic of loudness, in hundredths of a decibel (mB): 0 is full, -10000 silence.
namespace sound_levels {

inline constexpr int Silence = -10000;

int DistanceAttenuation(float distance);  // in world units
int MasterAttenuation(float volume);      // 0 to 1
// None when nothing would be heard. `fraction` is the sound's own volume, 0 to 1.
std::optional<int> CombineLevels(int distance, int master, float fraction);
float LevelToVolume(int level);
// -1 to 1, from how far to the right of the listener the sound is.
float PanFromOffset(float right);
// What is left of a volume after so many steps of fading away; nothing after the last.
inline constexpr int FadeSteps = 10;
float FadeVolume(float start, int step);

}  // namespace sound_levels

}  // namespace render
