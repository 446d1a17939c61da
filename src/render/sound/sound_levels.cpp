/*
 * Turns distances and volumes into levels in mB, joins these into one, and turns the result into
 * the volume and pan that a sound source takes.
 */
#include "render/sound/sound_levels.h"

#include <algorithm>
#include <cmath>

namespace render::sound_levels {
namespace {

constexpr int Faintest = -3000;
constexpr float Near = 100, Far = 300;

}  // namespace

// Falls evenly in mB between the two bounds: 200 units give a share of 0.5 and so -1500. NaN fails
// the second test and counts as too far.
int DistanceAttenuation(float distance) {
  if (distance <= Near) return 0;
  if (!(distance < Far)) return Faintest;
  const float share = 1 - (distance - Near) / (Far - Near);
  return Faintest - static_cast<int>(Faintest * share);
}

int MasterAttenuation(float volume) {
  if (!(volume > 0)) return Silence;
  return std::clamp(static_cast<int>(std::lround(2000 * std::log10(volume))), Silence, 0);
}

// Each factor scales what is left above -3000: distance -1500 and fraction 0.5 at full master
// leave 750 of 3000, so -2250.
std::optional<int> CombineLevels(int distance, int master, float fraction) {
  if (master <= Silence) return {};
  fraction = std::clamp(fraction, 0.0f, 1.0f);
  const float loud = static_cast<float>(master - Faintest) / -Faintest *
                     static_cast<float>(distance - Faintest) * fraction;
  const int total = static_cast<int>(loud) + Faintest;
  if (total <= Faintest) return {};
  return std::min(total, 0);
}

float LevelToVolume(int level) {
  return level <= Silence ? 0 : std::pow(10.0f, static_cast<float>(std::min(level, 0)) / 2000);
}

// The far side loses `parts` mB: 30 units to the right give 1000 and a pan of about 0.68.
float PanFromOffset(float right) {
  if (!std::isfinite(right)) return 0;
  const float parts = std::min(std::fabs(right) / Far * -Silence, static_cast<float>(-Silence));
  return std::copysign(1 - std::pow(10.0f, -parts / 2000), right);
}

// Goes in even steps of mB towards -3000: 0.6 is about 0.14 after step 5.
float FadeVolume(float start, int step) {
  if (!(start > 0) || step >= FadeSteps) return 0;
  if (step < 1) return start;
  const float level = std::max(2000 * std::log10(start), static_cast<float>(Silence));
  const float left = 1 - static_cast<float>(step) / FadeSteps;
  return std::pow(10.0f, ((level - Faintest) * left + Faintest) / 2000);
}

}  // namespace render::sound_levels
