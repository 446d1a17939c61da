/*
 * Lists the parts of an animation for a visitor `f`, from the head through the tracks down to
 * their keys, and lets it check the values once they have been passed.
 */
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "gamedata/formats/format_reader.h"

namespace gamedata {

// A `.ban`: how bones turn and move within their parents.
struct AnimationFile {
  static constexpr std::string_view Kind = "BAN";

  struct Key {
    float Time = 0;
    engine::Quat Rotation{1, 0, 0, 0};
    engine::Vec3 Position{0};
    void Fields(auto& f) { f(Time, Rotation, Position); }
  };
  struct Track {
    std::string Bone;
    std::vector<Key> Keys;  // by time
    void Fields(auto& f) {
      f(Bone, Keys);
      // Equal times pass, and so does a track with no keys.
      f.Require(std::ranges::is_sorted(Keys, {}, &Key::Time), "its keys are out of order");
    }
  };

  std::string Name;
  float Seconds = 0;
  bool Loops = false;
  std::vector<Track> Tracks;

  void Fields(auto& f) {
    f.Head("TBAN", 1);
    f(Name, Seconds, Loops, Tracks);
    // A NaN fails too, since it compares false.
    f.Require(Seconds >= 0, "it lasts less than no time");
  }
};

}  // namespace gamedata
