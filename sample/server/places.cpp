/*
 * Converts between places, which are a region and an offset in it, and one continuous plane on
 * which distances can be measured. Walker keeps its way on that plane and works out from the
 * elapsed time where somebody is, so nothing has to move him step by step.
 */
#include "sample/server/places.h"

#include <algorithm>
#include <cmath>

namespace sample {
namespace {

constexpr float RegionWidth = 1920;

float Distance(const WorldPoint& a, const WorldPoint& b) {
  return std::hypot(a.X - b.X, a.Z - b.Z);
}

}  // namespace

// The low byte of the region is the column, the 7 bits above it the row. Region 0x61A8 with X 820
// is column 168, so X becomes 168 * 1920 + 820 = 323380. Dungeon coordinates stay as they are.
WorldPoint ToWorld(const net::Place& place) {
  if (place.InDungeon()) return {place.X, place.Y, place.Z};
  auto column = static_cast<float>(place.Region & 0xFF);
  auto row = static_cast<float>(place.Region >> 8 & 0x7F);
  return {column * RegionWidth + place.X, place.Y, row * RegionWidth + place.Z};
}

net::Place ToPlace(const WorldPoint& point, std::uint16_t dungeon) {
  if (dungeon != 0) return {dungeon, point.X, point.Y, point.Z};
  // Beyond the map the region stays at the edge and the offset takes the rest: X -10 gives column
  // 0 and offset -10.
  auto column = std::clamp(std::floor(point.X / RegionWidth), 0.f, 255.f);
  auto row = std::clamp(std::floor(point.Z / RegionWidth), 0.f, 127.f);
  return {static_cast<std::uint16_t>(static_cast<int>(row) << 8 | static_cast<int>(column)),
          point.X - column * RegionWidth, point.Y, point.Z - row * RegionWidth};
}

net::Place PlaceOnMap(float x, float y) {
  // Map point 0, 0 is the corner of column 135, row 92; one map unit is 10 world units.
  return ToPlace({(x / 192 + 135) * RegionWidth, 0, (y / 192 + 92) * RegionWidth});
}

net::Place Walker::At(Time now) const {
  if (!Walks(now)) return Goal();
  float whole = 0;
  for (std::size_t i = 1; i < way_.size(); ++i) whole += Distance(way_[i - 1], way_[i]);
  // The distance covered so far. With pieces of 30 and 40 and half the time gone it is 35: the
  // first piece uses up 30, and he stands 5/40 along the second. takes_ divides here, so Walks
  // must have ruled out a walk without duration.
  float left = whole * (std::chrono::duration<float>(now - start_) / takes_);
  for (std::size_t i = 1; i < way_.size(); ++i) {
    const WorldPoint &from = way_[i - 1], &to = way_[i];
    const float piece = Distance(from, to);
    if (left < piece) {
      const float part = left / piece;
      return ToPlace({std::lerp(from.X, to.X, part), std::lerp(from.Y, to.Y, part),
                      std::lerp(from.Z, to.Z, part)},
                     dungeon_);
    }
    left -= piece;
  }
  return Goal();
}

// Leaves dungeon_ as StopAt set it, so a walk stays in the dungeon where it began. The speed is in
// units per second and must not be 0.
void Walker::WalkAlong(std::vector<WorldPoint> way, float speed, Time now) {
  way_ = std::move(way);
  start_ = now;
  float length = 0;
  for (std::size_t i = 1; i < way_.size(); ++i) length += Distance(way_[i - 1], way_[i]);
  takes_ = std::chrono::duration_cast<Time::duration>(std::chrono::duration<float>(length / speed));
}

void Walker::StopAt(const net::Place& at) {
  way_ = {ToWorld(at)};
  dungeon_ = at.InDungeon() ? at.Region : std::uint16_t{0};
  takes_ = {};
}

}  // namespace sample
