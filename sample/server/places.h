#pragma once

#include "net/records/places.h"
#include "sample/files/world/town_plan.h"

namespace sample {

inline const net::PlaceF TownSquare = net::Place{0x61A8, 820, 0, 680};
// Where a character begins: on the quay, with the town before him when he looks west.
inline const net::PlaceF Arrival =
    net::Place{0x61A8, static_cast<float>(EntryX), 0, static_cast<float>(EntryZ)};
inline constexpr std::uint16_t West = 0x8000;

}  // namespace sample
