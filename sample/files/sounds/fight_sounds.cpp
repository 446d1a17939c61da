/*
 * Synthesizes blows, swings and cries from noise, sine waves and resonant filters, and writes the
 * table rows that say who makes them and when. FightSounds drives a Writer: File evens out a sound
 * and stores it as WAV, while Row appends to the caller's table at once. The two meet only in the
 * file name, so each name given to Row needs a File call with the same name. Several figures and
 * weapons share one file, which is therefore made once and named in many rows.
 */
#include "sample/files/sounds/fight_sounds.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <numbers>
#include <string_view>
#include <vector>

#include "engine/core/random.h"
#include "sample/files/sounds/wav_file.h"

namespace sample {
namespace {

constexpr int Rate = 22'050;
constexpr double Turn = 2 * std::numbers::pi;

using Samples = std::vector<float>;

Samples Silence(double seconds) {
  return Samples(static_cast<std::size_t>(seconds * Rate));
}
// Runs from 0 to just under 1 over the sound. It divides by the size, so it is for use inside
// loops over a sound that has samples.
double PartOf(const Samples& sound, std::size_t at) {
  return static_cast<double>(at) / static_cast<double>(sound.size());
}

// Lets only pitches around one pass, as mouths, blades and air do.
class Resonance {
 public:
  // A filter that feeds its last two results back. The wider the band, the faster it forgets: r is
  // about 0.987 for 90 Hz and 0.931 for 500 Hz, and stays below 1 for a positive width, so the
  // ringing dies out. Pitch may change with every sample, but the state belongs to one sound and
  // one band.
  float Pass(float in, double pitch, double wide) {
    const double r = std::exp(-std::numbers::pi * wide / Rate);
    const double out = in * (1 - r) + 2 * r * std::cos(Turn * pitch / Rate) * last_ - r * r * old_;
    // The older result has to be taken over before the newer one is replaced.
    old_ = last_;
    last_ = out;
    return static_cast<float>(out);
  }

