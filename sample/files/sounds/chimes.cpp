/*
 * Builds short signals by adding up struck notes, and writes the table rows that tie events to
 * them. Chimes walks the fixed list: a chime with an event gets a row at the end of the caller's
 * table, and every chime becomes a WAV file. Play finds the length from the notes themselves, so a
 * longer tune needs no other change.
 */
#include "sample/files/sounds/chimes.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <numbers>
#include <string_view>
#include <vector>

#include "sample/files/sounds/wav_file.h"

namespace sample {
namespace {

constexpr int Rate = 22'050;

struct Note {
  float At, Pitch, Length;  // seconds, Hz; length 0: none
};
struct Chime {
  // The event holds six fields parted by tabs: category, event and four keys. One more or less
  // would shift the columns after it.
  std::string_view Event, File;  // with category and keys; none: asked for by its file alone
  int Volume;                    // %
  // Notes left out are all zeros; a length of 0 gives no samples, so Play never divides by it.
  Note Notes[6];
};
constexpr Chime All[] = {
    {"UI\tSND_LEVUP\t-\tCHINESS\t-\t-",
     "level_up.wav",
     100,
     {{0, 392, 0.9f},
      {0.1f, 494, 0.9f},
      {0.2f, 587, 0.9f},
      {0.32f, 784, 1.5f},
      {0.36f, 988, 1.5f},
      {0.4f, 1175, 1.5f}}},
    {"UI\tSND_REVIVE\t-\t-\t-\t-",
     "revive.wav",
     90,
     {{0, 294, 1}, {0.16f, 440, 1}, {0.32f, 587, 1.3f}}},
    {"UI\tSND_QUEST\t-\t-\t-\t-", "quest.wav", 80, {{0, 587, 0.5f}, {0.12f, 880, 0.8f}}},
    {"UI\tSND_QUEST_END\t-\t-\t-\t-",
     "quest_end.wav",
     90,
     {{0, 440, 0.6f}, {0.12f, 587, 0.6f}, {0.24f, 740, 0.7f}, {0.38f, 880, 1.4f}}},
    {"UI\tSND_COS_SUMMON\t-\t-\t-\t-",
     "pet_comes.wav",
     80,
     {{0, 784, 0.3f}, {0.09f, 1047, 0.3f}, {0.18f, 1319, 0.5f}}},
    {"UI\tSND_SETITEM_ACTIVE\t-\t-\t-\t-",
     "set_worn.wav",
     80,
     {{0, 523, 0.9f}, {0.03f, 784, 0.9f}, {0.06f, 1175, 1}}},
    {"UI\tSND_SETITEM_DEACTIVE\t-\t-\t-\t-",
     "set_taken_off.wav",
     75,
     {{0, 784, 0.5f}, {0.1f, 523, 0.7f}}},
    {"PLAYER\tSND_ACTIVATE\tAWAKEN\t-\t-\t-",
     "awakens.wav",
     85,
     {{0, 196, 1.6f}, {0.3f, 294, 1.4f}, {0.6f, 392, 1.2f}, {0.9f, 494, 1.2f}}},
    {"", "alarm_sound.wav", 0, {{0, 880, 0.22f}, {0.16f, 659, 0.3f}}},
    {"", "buf_disappear.wav", 0, {{0, 587, 0.35f}, {0.09f, 440, 0.45f}}},
};

std::vector<float> Play(const Chime& chime) {
  float length = 0;
  // The latest end counts, which need not be the last note's. For level_up.wav it is 0.4 + 1.5 =
  // 1.9 s.
  for (const Note& note : chime.Notes) length = std::max(length, note.At + note.Length);
  std::vector<float> samples(static_cast<std::size_t>(length * Rate));
  for (const Note& note : chime.Notes) {
    const auto first = static_cast<std::size_t>(note.At * Rate);
    const auto count = static_cast<std::size_t>(note.Length * Rate);
    for (std::size_t i = 0; i < count && first + i < samples.size(); ++i) {
      const float time = static_cast<float>(i) / Rate;
      const float turn = 2 * std::numbers::pi_v<float> * note.Pitch * time;
      // The note is at full strength after 1/300 s, which softens the click of its start, and then
      // decays by its own length, not by fixed seconds.
      const float strike = std::min(1.0f, time * 300) * std::exp(-5 * time / note.Length);
      const float rest = 1 - time / note.Length;  // ends in silence
      // One note reaches at most 0.2 * 1.47 = 0.294. Nothing scales the sum later, so this factor
      // is what leaves room for notes that ring together.
      samples[first + i] +=
          0.2f * strike * rest *
          (std::sin(turn) + 0.35f * std::sin(2 * turn) + 0.12f * std::sin(5.4f * turn));
    }
  }
  return samples;
}

}  // namespace

GameFiles Chimes(std::string& table) {
  GameFiles files;
  for (const Chime& chime : All) {
    if (!chime.Event.empty())
      table += fmt::format("1\t{}\t0\tui\\\t{}\t{}\r\n", chime.Event, chime.File, chime.Volume);
    files.push_back(
        {"prim/snd/ui/" + std::string(chime.File), WavFile(Rate, Play(chime)), Place::Data});
  }
  return files;
}

}  // namespace sample
