#pragma once

#include <cstdint>
#include <optional>

#include "net/records/places.h"

namespace realm {

class Order;

// One point for every region together, and back.
struct WorldPoint {
  float X = 0, Y = 0, Z = 0;
  std::uint16_t Dungeon = 0;  // the one that it lies in
};
WorldPoint ToWorld(const net::Place& place);
net::Place ToPlace(const WorldPoint& point);
net::Place PlaceOnMap(float x, float y);  // as players read it
// As an order names it: "6600 1052" on the map, "32769 10 0 20" in a dungeon; none: it names none.
std::optional<net::Place> PlaceIn(const Order& order);
net::Place Aside(const net::Place& from, float east, float north);

// Without the height; without end between a dungeon and anywhere else.
float Distance(const WorldPoint& from, const WorldPoint& to);
inline float Distance(const net::Place& from, const net::Place& to) {
  return Distance(ToWorld(from), ToWorld(to));
}
// Which way somebody looks, as packets have it.
std::uint16_t AngleTo(const WorldPoint& from, const WorldPoint& to);

}  // namespace realm