 private:
  double last_ = 0, old_ = 0;
};

// Air that something quick goes through: its pitch rises and falls with the speed.
Samples Swish(double seconds, double pitch, int seed) {
  Samples sound = Silence(seconds);
  engine::Random dice(static_cast<std::uint64_t>(seed));
  Resonance air;
  for (std::size_t i = 0; i < sound.size(); ++i) {
    // The power moves the quickest moment forward, to about 37% of the sound. At a pitch of 1500
    // Hz the band climbs from 600 to 1950 Hz there and falls back.
    const double quick = std::sin(std::numbers::pi * std::pow(PartOf(sound, i), 0.7));
    sound[i] = air.Pass(dice.Float(-1, 1), pitch * (0.4 + 0.9 * quick), pitch * 0.35) *
               static_cast<float>(quick * quick * 6);
  }
  return sound;
}

// Fields left out of a braced list are zero, save Seconds, so a block without Low has no thud at
// all.
struct Blow {
  double Low;    // Hz of its weight; 0: none
  double Crack;  // how sharp it is, 0 to 1
  double Ring;   // Hz of metal; 0: none
  double Seconds = 0.3;
};
Samples Struck(const Blow& blow, int seed) {
  Samples sound = Silence(blow.Seconds);
  engine::Random dice(static_cast<std::uint64_t>(seed));
  Resonance flesh;
  double turn = 0;
  // Uneven multiples sound like metal rather than a string. The highest must stay below half of
  // Rate: 1900 Hz * 5.4 is 10,260 of 11,025 Hz, so Ring has little room above that.
  constexpr double Partials[] = {1, 2.76, 4.1, 5.4};
  for (std::size_t i = 0; i < sound.size(); ++i) {
    const double time = static_cast<double>(i) / Rate;
    const double noise = dice.Float(-1, 1);
    // The thud drops quickly from 1.35 to 0.55 times Low, for 95 Hz from about 128 to 52. The
    // phase is summed up so that the falling pitch doesn't tear the wave.
    turn += blow.Low * (0.55 + 0.8 * std::exp(-time * 26)) / Rate;
    double out = blow.Low > 0 ? 0.9 * std::sin(Turn * turn) * std::exp(-time * 17) : 0;
    out += 1.6 * flesh.Pass(static_cast<float>(noise), 420, 500) * std::exp(-time * 34);
    out += blow.Crack * noise * std::exp(-time * 75);
    if (blow.Ring > 0)
      for (const double partial : Partials)
        out += 0.16 * std::sin(Turn * blow.Ring * partial * time) *
               std::exp(-time * (6 + 4 * partial));
    // Fades out over the last twelfth, 25 ms of 0.3 s, because a ringing blow is still sounding
    // when the buffer ends.
    sound[i] = static_cast<float>(out * std::min(1.0, (1 - PartOf(sound, i)) * 12));
  }
  return sound;
}

// A throat of this pitch, with a mouth that opens and closes.
struct Voice {
  double Pitch, Falls;  // Hz; to which part of it, at its end
  double Mouth[2];      // Hz of the two strongest tones above it
  double Rough = 0.1;   // breath, 0 to 1
  double Trembles = 0;  // times a second
  double Seconds = 0.35;
};
Samples Cry(const Voice& voice, int seed) {
  Samples sound = Silence(voice.Seconds);
  engine::Random dice(static_cast<std::uint64_t>(seed));
  Resonance low, high;
  double turn = 0;
  for (std::size_t i = 0; i < sound.size(); ++i) {
    const double part = PartOf(sound, i), time = static_cast<double>(i) / Rate;
    const double tremble = voice.Trembles > 0 ? std::sin(Turn * voice.Trembles * time) : 0;
    // Squaring the part leaves the pitch nearly still at first and bends it towards the end;
    // trembling moves it by up to 4% either way.
    turn += voice.Pitch * std::lerp(1.0, voice.Falls, part * part) * (1 + 0.04 * tremble) / Rate;
    // Falls from 1 to -1 within each turn and jumps back. That sharp edge is full of overtones,
    // which the mouth needs to have something to filter.
    const double throat = 1 - 2 * std::pow(std::fmod(turn, 1.0), 0.4);
    const auto air =
        static_cast<float>(std::lerp(throat, static_cast<double>(dice.Float(-1, 1)), voice.Rough));
    const double open = std::sin(std::numbers::pi * std::pow(part, 0.55));
    // Only the lower tone follows the opening mouth, from 0.8 to 1.05 of its value: 700 Hz moves
    // between 560 and 735. The two bands need a Resonance each, as each keeps its own past.
    const float mouth = low.Pass(air, voice.Mouth[0] * (0.8 + 0.25 * open), 90) +
                        0.6f * high.Pass(air, voice.Mouth[1], 140);
    sound[i] = mouth * static_cast<float>(open * (1 + 0.45 * tremble) * 4);
  }
  return sound;
}

void Louder(Samples& sound, float peak) {
  // Starting above zero keeps silence silent instead of dividing by zero. Otherwise the loudest
  // sample lands on the peak: from 2 to 0.8, all are multiplied by 0.4.
  float most = 0.001f;
  for (const float one : sound) most = std::max(most, std::fabs(one));
  for (float& one : sound) one *= peak / most;
}

// Who cries how: a moan, a shout, and the last one.
struct Throat {
  std::string_view File;
  // The moan is the base voice; the shout and the dying cry are derived from it.
  Voice Moans;
  std::vector<std::string_view> Of;  // codes of objects
};
const std::vector<Throat>& Throats() {
  static const std::vector<Throat> all = {
      {"ram",
       {.Pitch = 210,
        .Falls = 0.8,
        .Mouth = {620, 1500},
        .Rough = 0.12,
        .Trembles = 13,
        .Seconds = 0.5},
       {"MOB_CH_MANGNYANG", "MOB_CH_MANGNYANG_STRONG", "MOB_CH_MANGNYANG_UNIQUE"}},
      {"hopper",
       {.Pitch = 1350, .Falls = 1.5, .Mouth = {1500, 3000}, .Rough = 0.05, .Seconds = 0.14},
       {"MOB_CH_REEDHOPPER"}},
      {"crow",
       {.Pitch = 430,
        .Falls = 0.75,
        .Mouth = {1150, 2300},
        .Rough = 0.45,
        .Trembles = 38,
        .Seconds = 0.32},
       {"MOB_CH_MARSHCROW"}},
      {"robber",
       {.Pitch = 118, .Falls = 0.72, .Mouth = {640, 1080}, .Rough = 0.25, .Seconds = 0.3},
       {"MOB_CH_TOLLMAN", "MOB_CH_TOLLRIDER", "MOB_CH_OUTRIDER"}},
      {"straw",
       {.Pitch = 70,
        .Falls = 0.6,
        .Mouth = {380, 2600},
        .Rough = 0.75,
        .Trembles = 22,
        .Seconds = 0.5},
       {"MOB_CH_SCARECROW", "MOB_CH_TOMBSTONE"}}};
  return all;
}

// Figures of one sex share a throat.
constexpr std::string_view Men[] = {"ADVENTURER", "BOGY",        "FIGHTER",  "MERCHANT",  "MONK",
                                    "MONKEY",     "NECROMANCER", "NOBLEBOY", "PERFORMER", "PRIEST",
                                    "SCHOLAR",    "TATTOO",      "WARRIOR"};
constexpr std::string_view Women[] = {
    "ADVENTURER", "ASSASSIN",     "BOGY",         "FIGHTER",   "FOX",     "KANGSI", "KISAENG",
    "MERCHANT",   "NECROMANCERB", "NECROMANCERW", "NOBLEGIRL", "SCHOLAR", "WARRIOR"};
constexpr Voice Man{
    .Pitch = 138, .Falls = 0.75, .Mouth = {700, 1150}, .Rough = 0.15, .Seconds = 0.26};
constexpr Voice Woman{
    .Pitch = 262, .Falls = 0.8, .Mouth = {820, 1400}, .Rough = 0.14, .Seconds = 0.24};

// Works on a copy, so the base voice stays as it was. The man goes from 138 to 172.5 Hz and now
// ends a tenth higher instead of lower.
Voice Shouting(Voice voice) {
  voice.Pitch *= 1.25;
  voice.Falls = 1.1;
  return voice;
}
Voice Dying(Voice voice) {
  voice.Falls *= 0.6;
  voice.Rough = std::min(0.8, voice.Rough + 0.15);
  voice.Seconds *= 2.6;
  return voice;
}

// Keeps a reference to the table, which must outlive the writer, and gathers the files until Take.
class Writer {
 public:
  explicit Writer(std::string& table) : table_(table) {}

