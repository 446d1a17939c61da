#pragma once

#include "realm/desk/timetable.h"

namespace realm {

// Kept with whoever has struck somebody or been struck: so long the fight counts.
struct LastFight {
  static constexpr std::chrono::seconds Pause{5};
  Time Until{};
};

// Kept with whoever has lost health, by whatever it was: so long he finds no rest.
struct LastPain {
  static constexpr std::chrono::seconds Pause{10};
  Time Until{};
};

}  // namespace realm
