#pragma once

#include <array>
#include <cstdint>

namespace world {

// What a body can be told to do. Numbers from 100 on are the motions of skills.
enum class ClipId : std::int32_t {
  None = -1,
  Stand = 0,
  Idle = 1,
  Attack = 2,
  Hit = 3,
  Death = 4,
  SecondAttack = 5,
  ViewerStand = 6,
  Walk = 7,  // or fly
  Run = 8,
  SitDown = 13,
  Seated = 14,
  StandUp = 15,
  Fall = 62,
  Lie = 63,
  KnockedBack = 64,
  GetUp = 65,
  Down = 79,
  Stall = 80,  // seated
};

// How long one body takes for a clip, and when it strikes on the way; seconds.
struct ClipTimes {
  static constexpr int MostHits = 16;

  float Length = 0;
  std::array<float, MostHits> Hits{};
  int HitCount = 0;
};

}  // namespace world