  // Keys has to hold exactly four fields parted by tabs, with "-" for an empty one; the file is
  // named without its ending.
  void Row(std::string_view category, std::string_view event, std::string_view keys,
           std::string_view file, int volume, int skip = 0) {
    table_ += fmt::format("1\t{}\t{}\t{}\t{}\tfight\\\t{}.wav\t{}\r\n", category, event, keys, skip,
                          file, volume);
  }
  // Takes the sound by value because Louder changes it in place.
  void File(std::string_view name, Samples sound, float peak = 0.8f) {
    Louder(sound, peak);
    files_.push_back(
        {fmt::format("prim/snd/fight/{}.wav", name), WavFile(Rate, sound), Place::Data});
  }
  void Throat(std::string_view name, const Voice& voice) {
    // Seeds come from the pitch, so the three cries of a throat draw different noise, 138 to 140
    // for the man, and do so again on each run.
    const int seed = static_cast<int>(voice.Pitch);
    File(fmt::format("{}_moan", name), Cry(voice, seed));
    File(fmt::format("{}_shout", name), Cry(Shouting(voice), seed + 1));
    File(fmt::format("{}_death", name), Cry(Dying(voice), seed + 2));
  }
  // A cry comes with every second or third blow: nobody is heard all the time.
  void VoiceOf(std::string_view category, std::string_view name) {
    Row(category, "VOC_MOAN", "-\tNORMAL\t-\t-", fmt::format("{}_moan", name), 55, 1);
    // The same moan as for a normal hit, only louder and with no skip.
    Row(category, "VOC_MOAN", "-\tCRITYCAL\t-\t-", fmt::format("{}_moan", name), 75);
    Row(category, "VOC_SHOUT1", "-\t-\t-\t-", fmt::format("{}_shout", name), 50, 2);
    Row(category, "VOC_DEATH", "-\t-\t-\t-", fmt::format("{}_death", name), 80);
    for (const std::string_view skill :
         {"SKILL_PUNCH_01", "SKILL_MOB_HEAVY_BLOW_01", "SKILL_MOB_ROBBER_THROW_01"})
      Row(category, "SND_DMG", fmt::format("{}\t-\t-\t-", skill), "blow_fist", 70);
  }
  // Moves the files out, so it comes last.
  GameFiles Take() { return std::move(files_); }

