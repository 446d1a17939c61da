#include "sample/files/sounds/music.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <span>
#include <string_view>
#include <utility>

#include "sample/files/sounds/ogg_file.h"

namespace sample {
namespace {

constexpr int Rate = 32'000;

// Six beats: what the left hand plays, in half tones above `Ground`, and the tune, a letter a beat.
// "." lets the string ring; capitals lie an octave higher, "b" is the flat one.
struct Bar {
  std::array<int, 4> Chord;  // its lowest string first
  std::string_view Tune;
};
constexpr std::array<int, 4> Dm{0, 7, 12, 15}, F{3, 10, 15, 19}, C{-2, 5, 10, 14}, Bb{-4, 3, 8, 12},
    Gm{5, 12, 17, 20}, Am{-5, 2, 7, 10};
constexpr double Ground = 146.83;  // Hz: D

constexpr Bar Vale[] = {
    {Dm, "a..f.."}, {F, "a..C.."},  {C, "g..e.."},  {Dm, "f.e.d."}, {Bb, "d..f.."}, {F, "a..f.."},
    {Am, "e..g.."}, {Dm, "f....."}, {Dm, "D..C.."}, {F, "a..f.."},  {Gm, "b..a.."}, {C, "g..e.."},
    {Bb, "f..d.."}, {F, "c..f.."},  {Am, "e.d.c."}, {Dm, "d....."},
};

struct Track {
  std::string_view Name;
  std::span<const Bar> Bars;
  double Beat;  // seconds
};
constexpr Track Tracks[] = {{"maintheme_cut", Vale, 0.3}};

double PitchOf(char letter) {
  constexpr std::string_view Letters = "cdefgab";
  constexpr int Steps[] = {-2, 0, 2, 3, 5, 7, 8};
  const bool high = letter < 'a';
  const auto place = Letters.find(high ? static_cast<char>(letter - 'A' + 'a') : letter);
  return Ground * std::exp2((Steps[place] + (high ? 24 : 12)) / 12.0);
}

// What rings beyond the end is heard at the beginning.
class Harp {
 public:
  explicit Harp(std::size_t size)
      : sound_{Rate, std::vector<float>(size), std::vector<float>(size)} {}

  void Pluck(double second, double pitch, double loudness) {
    constexpr double Ring = 2.2;  // seconds
    constexpr int Overtones = 5;
    // Low strings stand on the left.
    const double side = std::clamp(0.5 + std::log2(pitch / 440) * 0.16, 0.2, 0.8);
    const auto from = static_cast<std::size_t>(second * Rate);
    for (int tone = 1; tone <= Overtones; ++tone) {
      const double turn = 2 * std::numbers::pi * pitch * tone / Rate;
      const double fade = std::exp(-(1.1 + 0.9 * tone) / Rate);
      const double next = 2 * fade * std::cos(turn), last = -fade * fade;
      double before = 0, now = loudness * std::pow(tone, -1.5) * std::sin(turn);
      for (std::size_t i = 0; i < static_cast<std::size_t>(Ring * Rate); ++i) {
        const std::size_t at = (from + i) % sound_.Left.size();
        sound_.Left[at] += static_cast<float>(now * (1 - side));
        sound_.Right[at] += static_cast<float>(now * side);
        before = std::exchange(now, next * now + last * before);
      }
    }
  }

  // The hall: each side hears the other one a little later.
  StereoSound InHall() && {
    constexpr double Echo = 0.28, LeftDelay = 0.113, RightDelay = 0.149;
    const std::size_t size = sound_.Left.size();
    const auto behind = [size](std::size_t at, double seconds) {
      return (at + size - static_cast<std::size_t>(seconds * Rate)) % size;
    };
    const StereoSound dry = sound_;
    for (std::size_t i = 0; i < 2 * size; ++i) {  // the second round hears the first one's end
      const std::size_t at = i % size;
      sound_.Left[at] =
          dry.Left[at] + static_cast<float>(Echo) * sound_.Right[behind(at, LeftDelay)];
      sound_.Right[at] =
          dry.Right[at] + static_cast<float>(Echo) * sound_.Left[behind(at, RightDelay)];
    }
    return std::move(sound_);
  }

 private:
  StereoSound sound_;
};

StereoSound Play(const Track& track) {
  constexpr int Beats = 6;
  constexpr int LeftHand[Beats] = {0, 1, 2, 3, 2, 1};
  Harp harp(static_cast<std::size_t>(track.Beat * Beats * Rate) * track.Bars.size());
  double now = 0;
  for (const Bar& bar : track.Bars)
    for (int beat = 0; beat < Beats; ++beat, now += track.Beat) {
      harp.Pluck(now, Ground * std::exp2(bar.Chord[LeftHand[beat]] / 12.0), beat == 0 ? 0.3 : 0.16);
      if (bar.Tune[beat] != '.') harp.Pluck(now, PitchOf(bar.Tune[beat]), 0.34);
    }
  return std::move(harp).InHall();
}

}  // namespace

GameFiles MusicTracks() {
  GameFiles files;
  for (const Track& track : Tracks)
    files.push_back({std::string(track.Name) + ".ogg", OggFile(Play(track)), Place::Music});
  return files;
}

}  // namespace sample
