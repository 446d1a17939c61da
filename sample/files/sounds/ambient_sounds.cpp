/*
 * Computes background sounds from filtered noise and gliding sine tones, and returns them with a
 * fixed text table that lists such files by place and by day or night. Each recipe pairs a file
 * name, a length and a peak with a voice, a function that fills a buffer of the asked size. Play
 * seeds the dice, runs the voice, scales the result to the peak and packs it as WAV. Table and
 * recipes are tied by file names alone, so a name changed in one must change in the other.
 */
#include "sample/files/sounds/ambient_sounds.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>

#include "engine/core/random.h"
#include "sample/files/sounds/wav_file.h"

namespace sample {
namespace {

constexpr int Rate = 22'050;
constexpr double Turn = 2 * std::numbers::pi;

using Voice = std::function<std::vector<float>(engine::Random& dice, std::size_t size)>;

// Noise between two pitches, in Hz, whose end fits its beginning; louder and softer in waves.
std::vector<float> Rush(engine::Random& dice, std::size_t size, double low, double high,
                        double waves, double depth) {
  std::vector<float> noise(size), rush(size);
  for (float& one : noise) one = dice.Float(-1, 1);
  // Shares of the gap that the two smoothing filters close with each sample. For 120 and 700 Hz
  // they are about 0.034 and 0.181; taking the slow filter from the quick one leaves the band
  // between.
  const double dull = 1 - std::exp(-Turn * high / Rate), slow = 1 - std::exp(-Turn * low / Rate);
  const double begin = dice.Float(0, 1);
  double smooth = 0, floor = 0;
  for (std::size_t i = 0; i < 2 * size; ++i) {  // the second round knows the first one's end
    const std::size_t at = i % size;
    smooth += (noise[at] - smooth) * dull;
    floor += (smooth - floor) * slow;
    const double part = static_cast<double>(at) / static_cast<double>(size);
    // The swell moves between 1 - depth and 1, so a depth of 0.75 never goes below a quarter.
    // Waves has to be a whole number, or the loudness would jump where the end meets the
    // beginning.
    const double swell = 1 - depth * (0.5 + 0.5 * std::sin(Turn * (waves * part + begin)));
    rush[at] = static_cast<float>((smooth - floor) * swell);
  }
  return rush;
}

// Adds a gliding tone to what the sound already holds, so tones may overlap. What reaches past the
// end is cut off; the starting second must not be negative, as it becomes an unsigned index.
void Chirp(std::vector<float>& sound, double second, double length, double from, double to,
           double loudness, double flutter = 0) {
  double turn = 0;
  const auto first = static_cast<std::size_t>(second * Rate);
  const auto count = static_cast<std::size_t>(length * Rate);
  for (std::size_t i = 0; i < count && first + i < sound.size(); ++i) {
    const double part = static_cast<double>(i) / static_cast<double>(count);
    // Summing the pitch sample by sample keeps the wave unbroken while the pitch moves. The
    // flutter swings six times over the tone, however long it is.
    turn += (std::lerp(from, to, part) + flutter * std::sin(Turn * part * 6)) / Rate;
    const double shape = std::sin(std::numbers::pi * part);
    sound[first + i] += static_cast<float>(loudness * shape * std::sin(Turn * turn));
  }
}

std::vector<float> Birds(engine::Random& dice, std::size_t size) {
  std::vector<float> song(size);
  for (double at = 0.1; at < 1.9; at += dice.Float(0.12f, 0.3f)) {
    const double pitch = dice.Float(2600, 4200);
    Chirp(song, at, 0.09, pitch, pitch * dice.Float(0.8f, 1.3f), 0.3, 120);
  }
  return song;
}

std::vector<float> Crickets(engine::Random&, std::size_t size) {
  std::vector<float> song(size);
  // Sixteen groups, at 0 to 7.5 s, give 8 s an even beat that carries on if the sound is repeated.
  // Beats of 0.045 s every 0.055 s leave short gaps within a group.
  for (double at = 0; at < 7.9; at += 0.5)
    for (int beat = 0; beat < 4; ++beat) Chirp(song, at + beat * 0.055, 0.045, 4300, 4250, 0.07);
  return song;
}

std::vector<float> Owl(engine::Random&, std::size_t size) {
  std::vector<float> call(size);
  Chirp(call, 0.1, 0.35, 390, 370, 0.3);
  Chirp(call, 0.75, 0.18, 400, 390, 0.22);
  Chirp(call, 1.0, 0.7, 410, 350, 0.34, 8);
  return call;
}

std::vector<float> Drops(engine::Random& dice, std::size_t size) {
  std::vector<float> drops(size);
  for (const double at : {0.1, 0.62, 1.4})
    Chirp(drops, at, 0.12, dice.Float(900, 1100), dice.Float(1500, 1900), 0.35);
  return drops;
}

std::vector<float> Thunder(engine::Random& dice, std::size_t size) {
  std::vector<float> roll = Rush(dice, size, 25, 160, 7, 0.7);
  for (std::size_t i = 0; i < size; ++i) {
    const double part = static_cast<double>(i) / static_cast<double>(size);
    // Full loudness comes after a fortieth of the length, 0.1 s of 4; halfway through, about a
    // third is left.
    roll[i] *= static_cast<float>(std::min(1.0, part * 40) * std::pow(1 - part, 1.6));
  }
  return roll;
}

Voice RushOf(double low, double high, double waves, double depth) {
  return [=](engine::Random& dice, std::size_t size) {
    return Rush(dice, size, low, high, waves, depth);
  };
}

struct Recipe {
  std::string File;
  // Birds, Crickets, Owl and Drops place their tones at fixed seconds, so a shorter length may cut
  // tones off and a longer one adds silence.
  double Seconds;
  float Peak;
  Voice Sing;
};

const std::vector<Recipe>& Recipes() {
  static const std::vector<Recipe> recipes = {
      {"wind.wav", 12, 0.35f, RushOf(120, 700, 3, 0.75)},
      {"river.wav", 8, 0.3f, RushOf(500, 3'200, 11, 0.25)},
      {"market.wav", 10, 0.22f, RushOf(180, 900, 37, 0.6)},
      {"cavern.wav", 12, 0.35f, RushOf(30, 180, 2, 0.5)},
      {"crickets.wav", 8, 0.14f, Crickets},
      {"birds.wav", 2, 0.3f, Birds},
      {"owl.wav", 2, 0.3f, Owl},
      {"drops.wav", 2, 0.3f, Drops},
      {"thunder.wav", 4, 0.9f, Thunder},
  };
  return recipes;
}

engine::Bytes Play(const Recipe& recipe) {
  // The seed is the length of the name plus 17, so river.wav and birds.wav both get 26. A new name
  // of another length changes the noise.
  engine::Random dice(recipe.File.size() + 17);
  std::vector<float> sound = recipe.Sing(dice, static_cast<std::size_t>(recipe.Seconds * Rate));
  float peak = 0;
  for (const float one : sound) peak = std::max(peak, std::fabs(one));
  // Needs a voice that isn't all silence, since it divides by the loudest sample.
  for (float& one : sound) one *= recipe.Peak / peak;
  return WavFile(Rate, sound);
}

// The headline of a night list begins with the letter B9.
constexpr std::string_view Table =
    "<1> harrow ford\r\n\"music\\maintheme_cut.ogg\"\r\n"
    "<2> day\r\n<3> \"river.wav\" 0~0\r\n<3> \"market.wav\" 0~0\r\n<3> \"birds.wav\" 8~20\r\n"
    "<1> \xB9 night\r\n<3> \"river.wav\" 0~0\r\n<3> \"crickets.wav\" 0~0\r\n<3> \"owl.wav\" "
    "14~40\r\n"
    "<1> the vale\r\n\"music\\maintheme_cut.ogg\"\r\n"
    "<2> day\r\n<3> \"wind.wav\" 0~0\r\n<3> \"birds.wav\" 6~16\r\n"
    "<1> \xB9 night\r\n<3> \"wind.wav\" 0~0\r\n<3> \"crickets.wav\" 0~0\r\n<3> \"owl.wav\" "
    "10~30\r\n"
    "<1> south meadow\r\n\"music\\maintheme_cut.ogg\"\r\n"
    "<2> day\r\n<3> \"wind.wav\" 0~0\r\n<3> \"birds.wav\" 4~12\r\n"
    "<1> \xB9 night\r\n<3> \"crickets.wav\" 0~0\r\n"
    "<1> snowgate pass\r\n\"music\\maintheme_cut.ogg\"\r\n"
    "<2> day\r\n<3> \"wind.wav\" 0~0\r\n<1> \xB9 night\r\n<3> \"wind.wav\" 0~0\r\n"
    "<1> below the barrow\r\n\"music\\maintheme_cut.ogg\"\r\n"
    "<2> day\r\n<3> \"cavern.wav\" 0~0\r\n<3> \"drops.wav\" 5~15\r\n"
    "<1> \xB9 night\r\n<3> \"cavern.wav\" 0~0\r\n<3> \"drops.wav\" 5~15\r\n";

}  // namespace

GameFiles AmbientSounds() {
  const auto table = engine::AsBytes(Table);
  GameFiles files;
  files.push_back(
      {"server_dep/dezozoru/textdata/effectenvsnd.txt", engine::Bytes(table.begin(), table.end())});
  for (const Recipe& recipe : Recipes())
    files.push_back({"prim/snd/env/" + recipe.File, Play(recipe), Place::Data});
  return files;
}

}  // namespace sample
