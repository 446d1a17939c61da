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

WorldPoint ToWorld(const net::Place& place) {
  if (place.InDungeon()) return {place.X, place.Y, place.Z};
  auto column = static_cast<float>(place.Region & 0xFF);
  auto row = static_cast<float>(place.Region >> 8 & 0x7F);
  return {column * RegionWidth + place.X, place.Y, row * RegionWidth + place.Z};
}

net::Place ToPlace(const WorldPoint& point, std::uint16_t dungeon) {
  if (dungeon != 0) return {dungeon, point.X, point.Y, point.Z};
  auto column = std::clamp(std::floor(point.X / RegionWidth), 0.f, 255.f);
  auto row = std::clamp(std::floor(point.Z / RegionWidth), 0.f, 127.f);
  return {static_cast<std::uint16_t>(static_cast<int>(row) << 8 | static_cast<int>(column)),
          point.X - column * RegionWidth, point.Y, point.Z - row * RegionWidth};
}

net::Place Walker::At(Time now) const {
  if (!goal_) return from_;
  if (now >= arrival_) return *goal_;
  auto part = std::chrono::duration<float>(now - start_) / (arrival_ - start_);
  auto from = ToWorld(from_), to = ToWorld(*goal_);
  return ToPlace(
      {std::lerp(from.X, to.X, part), std::lerp(from.Y, to.Y, part), std::lerp(from.Z, to.Z, part)},
      goal_->InDungeon() ? goal_->Region : std::uint16_t{0});
}

void Walker::WalkTo(const net::Place& goal, float speed, Time now) {
  from_ = At(now);
  goal_ = goal;
  start_ = now;
  std::chrono::duration<float> takes(Distance(ToWorld(from_), ToWorld(goal)) / speed);
  arrival_ = now + std::chrono::duration_cast<Time::duration>(takes);
}

void Walker::StopAt(const net::Place& at) {
  from_ = at;
  goal_.reset();
}

}  // namespace sample
