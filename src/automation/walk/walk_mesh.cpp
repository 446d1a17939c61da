/*
 * Turns terrain and standing objects into Detour tiles, one for each region of the land or a
 * single one for a whole dungeon, and finds ways on foot over them. A search goes from BeginSearch
 * over SpotOf or GroundNear, which give its two ends, to Find, which takes in missing regions,
 * looks for a corridor of polygons and pulls it into corners. Tiles outlast a search and bear the
 * number of the last one that used them, so that the oldest can make room. Parts, the sets of
 * polygons that hang together, are worked out anew after a tile has come or gone.
 */
#include "automation/walk/walk_mesh.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>
#include <limits>
#include <stdexcept>

#include "engine/platform/thread_pool.h"
#include "gamedata/store/game_snapshot.h"
#include "world/terrain/dungeon.h"
#include "world/terrain/footing.h"
#include "world/terrain/map_tables.h"

namespace automation {

namespace {

using engine::Vec2;
using engine::Vec3;
using world::RegionPlace;

// 1024 tiles take 10 bits and 4096 polygons 12, which leaves 10 for the salt by which Detour knows
// stale references. It refuses a mesh with fewer, so neither number can grow alone.
constexpr int MostTiles = 1024, MostPolygons = 4096;  // references have 32 bits for both
constexpr int MostNodes = 65535;                      // numbers of nodes have 16 bits
constexpr int LongestPiece = 16384;
constexpr int TileMakers = 3;              // the frames go on meanwhile
constexpr float Beside = 60, Above = 200;  // how far somebody may stand from the mesh
constexpr float TapReach = 200;            // from a tapped point to the ground that is meant
constexpr float LeastGround = 30000;       // of a part that nothing joins: smaller ones are roofs
constexpr unsigned char Doubtful = 1;      // an area
constexpr float DoubtCost = 30;
constexpr std::array Clearances{20.0f, 10.0f, 5.0f};  // from a corner to the way around it
constexpr float Touch = 1;  // a corner itself lies on the edge, where every ray ends

int CellsIn(float size) {
  return static_cast<int>(std::ceil(size / WalkScale::Cell));
}

float FlatDistance(Vec3 a, Vec3 b) {
  return std::hypot(a.x - b.x, a.z - b.z);
}

RegionPlace Beyond(RegionPlace region, int side) {  // as Detour counts the sides of a tile
  // The sides of a tile that lie against another have even numbers: 0 is +x, 2 is +z, 4 is -x, and
  // 6, the default here, is -z.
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

WalkMesh::WalkMesh(const Files& files, float yawSign, KeptTiles kept)
    : source_(world::RegionSource::Of(files, LandFrame, yawSign)), kept_(std::move(kept)) {
  // A tile is exactly as big as a region and the mesh begins at region 0, 0, so a tile's numbers
  // in Detour are its region's too. No land is read yet; TakeIn does that when a search needs it.
  const Vec3 corner = LandFrame.OriginOf({0, 0});
  Begin({corner.x, corner.z}, RegionPlace::Size, RegionPlace::Size, MostTiles);
}

WalkMesh::WalkMesh(const Files& files, float yawSign, std::uint16_t dungeon)
    : source_(world::RegionSource::Of(files, {{0, 0}, true}, yawSign)) {
  world::Footing feet(source_.Frame);
  const auto rooms = world::Dungeon::Read(source_, dungeon);
  // Starts inside out, so that the first room's box replaces both ends.
  Vec2 least(std::numeric_limits<float>::max()), most = -least;
  for (const auto& room : rooms->File().Rooms) {
    least = glm::min(least, Vec2(room.Box.Least.x, room.Box.Least.z));
    most = glm::max(most, Vec2(room.Box.Greatest.x, room.Box.Greatest.z));
  }
  for (const world::StandingObject& object : rooms->Objects(source_, {}))
    if (const auto walking = source_.Shapes->Walking(object.Id))
      feet.Objects.Add(*walking, object.Place(), object.Id, dungeon);
  // Rounded up, so that the last cell still covers the edge of the outermost room; a flat box gets
  // one cell all the same.
  const int columns = std::max(CellsIn(most.x - least.x), 1),
            rows = std::max(CellsIn(most.y - least.y), 1);
  Begin(least, static_cast<float>(columns) * WalkScale::Cell,
        static_cast<float>(rows) * WalkScale::Cell, 1);
  // The whole dungeon is made at once, as TakeIn passes dungeons over. Begin has to come first: it
  // readies the mesh, and the tables that ForgetGround hands on.
  AddTile({0, 0}, MakeLandTile(feet, {0, 0, least, columns, rows}, kept_));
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
  // A single tile needs no bits for its number, so a dungeon may have 65536 polygons in it.
  all.maxPolys = tiles == 1 ? MostPolygons * 16 : MostPolygons;
  if (dtStatusFailed(mesh_->init(&all))) throw std::bad_alloc();
  LimitSearch(MostNodes);
  filter_.setAreaCost(Doubtful, DoubtCost);
  tables_ = world::MapTables::Of(source_.Files->Map);
}

// ---- Tiles

const WalkMesh::Ground& WalkMesh::ReadGround(RegionPlace region) {
  // A region that the map lacks is remembered as null, and GroundAround leaves it out.
  const auto [known, isNew] = read_.try_emplace(region);
  if (isNew && Exists(region))
    known->second = std::make_shared<const world::RegionParts>(source_.Read(region));
  return known->second;
}

// With a rim of its neighbours.
std::vector<WalkMesh::Ground> WalkMesh::GroundAround(RegionPlace region) {
  std::vector<Ground> around;
  for (int row = -1; row <= 1; ++row)
    for (int column = -1; column <= 1; ++column)
      if (const Ground& ground = ReadGround({region.Column + column, region.Row + row}))
        around.push_back(ground);
  return around;
}

bool WalkMesh::Exists(RegionPlace region) const {
  const gamedata::MapInfo& info = tables_->Info;
  // A map that lists no regions at all counts as having every one.
  return info.Present.empty() || info.Has(region.Column, region.Row);
}

// Brings in the regions that aren't there yet and marks the others as used by this search, which
// keeps MakeRoom from dropping them. When goesOn says no, or there is no more room, the rest stays
// out, and callers have to look at what they got.
void WalkMesh::TakeIn(const std::set<RegionPlace>& regions, const std::function<bool()>& goesOn) {
  std::vector<RegionPlace> fresh;
  for (const RegionPlace region : regions) {
    if (source_.Frame.Dungeon || !Exists(region)) continue;
    const auto known = tiles_.find(region);
    if (known == tiles_.end())
      fresh.push_back(region);
    else
      known->second.Used = searches_;
  }
  if (fresh.empty()) return;
  engine::ThreadPool makers("Land tiles", TileMakers);
  std::vector<std::pair<RegionPlace, std::future<LandTile>>> making;
  for (const RegionPlace region : fresh) {
    // Those being made aren't in tiles_ yet and have to be counted too: with 1020 there and 4 on
    // the way, an old one must go before the next is begun.
    if (!goesOn() || !MakeRoom(making.size())) break;
    // The ground is read here, on the calling thread, when the task is put together, so read_
    // needs no lock. The task holds its own shares of it.
    making.emplace_back(region, makers.Run([this, region, around = GroundAround(region)] {
      const world::MapFrame& frame = source_.Frame;
      world::Footing feet(frame);
      for (const Ground& ground : around) {
        if (ground->Region.Ground) feet.Terrain.Add(ground->Region);
        feet.Objects.Take(ground->Cells);
      }
      const Vec3 corner = frame.OriginOf(region);
      constexpr int Cells = static_cast<int>(RegionPlace::Size / WalkScale::Cell);
      return MakeLandTile(feet, {region.Column, region.Row, {corner.x, corner.z}, Cells, Cells},
                          kept_);
    }));
  }
  // Tiles join the mesh on the calling thread, one after another; get waits for each and passes on
  // what its maker threw.
  for (auto& [region, tile] : making) {
    if (!goesOn()) return;
    AddTile(region, tile.get());
  }
}

void WalkMesh::AddTile(RegionPlace region, LandTile made) {
  // The entry is made even for a region without walkable ground. So it counts as known: it isn't
  // made again, and Fill no longer takes it for an open end.
  Tile& tile = tiles_[region];
  tile.Used = searches_;
  parts_.clear();
  if (!made.Bytes) return;
  // With this flag Detour frees the bytes itself when the tile goes, but only once it has accepted
  // them. Hence they are let go after success only; otherwise they would be freed twice or not at
  // all.
  if (dtStatusSucceed(mesh_->addTile(made.Bytes.get(), static_cast<int>(made.Size),
                                     DT_TILE_FREE_DATA, 0, &tile.Ref))) {
    made.Bytes.release();
    tile.Bytes = made.Size;
  }
}

// For one more than those that are being made. False: this search needs all that there are.
bool WalkMesh::MakeRoom(std::size_t coming) {
  if (tiles_.size() + coming < static_cast<std::size_t>(MostTiles)) return true;
  const auto oldest =
      std::ranges::min_element(tiles_, {}, [](const auto& known) { return known.second.Used; });
  // If even the oldest belongs to this search, so do all the others, and dropping one could take
  // the ground from under an end of the way.
  if (oldest->second.Used == searches_) return false;
  if (oldest->second.Ref) mesh_->removeTile(oldest->second.Ref, nullptr, nullptr);
  tiles_.erase(oldest);
  parts_.clear();
  return true;
}

void WalkMesh::TakeInAround(Vec2 point, float reach) {
  // A point close to where four regions meet brings in all four.
  const RegionPlace low = source_.Frame.RegionOf({point.x - reach, 0, point.y - reach}),
                    high = source_.Frame.RegionOf({point.x + reach, 0, point.y + reach});
  std::set<RegionPlace> around;
  for (int row = low.Row; row <= high.Row; ++row)
    for (int column = low.Column; column <= high.Column; ++column) around.insert({column, row});
  TakeIn(around, [] { return true; });
}

void WalkMesh::ForgetGround() {
  // The finished tiles stay and need none of this. Ground for later tiles is read again.
  read_.clear();
  source_.Shapes = std::make_shared<world::ObjectShapes>(source_.Files, tables_);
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
  // Empty means out of date: AddTile and MakeRoom clear the list, and the next question fills it.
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
  // Goes through the neighbours with a list of its own instead of calling itself, as a part can
  // have very many polygons. Each is marked when it is put on the list, so none gets there twice.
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
      // Adds twice the signed area, edge by edge: a square of 10 by 10 gives 0 + 100 + 100 + 0 =
      // 200, halved at the end. Measuring from the tile's corner keeps the numbers small, where
      // floats are still exact enough.
      part.Area += (a[0] - tile->header->bmin[0]) * (b[2] - tile->header->bmin[2]) -
                   (b[0] - tile->header->bmin[0]) * (a[2] - tile->header->bmin[2]);
      // An edge on the rim of the tile, beyond which lies a region that exists but hasn't been
      // taken in: the part may go on there. A part without such edges ends everywhere.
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

// The reference holds only until a tile comes or goes, since that clears parts_.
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
    // Copied, because TakeIn clears the parts that here and there refer to.
    std::set<RegionPlace> ring = here.Open;
    ring.insert(there.Open.begin(), there.Open.end());
    const std::size_t before = tiles_.size();
    TakeIn(ring, goesOn);
    // Each round has to leave more tiles than there were, or the loop would turn on the same ring
    // for good when nothing can be added.
    if (tiles_.size() == before || !goesOn()) return false;
  }
}

// ---- Questions

void WalkMesh::BeginSearch() {
  // To be called before the ends are looked for. Tiles with an older number may be dropped from
  // now on, and spots of an earlier search with them.
  ++searches_;
}

// With a lower limit findPath gives up sooner, and Corridor puts the way together from more
// pieces. The mesh has to be set up before.
void WalkMesh::LimitSearch(int polygons) {
  query_.reset(dtAllocNavMeshQuery());  // one that exists only ever takes more
  if (dtStatusFailed(query_->init(mesh_.get(), polygons))) throw std::bad_alloc();
}

WalkMesh::Spot WalkMesh::SpotOf(Vec3 point) {
  TakeInAround({point.x, point.z}, Beside);
  Spot spot;
  // On the same floor first: below a bridge there is somewhere to walk too.
  for (const Vec2 reach :
       {Vec2(Beside, 2 * WalkScale::Step), Vec2(Beside, Above), Vec2(TapReach, Above)}) {
    // Half the size of the box, as Detour wants it. Somebody 150 above the ground, with nothing
    // nearer, is found with the second box at the latest.
    const float around[] = {reach.x, reach.y, reach.x};
    query_->findNearestPoly(&point.x, around, &filter_, &spot.Polygon, &spot.Point.x);
    if (spot) break;
  }
  return spot;
}

WalkMesh::Spot WalkMesh::GroundNear(Vec2 point, const Spot& from) {
  constexpr int Most = 1024;
  constexpr float AnyHeight = 1e5f, Same = 1;
  // Has to come before any part is asked for: a new tile would clear the list that own points
  // into.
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
    // An open part can't be judged by its area yet, so it counts as ground. A closed one of 100 by
    // 200 is too small, but is still taken if he stands on it himself.
    const bool ground = source_.Frame.Dungeon || !part.Open.empty() || part.Area >= LeastGround;
    if (!ground && &part != own) continue;
    Vec3 nearest;
    bool over = false;
    query_->closestPointOnPoly(polygon, middle, &nearest.x, &over);
    const float away = over ? 0 : std::hypot(nearest.x - point.x, nearest.z - point.y);
    // Among those about equally near, the highest wins: with floors at 10 and 300 both under the
    // point, 300 is taken. The least distance never grows again, so a row of slightly farther ones
    // can't lead away step by step.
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
  // Looks at the line at least every quarter of a region: 2.6 regions make 11 steps and 12 points.
  // A region that is only clipped may be missed; Join takes in more if the ends don't hang
  // together yet.
  const int steps = static_cast<int>(glm::length(way) / (RegionPlace::Size / 4)) + 1;
  std::set<RegionPlace> between;
  for (int i = 0; i <= steps; ++i)
    between.insert(source_.Frame.RegionOf(
        from.Point + way * (static_cast<float>(i) / static_cast<float>(steps))));
  TakeIn(between, goesOn);
  if (!Join(from, to, goesOn)) return {};
  const std::vector<dtPolyRef> polygons = Corridor(from, to);
  if (polygons.empty()) return {};
  // At most one corner for each border between polygons, besides the start and the goal.
  std::vector<Vec3> corners(polygons.size() + 2);
  int count = 0;
  query_->findStraightPath(&from.Point.x, &to.Point.x, polygons.data(),
                           static_cast<int>(polygons.size()), &corners[0].x, nullptr, nullptr,
                           &count, static_cast<int>(corners.size()));
  if (count == 0) return {};
  corners.resize(static_cast<std::size_t>(count));
  // Before the length is measured, as it moves corners.
  KeepClear(corners);
  Way found{std::move(corners)};
  for (std::size_t i = 1; i < found.Corners.size(); ++i)
    found.Length += FlatDistance(found.Corners[i - 1], found.Corners[i]);
  return found;
}

// The polygons on the way. A search that has touched all that it may ends with the part that leads
// nearest to the goal, and calls that a success: the next one goes on from there.
std::vector<dtPolyRef> WalkMesh::Corridor(const Spot& from, const Spot& to) const {
  std::vector<dtPolyRef> way{from.Polygon}, piece(LongestPiece);
  std::set<dtPolyRef> ends;
  Vec3 at = from.Point;
  while (way.back() != to.Polygon) {
    int count = 0;
    const dtStatus found = query_->findPath(way.back(), to.Polygon, &at.x, &to.Point.x, &filter_,
                                            piece.data(), &count, LongestPiece);
    if (dtStatusFailed(found) || count == 0) return {};
    piece.resize(static_cast<std::size_t>(count));
    const bool whole = piece.back() == to.Polygon,
               cut = dtStatusDetail(found, DT_OUT_OF_NODES | DT_BUFFER_TOO_SMALL);
    // A search that stopped short without running out of room has seen everything and found no
    // way. One that ends where an earlier one did would go round for ever, so that is given up
    // too.
    if (!whole && (!cut || !ends.insert(piece.back()).second)) return {};
    // Where it comes back out of what the last piece led into, it goes past instead.
    auto before = static_cast<std::ptrdiff_t>(way.size());
    // The first polygon is the one that the way already ends with. If A B C D is followed by D C
    // E, the way is cut back at C and becomes A B C E, without the detour to D.
    for (std::size_t i = 1; i < piece.size(); ++i) {
      const auto old = way.begin() + before, met = std::find(way.begin(), old, piece[i]);
      if (met != old) {
        before = met - way.begin();
        way.erase(met, way.end());
      }
      way.push_back(piece[i]);
    }
    // Back to full size, since findPath is told that it may write that many.
    piece.resize(LongestPiece);
    query_->closestPointOnPoly(way.back(), &at.x, &at.x, nullptr);
  }
  return way;
}

// Goes around corners farther off, where there is room: the server's body, which runs beside ours,
// has to get past them too.
void WalkMesh::KeepClear(std::vector<Vec3>& corners) const {
  // The ray stops a little before its goal: over 50 it goes 49. Detour leaves a huge t when
  // nothing was hit, so more than 1 means that the end was reached. A goal nearer than that gives
  // a ray of no length.
  const auto reaches = [this](const Spot& from, Vec3 to) {
    const Vec3 way = to - from.Point;
    const float length = std::max(glm::length(way), Touch);
    const Vec3 end = from.Point + way * ((length - Touch) / length);
    dtRaycastHit hit{};
    return dtStatusSucceed(
               query_->raycast(from.Polygon, &from.Point.x, &end.x, &filter_, 0, &hit)) &&
           hit.t > 1;
  };
  // Start and goal stay where they are. The corner before has been moved already, so the rays are
  // tried against its new place.
  for (std::size_t i = 1; i + 1 < corners.size(); ++i) {
    const Vec3 in = corners[i] - corners[i - 1], out = corners[i] - corners[i + 1];
    // The sum points to the outside of the bend, away from what the way goes around: coming along
    // +x and leaving along +z gives 1, -1, and 20 off moves the corner by about 14, -14. The tiny
    // addition keeps two corners in one place from dividing by zero.
    const Vec2 aside = glm::normalize(Vec2(in.x, in.z) + Vec2(1e-6f)) +
                       glm::normalize(Vec2(out.x, out.z) + Vec2(1e-6f));
    // Straight on, there is no outside.
    if (glm::length(aside) < 1e-3f) continue;
    for (const float off : Clearances) {
      const Vec2 away = glm::normalize(aside) * off;
      const Vec3 wished = corners[i] + Vec3(away.x, 0, away.y);
      const float around[] = {1, Above, 1};
      Spot spot;
      query_->findNearestPoly(&wished.x, around, &filter_, &spot.Polygon, &spot.Point.x);
      // The widest distance from which both neighbours can still be reached in a straight line is
      // taken; if none will do, the corner stays.
      if (!spot || !reaches(spot, corners[i - 1]) || !reaches(spot, corners[i + 1])) continue;
      corners[i] = spot.Point;
      break;
    }
  }
}

void WalkMesh::Doubt(Vec3 point) {
  const Spot spot = SpotOf(point);
  if (!spot) return;
  // The whole polygon becomes dear, not closed: 10 through it count as 300, so a way still leads
  // there when there is no better one.
  mesh_->setPolyArea(spot.Polygon, Doubtful);
  doubted_.push_back(spot.Polygon);
}

void WalkMesh::TrustAll() {
  // Area 0 has the usual cost again. A polygon whose tile has been dropped meanwhile has a stale
  // reference, which Detour turns down.
  for (const dtPolyRef polygon : doubted_) mesh_->setPolyArea(polygon, 0);
  doubted_.clear();
}

}  // namespace automation