 private:
  std::string& table_;
  GameFiles files_;
};

}  // namespace

GameFiles FightSounds(std::string& table) {
  Writer to(table);
  to.File("blow_fist", Struck({.Low = 95, .Crack = 0.2}, 3));
  to.File("blow_blade", Struck({.Low = 120, .Crack = 0.7, .Ring = 1900}, 5));
  to.File("blow_pole", Struck({.Low = 105, .Crack = 0.6, .Ring = 900}, 7));
  to.File("blow_arrow", Struck({.Low = 150, .Crack = 0.9, .Seconds = 0.18}, 9));
  to.File("blow_magic", Struck({.Low = 60, .Crack = 0.3, .Ring = 520, .Seconds = 0.6}, 11));
  to.File("blow_heavy", Struck({.Low = 62, .Crack = 0.9, .Ring = 1500, .Seconds = 0.55}, 13));
  to.File("block", Struck({.Crack = 0.5, .Ring = 1250, .Seconds = 0.5}, 15));
  to.File("swing_fist", Swish(0.16, 500, 17), 0.5f);
  to.File("swing_blade", Swish(0.24, 1500, 19), 0.5f);
  to.File("swing_pole", Swish(0.32, 800, 21), 0.5f);
  to.File("swing_bow", Struck({.Low = 190, .Crack = 0.4, .Seconds = 0.16}, 23), 0.5f);

  // Blow and Swing are the ends of file names made above: DAGGER uses blow_blade and swing_fist.
  const struct {
    std::string_view Weapon, Blow, Swing;
  } weapons[] = {
      {"PUNCH", "fist", "fist"},     {"SWORD", "blade", "blade"}, {"BLADE", "blade", "blade"},
      {"EUSWORD", "blade", "blade"}, {"TSWORD", "blade", "pole"}, {"DUELAXE", "blade", "blade"},
      {"DAGGER", "blade", "fist"},   {"SPEAR", "pole", "pole"},   {"BOW", "arrow", "bow"},
      {"CROSSBOW", "arrow", "bow"},  {"WAND", "magic", "fist"},   {"STAFF", "magic", "pole"},
      {"HARP", "magic", "fist"}};
  for (const auto& [weapon, blow, swing] : weapons) {
    to.Row("PLAYER", "SND_DMG", fmt::format("-\t{}\t-\tNORMAL", weapon),
           fmt::format("blow_{}", blow), 75);
    to.Row("PLAYER", "SND_SWING1", fmt::format("-\t{}\t-\t-", weapon),
           fmt::format("swing_{}", swing), 45);
  }
  for (const std::string_view berserk : {"-", "HWAN"})
    to.Row("PLAYER", "SND_CRIDMG", fmt::format("-\t{}\t-\t-", berserk), "blow_heavy", 90);
  to.Row("PLAYER", "SND_DMG", "-\tHWAN\t-\t-", "blow_heavy", 80);
  for (const std::string_view kind : {"NORMAL", "CRITYCAL"})
    to.Row("PLAYER", "SND_BLOCKING", fmt::format("-\t-\t{}\t-", kind), "block", 80);

  for (const Throat& throat : Throats()) {
    // The three cries are made once for each throat, outside the loop over its codes, or the same
    // files would be stored again for every code.
    to.Throat(throat.File, throat.Moans);
    for (const std::string_view code : throat.Of) to.VoiceOf(code, throat.File);
  }
  to.Throat("man", Man);
  to.Throat("woman", Woman);
  for (const std::string_view figure : Men)
    to.VoiceOf(fmt::format("CHAR_CH_MAN_{}", figure), "man");
  for (const std::string_view figure : Women)
    to.VoiceOf(fmt::format("CHAR_CH_WOMAN_{}", figure), "woman");
  return to.Take();
}

}  // namespace sample
