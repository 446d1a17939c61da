#pragma once

#include <cstdint>

#include "net/records/fields.h"

namespace net {

// A point as the servers name it: a region and units from its corner, in a dungeon from the
// dungeon's own origin. Travels without fractions.
struct Place {
  std::uint16_t Region = 0;
  float X = 0, Y = 0, Z = 0;

  bool InDungeon() const { return Region & 0x8000; }
  bool operator==(const Place&) const = default;
  void Fields(auto& f) {
    f("Region", Region);
    f.Whole("X", X, InDungeon());
    f.Whole("Y", Y, InDungeon());
    f.Whole("Z", Z, InDungeon());
  }
};

// The same with fractions.
struct PlaceF : Place {
  PlaceF() = default;
  PlaceF(const Place& place) : Place(place) {}
  void Fields(auto& f) {
    f("Region", Region);
    f("X", X);
    f("Y", Y);
    f("Z", Z);
  }
};

}  // namespace net
