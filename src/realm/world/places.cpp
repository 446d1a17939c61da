/*
 * Converts between a region with local coordinates, one plane across all regions, the map's
 * numbers and the angles of packets. Other code measures and shifts places on that plane and then
 * turns them back.
 */
#include "realm/world/places.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

#include "realm/desk/order.h"

namespace realm {
namespace {

constexpr float RegionWidth = 1920;

}  // namespace

WorldPoint ToWorld(const net::Place& place) {
  if (place.InDungeon()) return {place.X, place.Y, place.Z, place.Region};
  // The low byte is the column, the seven bits above it the row.
  const auto column = static_cast<float>(place.Region & 0xFF);
  const auto row = static_cast<float>(place.Region >> 8 & 0x7F);
  return {column * RegionWidth + place.X, place.Y, row * RegionWidth + place.Z};
}

net::Place ToPlace(const WorldPoint& point) {
  if (point.Dungeon != 0) return {point.Dungeon, point.X, point.Y, point.Z};
  // Beyond the edge the outermost region is kept and the local coordinate leaves its range: X -10
  // gives column 0 and -10.
  const float column = std::clamp(std::floor(point.X / RegionWidth), 0.f, 255.f);
  const float row = std::clamp(std::floor(point.Z / RegionWidth), 0.f, 127.f);
  return {static_cast<std::uint16_t>(static_cast<int>(row) << 8 | static_cast<int>(column)),
          point.X - column * RegionWidth, point.Y, point.Z - row * RegionWidth};
}

net::Place PlaceOnMap(float x, float y) {
  // 192 map units make one region: 6600 1052 gives column 169 and row 97, at 720 and 920 within
  // it.
  return ToPlace({(x / 192 + 135) * RegionWidth, 0, (y / 192 + 92) * RegionWidth});
}

std::optional<net::Place> PlaceIn(const Order& order) {
  if (order.Words.size() == 2) return PlaceOnMap(order.Measure(0), order.Measure(1));
  if (order.Words.size() != 4) return std::nullopt;
  return net::Place{order.Number<std::uint16_t>(0), order.Measure(1), order.Measure(2),
                    order.Measure(3)};
}

net::Place Aside(const net::Place& from, float east, float north) {
  WorldPoint point = ToWorld(from);
  point.X += east;
  point.Z += north;
  return ToPlace(point);
}

float Distance(const WorldPoint& from, const WorldPoint& to) {
  if (from.Dungeon != to.Dungeon) return std::numeric_limits<float>::infinity();
  return std::hypot(from.X - to.X, from.Z - to.Z);
}

std::uint16_t AngleTo(const WorldPoint& from, const WorldPoint& to) {
  const float turns = std::atan2(to.Z - from.Z, to.X - from.X) / (2 * std::numbers::pi_v<float>);
  // Negative turns wrap: straight towards smaller Z is -16,384, sent as 49,152.
  return static_cast<std::uint16_t>(std::lround(turns * 0x10000));
}

}  // namespace realm
