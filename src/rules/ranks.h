#pragma once

#include <cstdint>

#include "gamedata/tables/object_row.h"

// Some of a kind of monsters are more than the others.
namespace rules {

// In percent of what its kind has, does, leaves and measures.
struct Rank {
  int Health = 100, Strength = 100, Reward = 100, Size = 100;
};

// By the rarity byte that it is shown with. The tables of a kind that is rare as a whole say
// already how strong it is.
constexpr Rank RankOf(const gamedata::ObjectRow& kind, std::uint8_t rarity) {
  if (rarity == kind.Class) return {};
  switch (rarity & 0xF) {
    case 1:
      return {200, 115, 250, 125};  // champion
    case 3:
      return {2'000, 200, 3'000, 180};  // unique
    case 4:
      return {500, 140, 700, 165};  // giant
    case 5:
    case 6:
      return {800, 160, 1'200, 145};  // elite
    case 7:
      return {150, 110, 180, 110};  // strong
    default:
      return {};
  }
}

}  // namespace rules
