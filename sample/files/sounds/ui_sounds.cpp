/*
 * Makes the sounds of windows, items and steps, and puts together the whole table of sound events.
 * Play mixes dulled noise with a gliding tone for each recipe. UiSounds starts the table with its
 * heading, adds its own rows, then lets Chimes and FightSounds append theirs to the same string.
 * The table becomes a file only after that, so a new source of rows has to be called before the
 * text is turned into bytes.
 */
#include "sample/files/sounds/ui_sounds.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <numbers>

#include "engine/core/random.h"
#include "sample/files/sounds/chimes.h"
#include "sample/files/sounds/fight_sounds.h"
#include "sample/files/sounds/wav_file.h"

namespace sample {
namespace {

constexpr int Rate = 22'050;
const std::string Table = "server_dep/dezozoru/textdata/effectsound.txt";

// A rustle of paper over a struck tone; times in seconds.
struct Recipe {
  std::string_view Event, File;
  int Volume;  // %
  float Length;
  float Paper, Softness;   // loudness of the rustle, and how dull it is, 0 to 1
  float Tone, Pitch, End;  // loudness of the tone, and its Hz at the beginning and the end
  // Stands last so that recipes for the UI can leave it out. Recipes for steps and worn things
  // ignore it, as their rows write the category themselves.
  std::string_view Category = "UI";
};
constexpr Recipe Sounds[] = {
    {"SND_WINDOW_OPEN", "window_open.wav", 70, 0.22f, 0.5f, 0.55f, 0.12f, 240, 330},
    {"SND_WINDOW_CLOSE", "window_close.wav", 70, 0.18f, 0.5f, 0.75f, 0.12f, 300, 200},
    {"SND_ERROR", "error.wav", 80, 0.26f, 0.1f, 0.8f, 0.5f, 170, 140},
    {"SND_EQDANGER", "wears_out.wav", 80, 0.3f, 0.6f, 0.3f, 0.35f, 320, 180},
    {"SND_EQBREAK", "breaks.wav", 90, 0.5f, 0.8f, 0.2f, 0.5f, 260, 90},
    {"SND_REPAIR", "mended.wav", 80, 0.4f, 0.3f, 0.2f, 0.4f, 620, 760},
    {"SND_DROPITEM", "drop_item.wav", 80, 0.2f, 0.5f, 0.85f, 0.4f, 190, 110, "ITEM"},
    {"SND_HYANGET", "hyanget.wav", 70, 0.4f, 0.15f, 0.8f, 0.4f, 520, 880},
    {"SND_POTION", "potion.wav", 80, 0.34f, 0.35f, 0.9f, 0.4f, 260, 520, "ITEM"},
};

// Cloth rustles, iron rings; each for some kinds of what is worn.
constexpr Recipe ClothWorn{"", "wear_cloth.wav", 80, 0.26f, 0.8f, 0.7f, 0.05f, 160, 120};
constexpr Recipe IronWorn{"", "wear_iron.wav", 75, 0.38f, 0.35f, 0.25f, 0.3f, 880, 700};
// Many kinds point to one recipe, so a change to IronWorn is heard for all six kinds that use it.
constexpr std::pair<std::string_view, const Recipe*> Worn[] = {
    {"CLOTHES", &ClothWorn}, {"LIGHT", &ClothWorn}, {"BOW", &ClothWorn},
    {"HEAVY", &IronWorn},    {"SHIELD", &IronWorn}, {"ACCESSORY", &IronWorn},
    {"SWORD", &IronWorn},    {"BLADE", &IronWorn},  {"SPEAR", &IronWorn}};

// What feet meet, by the kind of the ground.
constexpr Recipe SoftStep{"", "step_soft.wav", 16, 0.1f, 0.7f, 0.8f, 0.1f, 110, 70};
constexpr Recipe HardStep{"", "step_hard.wav", 14, 0.07f, 0.6f, 0.35f, 0.2f, 210, 120};
constexpr std::pair<std::string_view, const Recipe*> Grounds[] = {
    {"FIELD", &SoftStep}, {"ROAD", &SoftStep}, {"SAND", &SoftStep},
    {"SNOW", &SoftStep},  {"ROCK", &HardStep}, {"STONE", &HardStep}};

std::vector<float> Play(const Recipe& sound) {
  std::vector<float> samples(static_cast<std::size_t>(sound.Length * Rate));
  // The length is the seed: mended.wav and hyanget.wav, both 0.4 s, rustle with the same noise and
  // differ by softness, tone and loudness.
  engine::Random dice(samples.size());
  float dull = 0, turn = 0;
  for (std::size_t i = 0; i < samples.size(); ++i) {
    const float way = static_cast<float>(i) / static_cast<float>(samples.size());
    // Rises within the first thirtieth, about 10 ms of 0.3 s, to avoid a click, and fades by the
    // square: halfway, a quarter is left.
    const float begin = std::min(1.0f, way * 30), fade = (1 - way) * (1 - way);
    // The share of the new noise taken in: 0.505 at a softness of 0.55. The factor 0.9 keeps it at
    // 0.1 for a softness of 1, where the rustle would otherwise vanish.
    dull += (dice.Float(-1, 1) - dull) * (1 - sound.Softness * 0.9f);
    turn += std::lerp(sound.Pitch, sound.End, way) / Rate;
    const float tone = std::sin(2 * std::numbers::pi_v<float> * turn);
    samples[i] = begin * fade * (sound.Paper * dull + sound.Tone * tone);
  }
  return samples;
}

}  // namespace

GameFiles UiSounds() {
  GameFiles files;
  std::string table = "//\tcategory\tevent\tkey\tkey\tkey\tkey\tskip\tfolder\tfile\tvolume\r\n";
  for (const Recipe& sound : Sounds) {
    table += fmt::format("1\t{}\t{}\t-\t-\t-\t-\t0\tui\\\t{}\t{}\r\n", sound.Category, sound.Event,
                         sound.File, sound.Volume);
    files.push_back(
        {"prim/snd/ui/" + std::string(sound.File), WavFile(Rate, Play(sound)), Place::Data});
  }
  // Both walking events get a row for each ground, twelve rows in all for two files.
  for (const auto& [ground, step] : Grounds)
    for (const char* event : {"SND_WALK1", "SND_WALK2"})
      table += fmt::format("1\tPLAYER\t{}\t-\tFIELD\t{}\t-\t0\tui\\\t{}\t{}\r\n", event, ground,
                           step->File, step->Volume);
  for (const auto& [kind, sound] : Worn)
    table += fmt::format("1\tITEM\tSND_EQUIP\t-\t{}\t-\t-\t0\tui\\\t{}\t{}\r\n", kind, sound->File,
                         sound->Volume);
  // Shared recipes are written here, once each, since the loops above name them in several rows.
  for (const Recipe* sound : {&SoftStep, &HardStep, &ClothWorn, &IronWorn})
    files.push_back(
        {"prim/snd/ui/" + std::string(sound->File), WavFile(Rate, Play(*sound)), Place::Data});
  // Each call also appends to the table, so both must come before its bytes are taken below.
  for (GameFile& chime : Chimes(table)) files.push_back(std::move(chime));
  for (GameFile& sound : FightSounds(table)) files.push_back(std::move(sound));
  const auto text = engine::AsBytes(table);
  // Copies the text, so the file doesn't depend on the local string.
  engine::Bytes bytes(text.begin(), text.end());
  files.push_back({Table, std::move(bytes)});
  return files;
}

}  // namespace sample
