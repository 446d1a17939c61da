#include "realm/world/land.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <fmt/format.h>
#include <set>

#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"
#include "world/terrain/footing.h"
#include "world/terrain/map_tables.h"
#include "world/terrain/region_parts.h"

namespace realm {
namespace {

using engine::Vec3;
using world::RegionPlace;

constexpr float Stride = 30;  // between two points of a way
const world::MapFrame Frame{RegionPlace::Of(TownSquare.Region)};

// Near the base region, where small numbers keep their fractions.
Vec3 Inner(const net::Place& place) {
  return Frame.OriginOf(RegionPlace::Of(place.Region)) + Vec3(place.X, place.Y, place.Z);
}

WorldPoint Outer(Vec3 point) {
  const RegionPlace region = Frame.RegionOf(point);
  const Vec3 local = point - Frame.OriginOf(region);
  return ToWorld({region.Id(), local.x, local.y, local.z});
}

}  // namespace

struct Land::Ground {
  world::RegionSource Source;
  world::Footing Feet{Frame};
  std::set<RegionPlace> Known;

  void ReadAt(Vec3 point) {
    const RegionPlace region = Frame.RegionOf(point);
    if (!Known.insert(region).second) return;
    world::RegionParts parts = Source.Read(region);
    if (parts.Region.Ground) Feet.Terrain.Add(std::move(parts.Region));
    Feet.Objects.Take(std::move(parts.Cells));
  }
  float HeightAt(Vec3 point, float above = 0) {
    ReadAt(point);
    const auto surface = Feet.SurfaceAt(point.x, point.y + above, point.z);
    return surface ? surface->Height : point.y;
  }
};

Land::Land(std::filesystem::path game) : game_(std::move(game)) {}
Land::~Land() = default;

Land::Ground* Land::Read() {
  if (ground_ || game_.empty()) return ground_.get();
  try {
    auto files = std::make_shared<gamedata::GameSnapshot>();
    files->Map = std::make_shared<gamedata::Pk2Archive>(game_ / "Map.pk2", gamedata::FormatKeys{});
    files->Data =
        std::make_shared<gamedata::Pk2Archive>(game_ / "Data.pk2", gamedata::FormatKeys{});
    const auto tables = world::MapTables::Of(files->Map);
    ground_ = std::make_unique<Ground>(
        Ground{{files, std::make_shared<world::ObjectShapes>(files, tables), Frame}});
  } catch (const std::exception& error) {
    fmt::print(stderr, "The land stays flat: {}\n", error.what());
    game_.clear();
  }
  return ground_.get();
}

std::vector<WorldPoint> Land::WayTo(const net::Place& from, const net::Place& goal) {
  Ground* ground = from.InDungeon() || goal.InDungeon() ? nullptr : Read();
  if (!ground) return {ToWorld(from), ToWorld(goal)};
  Vec3 at = Inner(from);
  const Vec3 end = Inner(goal);
  at.y = ground->HeightAt(at);
  std::vector<WorldPoint> way{Outer(at)};
  const float length = std::hypot(end.x - at.x, end.z - at.z);
  const Vec3 start = at;
  for (float done = 0; done < length;) {
    done = std::min(done + Stride, length);
    Vec3 next = start + (end - start) * (done / length);
    ground->ReadAt(next);
    const world::WalkTrace trace = ground->Feet.Trace(at, next);
    way.push_back(Outer(trace.End));
    if (trace.Stopped()) break;
    at = trace.End;
  }
  return way;
}

net::Place Land::OnGround(const net::Place& at, float above) {
  Ground* ground = at.InDungeon() ? nullptr : Read();
  if (!ground) return at;
  net::Place placed = at;
  placed.Y = ground->HeightAt(Inner(at), above);
  return placed;
}

}  // namespace realm
