#include "automation/walk/walk_mesh.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <limits>
#include <stdexcept>

#include "gamedata/store/game_snapshot.h"
#include "world/terrain/dungeon.h"
#include "world/terrain/map_tables.h"

namespace automation {

namespace {

using engine::Vec2;
using engine::Vec3;
using world::RegionPlace;

constexpr int MostTiles = 1024, MostPolygons = 4096;  // references have 32 bits for both
constexpr int MostNodes = 65535, LongestCorridor = 16384, MostCorners = 4096;
constexpr float Beside = 60, Above = 200;  // how far somebody may stand from the mesh
constexpr float TapReach = 200;            // from a tapped point to the ground that is meant
constexpr float LeastGround = 40000;       // of a part that nothing joins: smaller ones are roofs
constexpr unsigned char Doubtful = 1;      // an area
constexpr float DoubtCost = 30;
constexpr float Clearance = 10;  // from a corner to the way around it

int CellsIn(float size) {
  return static_cast<int>(std::ceil(size / WalkScale::Cell));
}

float FlatDistance(Vec3 a, Vec3 b) {
  return std::hypot(a.x - b.x, a.z - b.z);
}

RegionPlace Beyond(RegionPlace region, int side) {  // as Detour counts the sides of a tile
  switch (side) {
    case 0:
      return {region.Column + 1, region.Row};
    case 2:
      return {region.Column, region.Row + 1};
    case 4:
      return {region.Column - 1, region.Row};
    default:
      return {region.Column, region.Row - 1};
  }
}

}  // namespace

WalkMesh::WalkMesh(const Files& files, float yawSign)
    : source_(world::RegionSource::Of(files, LandFrame, yawSign)), ground_(LandFrame) {
  const Vec3 corner = LandFrame.OriginOf({0, 0});
  Begin({corner.x, corner.z}, RegionPlace::Size, RegionPlace::Size, MostTiles);
}

WalkMesh::WalkMesh(const Files& files, float yawSign, std::uint16_t dungeon)
    : source_(world::RegionSource::Of(files, {{0, 0}, true}, yawSign)), ground_(source_.Frame) {
  const auto rooms = world::Dungeon::Read(source_, dungeon);
  Vec2 least(std::numeric_limits<float>::max()), most = -least;
  for (const auto& room : rooms->File().Rooms) {
    least = glm::min(least, Vec2(room.Box.Least.x, room.Box.Least.z));
    most = glm::max(most, Vec2(room.Box.Greatest.x, room.Box.Greatest.z));
  }
  for (const world::StandingObject& object : rooms->Objects(source_, {}))
    if (const auto walking = source_.Shapes->Walking(object.Id))
      ground_.Objects.Add(*walking, object.Place(), object.Id, dungeon);
  const int columns = std::max(CellsIn(most.x - least.x), 1),
            rows = std::max(CellsIn(most.y - least.y), 1);
  Begin(least, static_cast<float>(columns) * WalkScale::Cell,
        static_cast<float>(rows) * WalkScale::Cell, 1);
  AddTile({0, 0}, MakeLandTile(ground_, {0, 0, least, columns, rows}));
  ForgetGround();
}

WalkMesh::~WalkMesh() = default;

void WalkMesh::Begin(Vec2 corner, float width, float depth, int tiles) {
  dtNavMeshParams all{};
  all.orig[0] = corner.x;
  all.orig[2] = corner.y;
  all.tileWidth = width;
  all.tileHeight = depth;
  all.maxTiles = tiles;
  all.maxPolys = tiles == 1 ? MostPolygons * 16 : MostPolygons;
  if (dtStatusFailed(mesh_->init(&all)) || dtStatusFailed(query_->init(mesh_.get(), MostNodes)))
    throw std::bad_alloc();
  filter_.setAreaCost(Doubtful, DoubtCost);
  tables_ = world::MapTables::Of(source_.Files->Map);
}

// ---- Tiles

void WalkMesh::ReadGround(RegionPlace region) {
  if (!read_.insert(region).second || !Exists(region)) return;
  world::RegionParts parts = source_.Read(region);
  if (parts.Region.Ground) ground_.Terrain.Add(std::move(parts.Region));
  ground_.Objects.Take(std::move(parts.Cells));
}

bool WalkMesh::Exists(RegionPlace region) const {
  const gamedata::MapInfo& info = tables_->Info;
  return info.Present.empty() || info.Has(region.Column, region.Row);
}

void WalkMesh::TakeIn(RegionPlace region) {
  if (source_.Frame.Dungeon || !Exists(region)) return;
  if (const auto known = tiles_.find(region); known != tiles_.end()) {
    known->second.Used = searches_;
    return;
  }
  if (!MakeRoom()) return;
  for (int row = -1; row <= 1; ++row)
    for (int column = -1; column <= 1; ++column)
      ReadGround({region.Column + column, region.Row + row});
  const Vec3 corner = source_.Frame.OriginOf(region);
  constexpr int Cells = static_cast<int>(RegionPlace::Size / WalkScale::Cell);
  AddTile(region,
          MakeLandTile(ground_, {region.Column, region.Row, {corner.x, corner.z}, Cells, Cells}));
}

void WalkMesh::AddTile(RegionPlace region, LandTile made) {
  Tile& tile = tiles_[region];
  tile.Used = searches_;
  parts_.clear();
  if (!made.Bytes) return;
  if (dtStatusSucceed(mesh_->addTile(made.Bytes.get(), static_cast<int>(made.Size),
                                     DT_TILE_FREE_DATA, 0, &tile.Ref))) {
    made.Bytes.release();
    tile.Bytes = made.Size;
  }
}

// False: this search needs all that there are.
bool WalkMesh::MakeRoom() {
  if (tiles_.size() < static_cast<std::size_t>(MostTiles)) return true;
  const auto oldest =
      std::ranges::min_element(tiles_, {}, [](const auto& known) { return known.second.Used; });
  if (oldest->second.Used == searches_) return false;
  if (oldest->second.Ref) mesh_->removeTile(oldest->second.Ref, nullptr, nullptr);
  tiles_.erase(oldest);
  parts_.clear();
  return true;
}

void WalkMesh::TakeInAround(Vec2 point, float reach) {
  const RegionPlace low = source_.Frame.RegionOf({point.x - reach, 0, point.y - reach}),
                    high = source_.Frame.RegionOf({point.x + reach, 0, point.y + reach});
  for (int row = low.Row; row <= high.Row; ++row)
    for (int column = low.Column; column <= high.Column; ++column) TakeIn({column, row});
}

void WalkMesh::ForgetGround() {
  ground_ = world::Footing(source_.Frame);
  read_.clear();
}

std::size_t WalkMesh::Bytes() const {
  std::size_t sum = 0;
  for (const auto& [region, tile] : tiles_) sum += tile.Bytes;
  return sum;
}

// ---- Parts

int& WalkMesh::MarkOf(dtPolyRef polygon) {
  return marks_[mesh_->decodePolyIdTile(polygon)][mesh_->decodePolyIdPoly(polygon)];
}

void WalkMesh::FindParts() {
  if (!parts_.empty()) return;
  const dtNavMesh& mesh = *mesh_;
  marks_.assign(static_cast<std::size_t>(mesh.getMaxTiles()), {});
  for (int i = 0; i < mesh.getMaxTiles(); ++i)
    if (const dtMeshTile* tile = mesh.getTile(i); tile->header)
      marks_[static_cast<std::size_t>(i)].assign(static_cast<std::size_t>(tile->header->polyCount),
                                                 -1);
  parts_.emplace_back();  // so that they are known, also without any land
  for (int i = 0; i < mesh.getMaxTiles(); ++i) {
    const dtMeshTile* tile = mesh.getTile(i);
    if (!tile->header) continue;
    const dtPolyRef first = mesh.getPolyRefBase(tile);
    for (int polygon = 0; polygon < tile->header->polyCount; ++polygon)
      if (marks_[static_cast<std::size_t>(i)][static_cast<std::size_t>(polygon)] < 0)
        Fill(first | static_cast<dtPolyRef>(polygon));
  }
}

// Marks all that hangs together with a polygon as one more part.
void WalkMesh::Fill(dtPolyRef from) {
  const int number = static_cast<int>(parts_.size());
  Part part;
  std::vector<dtPolyRef> next{from};
  MarkOf(from) = number;
  while (!next.empty()) {
    const dtPolyRef at = next.back();
    next.pop_back();
    const dtMeshTile* tile = nullptr;
    const dtPoly* polygon = nullptr;
    mesh_->getTileAndPolyByRefUnsafe(at, &tile, &polygon);
    const RegionPlace region{tile->header->x, tile->header->y};
    for (unsigned i = 0; i < polygon->vertCount; ++i) {
      const float* a = &tile->verts[polygon->verts[i] * 3];
      const float* b = &tile->verts[polygon->verts[(i + 1) % polygon->vertCount] * 3];
      part.Area += (a[0] - tile->header->bmin[0]) * (b[2] - tile->header->bmin[2]) -
                   (b[0] - tile->header->bmin[0]) * (a[2] - tile->header->bmin[2]);
      if (polygon->neis[i] & DT_EXT_LINK)
        if (const RegionPlace other = Beyond(region, polygon->neis[i] & 0xFF);
            !source_.Frame.Dungeon && !tiles_.contains(other) && Exists(other))
          part.Open.insert(other);
    }
    for (unsigned link = polygon->firstLink; link != DT_NULL_LINK; link = tile->links[link].next)
      if (const dtPolyRef other = tile->links[link].ref; other && MarkOf(other) < 0) {
        MarkOf(other) = number;
        next.push_back(other);
      }
  }
  part.Area = std::fabs(part.Area) / 2;
  parts_.push_back(std::move(part));
}

const WalkMesh::Part& WalkMesh::PartOf(dtPolyRef polygon) {
  FindParts();
  return parts_[static_cast<std::size_t>(MarkOf(polygon))];
}

// Takes in more land, ring by ring, until both ends hang together or one of them ends everywhere.
bool WalkMesh::Join(const Spot& from, const Spot& to, const std::function<bool()>& goesOn) {
  while (true) {
    const Part &here = PartOf(from.Polygon), &there = PartOf(to.Polygon);
    if (&here == &there) return true;
    if (here.Open.empty() || there.Open.empty()) return false;
    std::set<RegionPlace> ring = here.Open;
    ring.insert(there.Open.begin(), there.Open.end());
    const std::size_t before = tiles_.size();
    for (const RegionPlace region : ring) {
      if (!goesOn()) return false;
      TakeIn(region);
    }
    if (tiles_.size() == before) return false;
  }
}

// ---- Questions

void WalkMesh::BeginSearch() {
  ++searches_;
}

WalkMesh::Spot WalkMesh::SpotOf(Vec3 point) {
  TakeInAround({point.x, point.z}, Beside);
  Spot spot;
  // On the same floor first: below a bridge there is somewhere to walk too.
  for (const Vec2 reach :
       {Vec2(Beside, 2 * WalkScale::Step), Vec2(Beside, Above), Vec2(TapReach, Above)}) {
    const float around[] = {reach.x, reach.y, reach.x};
    query_->findNearestPoly(&point.x, around, &filter_, &spot.Polygon, &spot.Point.x);
    if (spot) break;
  }
  return spot;
}

WalkMesh::Spot WalkMesh::GroundNear(Vec2 point, const Spot& from) {
  constexpr int Most = 1024;
  constexpr float AnyHeight = 1e5f, Same = 1;
  TakeInAround(point, TapReach);
  FindParts();
  const Part* own = from ? &PartOf(from.Polygon) : nullptr;
  const float middle[] = {point.x, 0, point.y}, around[] = {TapReach, AnyHeight, TapReach};
  std::vector<dtPolyRef> polygons(Most);
  int count = 0;
  query_->queryPolygons(middle, around, &filter_, polygons.data(), &count, Most);
  Spot best;
  float least = TapReach;
  for (int i = 0; i < count; ++i) {
    const dtPolyRef polygon = polygons[static_cast<std::size_t>(i)];
    const Part& part = PartOf(polygon);
    const bool ground = source_.Frame.Dungeon || !part.Open.empty() || part.Area >= LeastGround;
    if (!ground && &part != own) continue;
    Vec3 nearest;
    bool over = false;
    query_->closestPointOnPoly(polygon, middle, &nearest.x, &over);
    const float away = over ? 0 : std::hypot(nearest.x - point.x, nearest.z - point.y);
    if (away < least - Same || (away <= least + Same && (!best || nearest.y > best.Point.y))) {
      best = {polygon, nearest};
      least = std::min(least, away);
    }
  }
  return best;
}

std::optional<WalkMesh::Way> WalkMesh::Find(const Spot& from, const Spot& to,
                                            const std::function<bool()>& goesOn) {
  if (!from || !to) return {};
  // Nothing joins a part that ends everywhere with what lies outside.
  const Part &here = PartOf(from.Polygon), &there = PartOf(to.Polygon);
  if (&here != &there && (here.Open.empty() || there.Open.empty())) return {};
  const Vec3 way = to.Point - from.Point;
  const int steps = static_cast<int>(glm::length(way) / (RegionPlace::Size / 4)) + 1;
  for (int i = 0; i <= steps && goesOn(); ++i)
    TakeIn(source_.Frame.RegionOf(from.Point +
                                  way * (static_cast<float>(i) / static_cast<float>(steps))));
  if (!Join(from, to, goesOn)) return {};
  return Corridor(from, to);
}

std::optional<WalkMesh::Way> WalkMesh::Corridor(const Spot& from, const Spot& to) {
  std::vector<dtPolyRef> polygons(LongestCorridor);
  int count = 0;
  const dtStatus found = query_->findPath(from.Polygon, to.Polygon, &from.Point.x, &to.Point.x,
                                          &filter_, polygons.data(), &count, LongestCorridor);
  // A way that ends before its goal counts as a success there.
  if (dtStatusFailed(found) || count == 0 ||
      polygons[static_cast<std::size_t>(count - 1)] != to.Polygon)
    return {};
  std::vector<Vec3> corners(MostCorners);
  std::vector<dtPolyRef> at(MostCorners);
  int cornerCount = 0;
  query_->findStraightPath(&from.Point.x, &to.Point.x, polygons.data(), count, &corners[0].x,
                           nullptr, at.data(), &cornerCount, MostCorners);
  if (cornerCount == 0) return {};
  corners.resize(static_cast<std::size_t>(cornerCount));
  KeepClear(corners, from.Polygon);
  Way way{std::move(corners)};
  for (std::size_t i = 1; i < way.Corners.size(); ++i)
    way.Length += FlatDistance(way.Corners[i - 1], way.Corners[i]);
  return way;
}

// Goes around corners a little farther off, where there is room: the server's body, which runs
// beside ours, has to get past them too.
void WalkMesh::KeepClear(std::vector<Vec3>& corners, dtPolyRef first) const {
  const auto isFree = [this](dtPolyRef polygon, Vec3 from, Vec3 to) {
    dtRaycastHit hit{};
    return dtStatusSucceed(query_->raycast(polygon, &from.x, &to.x, &filter_, 0, &hit)) &&
           hit.t > 1;
  };
  dtPolyRef before = first;
  for (std::size_t i = 1; i + 1 < corners.size(); ++i) {
    const Vec3 in = corners[i] - corners[i - 1], out = corners[i] - corners[i + 1];
    const Vec2 to = glm::normalize(Vec2(in.x, in.z) + Vec2(1e-6f)),
               back = glm::normalize(Vec2(out.x, out.z) + Vec2(1e-6f));
    const Vec2 away = to + back;
    Spot spot;
    const float around[] = {1, Above, 1};
    if (glm::length(away) > 1e-3f) {
      const Vec2 aside = glm::normalize(away) * Clearance;
      const Vec3 wished = corners[i] + Vec3(aside.x, 0, aside.y);
      query_->findNearestPoly(&wished.x, around, &filter_, &spot.Polygon, &spot.Point.x);
    }
    if (spot && isFree(before, corners[i - 1], spot.Point) &&
        isFree(spot.Polygon, spot.Point, corners[i + 1])) {
      corners[i] = spot.Point;
    } else {
      query_->findNearestPoly(&corners[i].x, around, &filter_, &spot.Polygon, nullptr);
    }
    before = spot.Polygon;
  }
}

void WalkMesh::Doubt(Vec3 point) {
  const Spot spot = SpotOf(point);
  if (!spot) return;
  mesh_->setPolyArea(spot.Polygon, Doubtful);
  doubted_.push_back(spot.Polygon);
}

void WalkMesh::TrustAll() {
  for (const dtPolyRef polygon : doubted_) mesh_->setPolyArea(polygon, 0);
  doubted_.clear();
}

}  // namespace automation
