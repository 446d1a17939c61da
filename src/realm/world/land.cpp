/*
 * Answers two questions about the land: which way leads to a goal, and how high the ground lies at
 * a place. Both go through Read, which sets up the terrain at the first question and keeps it,
 * laid out around the region then asked about. A place is turned into that frame's coordinates,
 * its region is loaded, Footing is asked, and a way comes back as world points. Regions once read
 * stay in the same Footing, so later questions build on earlier ones.
 */
#include "realm/world/land.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <set>

#include "gamedata/store/game_snapshot.h"
#include "realm/scenario.h"
#include "world/terrain/footing.h"
#include "world/terrain/map_tables.h"
#include "world/terrain/region_loader.h"

namespace realm {
namespace {

using engine::Vec3;
using world::RegionPlace;

constexpr float Stride = 30;  // between two points of a way

}  // namespace

struct Land::Ground {
  world::MapFrame Frame;  // near where somebody walks, small numbers keep their fractions
  world::RegionLoader Source;
  world::Footing Feet{Frame};
  // Known holds the regions whose parts are already in Feet, Asked those requested ahead from
  // Source; a region may be in both.
  std::set<RegionPlace> Known, Asked;

  Vec3 Inner(const net::Place& place) const {
    return Frame.OriginOf(RegionPlace::Of(place.Region)) + Vec3(place.X, place.Y, place.Z);
  }
  WorldPoint Outer(Vec3 point) const {
    const RegionPlace region = Frame.RegionOf(point);
    const Vec3 local = point - Frame.OriginOf(region);
    return ToWorld({region.Id(), local.x, local.y, local.z});
  }
  // Those around are read aside meanwhile: whoever crosses a border finds them there.
  void ReadAt(Vec3 point) {
    const RegionPlace region = Frame.RegionOf(point);
    // A second visit ends here, so nothing is added to Feet twice.
    if (!Known.insert(region).second) return;
    world::RegionParts parts = Source.Get(region);
    if (parts.Region.Ground) Feet.Terrain.Add(std::move(parts.Region));
    Feet.Objects.Take(std::move(parts.Cells));
    // Going from column 10 to 11 in the same row requests only the three regions of column 12, as
    // the rest is Known or Asked.
    for (int row = region.Row - 1; row <= region.Row + 1; ++row)
      for (int column = region.Column - 1; column <= region.Column + 1; ++column)
        if (const RegionPlace next{column, row}; !Known.contains(next) && Asked.insert(next).second)
          Source.Request(next);
  }
  float HeightAt(Vec3 point, float above = 0) {
    ReadAt(point);
    const auto surface = Feet.SurfaceAt(point.x, point.y + above, point.z);
    return surface ? surface->Height : point.y;
  }
  // Clients hear of whole units only: any nearer to a wall, he might stand behind it for them.
  Vec3 BeforeWall(Vec3 from, Vec3 wall) const {
    constexpr float Step = 0.5f;
    const float length = std::hypot(wall.x - from.x, wall.z - from.z);
    // Steps back by half units until the rounded point can be reached. With a wall met at x 10.6
    // on a way from 0, 11 lies behind it, but half a unit back 10.1 rounds to 10.
    for (float back = 0; back < length; back += Step) {
      const Vec3 at = wall + (from - wall) * (back / length);
      const auto told = Feet.Trace(from, {std::round(at.x), at.y, std::round(at.z)});
      if (!told.Stopped()) return told.End;
    }
    return from;
  }
};

Land::Land(const Scenario& scenario) : scenario_(scenario) {}
Land::~Land() = default;

Land::Ground* Land::Read(const net::Place& near) {
  if (asked_ || !scenario_.Files) return ground_.get();
  // Set before the attempt, so that a failure is logged once and not tried again at each step.
  asked_ = true;
  try {
    const auto files = scenario_.Files();
    if (!files || !files->Map || !files->Data) return nullptr;
    const auto tables = world::MapTables::Of(files->Map);
    const world::MapFrame frame{RegionPlace::Of(near.Region)};
    ground_.reset(new Ground{
        frame,
        world::RegionLoader({files, std::make_shared<world::ObjectShapes>(files, tables), frame})});
  } catch (const std::exception& error) {
    scenario_.Log(fmt::format("The land stays flat: {}", error.what()));
  }
  return ground_.get();
}

std::vector<WorldPoint> Land::WayTo(const net::Place& from, const net::Place& goal) {
  Ground* ground = from.InDungeon() || goal.InDungeon() ? nullptr : Read(from);
  if (!ground) return {ToWorld(from), ToWorld(goal)};
  Vec3 at = ground->Inner(from);
  const Vec3 end = ground->Inner(goal);
  at.y = ground->HeightAt(at);
  std::vector<WorldPoint> way{ground->Outer(at)};
  const float length = std::hypot(end.x - at.x, end.z - at.z);
  const Vec3 start = at;
  for (float done = 0; done < length;) {
    // Each point is reckoned from the start, so rounding does not add up: a way of 70 has points
    // at 30, 60 and 70.
    done = std::min(done + Stride, length);
    Vec3 next = start + (end - start) * (done / length);
    ground->ReadAt(next);
    const world::WalkTrace trace = ground->Feet.Trace(at, next);
    way.push_back(ground->Outer(trace.Stopped() ? ground->BeforeWall(at, trace.End) : trace.End));
    if (trace.Stopped()) break;
    at = trace.End;
  }
  return way;
}

net::Place Land::OnGround(const net::Place& at, float above) {
  Ground* ground = at.InDungeon() ? nullptr : Read(at);
  if (!ground) return at;
  net::Place placed = at;
  placed.Y = ground->HeightAt(ground->Inner(at), above);
  return placed;
}

}  // namespace realm
