#pragma once

#include <cmath>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/geometry.h"

namespace hud {

// The words that stand over somebody's head, with their widths in pixels. Kept for each head, and
// written anew only when something that they tell has changed.
struct PlateText {
  std::string Main;    // his name, or that of his stall
  std::string Second;  // his title
  std::string Below;   // his guild, or whom he belongs to
  float MainWidth = 0, SecondWidth = 0, BelowWidth = 0;
  std::size_t Told = 0;  // all that the texts depend on, as one number
};

struct PlateGauges {
  float Health = 0;
  std::optional<float> Mana;
};

// What stands over a head. Rectangles are whole pixels from the head, so that the plate moves with
// it as it is; without a width there is nothing in them.
struct Plate {
  struct Words {
    std::string_view Text;  // of the head's `PlateText`
    engine::Rect At;
    engine::Color Ink;
  };
  engine::Rect Room;  // that others keep out of; without a height there is nothing to say of him
  float Shown = 1;
  bool Keeps = false;    // its place, whoever stands nearer
  bool Watched = false;  // his own, or the player points at its bearer
  bool Bold = false;
  bool Underlined = false;
  bool OnBox = false;  // a dim one, as things on the ground have it
  Words Main, Second, Below;
  std::optional<PlateGauges> Gauges;
  engine::Rect GaugesAt;
  // Beside the name, to the left and to the right of it.
  std::string Flag;      // of a country, in two letters
  std::uint8_t Job = 0;  // 1 trader, 2 thief, 3 hunter
  bool PartyMark = false, BeginnerMark = false;
  std::uint8_t State = 0;
  std::string_view FortressMark;  // a picture above all
  engine::Rect FortressMarkAt;
  int Countdown = 0;  // seconds
  engine::Rect CountdownAt;
};

// Halves go to the same side everywhere: a plate looks the same wherever its head is.
inline float ToPixel(float place) {
  return std::floor(place + 0.5f);
}

}  // namespace hud
