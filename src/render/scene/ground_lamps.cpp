/*
 * Adds up the light of lamps at each corner of a region's cells and hands it out as a picture.
 * Lamps and regions may come in either order: a new lamp marks the regions it reaches as stale,
 * and a new region starts out stale. Repaint paints a stale region once and clears the mark.
 */
#include "render/scene/ground_lamps.h"

#include <algorithm>
#include <cmath>

#include "engine/core/object.h"
#include "engine/graphics/point_light.h"

namespace render {
namespace {

using engine::Vec3;
using gamedata::RegionFile;

constexpr float CellSize = 15, RegionSize = CellSize * RegionFile::Cells;
constexpr float Whole = 2;  // the picture's white

// Full under the lamp, nothing at its range. Ground that lies level with it gets some, too.
float ShareAt(Vec3 way, float range) {
  // Straight under a lamp 10 up with a range of 20, far is 0.25 and facing 1, which gives 0.5625 *
  // 1.1 = 0.62. At the same distance on its own level it's 0.5625 * 0.3 = 0.17. The least length
  // of 1 avoids a division by zero.
  const float far = glm::dot(way, way) / (range * range);
  if (far >= 1) return 0;
  const float facing = std::max(way.y / std::max(glm::length(way), 1.0f), 0.0f);
  return (1 - far) * (1 - far) * (0.3f + 0.8f * facing);
}

}  // namespace

// Place, range and color are copied, so what changes on the lamp later doesn't show here.
void GroundLamps::Add(const engine::PointLight& lamp) {
  const Vec3 light(lamp.Color.r, lamp.Color.g, lamp.Color.b);
  lamps_.push_back({lamp.Owner().Position(), lamp.Range, light});
  for (auto& [place, region] : regions_)
    if (Reaches(lamps_.back(), region)) region.Stale = true;
}

bool GroundLamps::Reaches(const Lamp& lamp, const Region& region) {
  const Vec3 from = lamp.Place - region.Of.Origin;
  return from.x > -lamp.Range && from.z > -lamp.Range && from.x < RegionSize + lamp.Range &&
         from.z < RegionSize + lamp.Range;
}

void GroundLamps::RegionCame(const world::TerrainRegion& region) {
  regions_[region.Place] = {region, true};
}

void GroundLamps::RegionLeft(world::RegionPlace place) {
  const auto found = regions_.find(place);
  if (found == regions_.end()) return;
  const Vec3 origin = found->second.Of.Origin;
  std::erase_if(lamps_, [&](const Lamp& lamp) {
    // Rounding down gives 0 from the origin up to, but without, the far edge, so a lamp on a
    // border belongs to one region.
    const Vec3 from = (lamp.Place - origin) / RegionSize;
    return std::floor(from.x) == 0 && std::floor(from.z) == 0;
  });
  regions_.erase(found);
}

std::optional<engine::Picture> GroundLamps::Repaint(world::RegionPlace place) {
  const auto found = regions_.find(place);
  if (found == regions_.end() || !std::exchange(found->second.Stale, false)) return {};
  return Paint(found->second);
}

void GroundLamps::Restore() {
  for (auto& [place, region] : regions_) region.Stale = true;
}

engine::Picture GroundLamps::Paint(const Region& region) const {
  std::vector<Vec3> light;
  const auto corner = [](float place) {
    return std::clamp(static_cast<int>(std::ceil(place / CellSize)), 0, RegionFile::Points);
  };
  for (const Lamp& lamp : lamps_) {
    if (!Reaches(lamp, region)) continue;
    light.resize(RegionFile::Points * RegionFile::Points);
    const Vec3 from = lamp.Place - region.Of.Origin;
    // The end is left out: a lamp at 40 with a range of 20 touches corners 2 and 3, as corner 4
    // lies at 60, where its share is 0.
    for (int z = corner(from.z - lamp.Range); z < corner(from.z + lamp.Range); ++z)
      for (int x = corner(from.x - lamp.Range); x < corner(from.x + lamp.Range); ++x) {
        const Vec3 ground(static_cast<float>(x) * CellSize, region.Of.Ground->HeightOf(x, z),
                          static_cast<float>(z) * CellSize);
        light[static_cast<std::size_t>(z * RegionFile::Points + x)] +=
            lamp.Light * ShareAt(from - ground, lamp.Range);
      }
  }
  if (light.empty()) return {};
  engine::Picture picture{.width = RegionFile::Points, .height = RegionFile::Points};
  picture.Rgba.reserve(light.size() * 4);
  for (const Vec3& sum : light) {
    // Several lamps don't dazzle, and stay as warm as one.
    const Vec3 at = sum / (1 + std::max({sum.r, sum.g, sum.b}));
    // A sum of (3, 1.5, 0) has become (0.75, 0.375, 0) and is stored as 96, 48, 0, with 255 for
    // alpha.
    for (const float part : {at.x, at.y, at.z, Whole})
      picture.Rgba.push_back(
          static_cast<std::uint8_t>(std::clamp(part / Whole, 0.0f, 1.0f) * 255 + 0.5f));
  }
  return picture;
}

}  // namespace render
