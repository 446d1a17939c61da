/*
 * Turns a piece of ground into a Detour tile with the help of Recast. Heights are sampled in the
 * middle of each cell, from the terrain and from the objects on it, and become thin spans in a
 * height field. The walls then close the cells that they cross, and the open rest is outlined, cut
 * into polygons and packed. Each step reads what the one before has left in the members, so their
 * order is fixed. A digest of all input decides whether a kept tile can stand in for the work.
 */
#include "automation/walk/land_tile.h"

#include <DetourAlloc.h>
#include <DetourNavMeshBuilder.h>
#include <Recast.h>
#include <algorithm>
#include <cmath>
#include <span>
#include <string>
#include <vector>

#include "automation/walk/kept_tiles.h"
#include "world/terrain/footing.h"
#include "world/terrain/wall_height.h"

namespace automation {

namespace {

using engine::Vec2;

// Another one after each change of how tiles are made: what was kept before it would still be used,
// since the app's version stays the same while somebody works on it.
constexpr int Making = 1;

constexpr int Rim = 4;           // cells beyond the edge, so that neighbours fit together
constexpr int LeastIsland = 60;  // cells; nobody wants to go to a smaller one
constexpr int JoinedRegion = 400;
constexpr float Straightened = 1.3f;  // cells that an edge may be off
// Units: a bridge differs from its river. Finer heights take most of the time.
constexpr float HeightEvery = 120, HeightError = 12;
constexpr int Corners = 6;       // of a polygon
constexpr float Highest = 8000;  // above the lowest point; what Recast can tell apart

// Recast's objects have a free function for each type. As a template argument it takes no room in
// the pointer.
template <class Thing, void (*Free)(Thing*)>
struct Freed {
  void operator()(Thing* thing) const { Free(thing); }
};
template <class Thing, void (*Free)(Thing*)>
using Owned = std::unique_ptr<Thing, Freed<Thing, Free>>;

// The steps of Recast from heights to polygons. Each says whether it has worked; only a lack of
// memory stops one.
class TileMaker {
 public:
  // The rim is added on each side: 100 columns become 108, and the corner moves back by 4 cells of
  // 5 units, so by 20.
  TileMaker(const world::Footing& feet, const TilePlace& place)
      : feet_(feet),
        place_(place),
        width_(place.Columns + 2 * Rim),
        depth_(place.Rows + 2 * Rim),
        corner_(place.Corner - Vec2(Rim * WalkScale::Cell)) {}

  // Sampling comes before the lookup in any case, since the digest is taken of the samples. What a
  // hit saves is all the work of Recast.
  LandTile Make(const KeptTiles& kept) {
    FindSurfaces();
    if (surfaces_.empty()) return {};
    if (kept.None()) return MakeAnew();
    const engine::Sha256Digest ground = Ground(kept.Version());
    if (auto known = kept.Find(place_, ground)) return std::move(*known);
    LandTile made = MakeAnew();
    if (made.Bytes) kept.Keep(place_, ground, made);  // else it may only have lacked memory
    return made;
  }

 private:
  struct Surface {
    int X, Z;
    float Height;
    int Open;  // 0 or 1; as wide as the others, since a digest is taken of all their bytes
  };

  LandTile MakeAnew() {
    if (!Raise() || !Compact()) return {};
    // Between the two: `CloseAt` needs the compact field to find surfaces, and `Outline` then
    // keeps a distance from whatever is closed by now.
    EachWall([this](const world::WalkingCells::Wall& wall, Vec2 least, Vec2 most) {
      Close(wall, least, most);
    });
    return Outline() ? Pack() : LandTile{};
  }

  // Of all that `MakeAnew` goes by.
  engine::Sha256Digest Ground(const std::string& version) const {
    engine::DigestBuilder digest(engine::DigestBuilder::Kind::Sha256);
    // Takes the raw bytes of each value, so just types without padding may be given, or equal
    // ground would get different digests.
    const auto add = [&digest](const auto&... values) {
      (digest.Add(std::as_bytes(std::span(&values, 1))), ...);
    };
    digest.Add(engine::AsBytes(version));
    add(Making, place_.Column, place_.Row, place_.Corner, width_, depth_);
    digest.Add(std::as_bytes(std::span(surfaces_)));
    // The bucket's least corner goes along, since a wall closes cells just within its bucket. The
    // most corner follows from it.
    EachWall([&](const world::WalkingCells::Wall& wall, Vec2 least, Vec2) {
      add(least, wall.From, wall.To, wall.Low, wall.High);
    });
    engine::Sha256Digest all;
    std::ranges::copy(digest.Finish(), all.begin());
    return all;
  }

  // With the corner at 100, cell 0 is sampled at 102.5.
  Vec2 Middle(int x, int z) const {
    return corner_ +
           Vec2(static_cast<float>(x) + 0.5f, static_cast<float>(z) + 0.5f) * WalkScale::Cell;
  }

  // A cell can get several surfaces, such as a river bed and the bridge above it. They are
  // gathered row by row, and as the digest covers them in this order, another order would make
  // kept tiles useless.
  void FindSurfaces() {
    surfaces_.reserve(static_cast<std::size_t>(width_) * static_cast<std::size_t>(depth_));
    for (int z = 0; z < depth_; ++z)
      for (int x = 0; x < width_; ++x) {
        const Vec2 at = Middle(x, z);
        // No number means that there is no terrain here, and no surface is added. Blocked ground
        // does go in, but closed, and so still takes headroom from what lies below it.
        if (const float ground = feet_.Terrain.HeightAt(at.x, at.y); !std::isnan(ground))
          surfaces_.push_back({x, z, ground, !feet_.Terrain.BlockedAt(at.x, at.y)});
        if (const auto* bucket = feet_.Objects.At(at))
          for (const auto& cell : bucket->Cells)
            if (cell.Covers(at)) surfaces_.push_back({x, z, cell.HeightAt(at), true});
      }
    if (surfaces_.empty()) return;
    // Two units of air below the lowest surface keep its span above zero. A least height of 37.6
    // gives 35 here, and a span from 2 to 3 in `Raise`.
    lowest_ = std::floor(std::ranges::min(surfaces_, {}, &Surface::Height).Height) - 2;
  }

  bool Raise() {
    // Recast has the height in the middle, so the Y of a flat point becomes its Z.
    const float least[] = {corner_.x, lowest_, corner_.y};
    const float most[] = {corner_.x + static_cast<float>(width_) * WalkScale::Cell,
                          lowest_ + Highest,
                          corner_.y + static_cast<float>(depth_) * WalkScale::Cell};
    heights_.reset(rcAllocHeightfield());
    if (!rcCreateHeightfield(&context_, *heights_, width_, depth_, least, most, WalkScale::Cell,
                             WalkScale::CellHeight))
      return false;
    for (const Surface& surface : surfaces_) {
      // At least 1, since the span begins one below and is stored unsigned.
      const int top =
          static_cast<int>(std::clamp(std::round(surface.Height - lowest_), 1.0f, Highest));
      if (!rcAddSpan(&context_, *heights_, surface.X, surface.Z,
                     static_cast<unsigned short>(top - 1), static_cast<unsigned short>(top),
                     surface.Open ? RC_WALKABLE_AREA : RC_NULL_AREA, 0))
        return false;
    }
    // Closes surfaces with less than 12 units of air above them, such as the ground under a low
    // bridge.
    rcFilterWalkableLowHeightSpans(&context_, static_cast<int>(WalkScale::Room), *heights_);
    return true;
  }

  // Neighbouring surfaces are joined if their heights differ by no more than 8 and both leave 12
  // units of common room. As a height cell is 1 unit, the scale's numbers can be passed as they
  // are.
  bool Compact() {
    open_.reset(rcAllocCompactHeightfield());
    return rcBuildCompactHeightfield(&context_, static_cast<int>(WalkScale::Room),
                                     static_cast<int>(WalkScale::Step), *heights_, *open_);
  }

  // Walls stand in the buckets that they touch; each closes its cells in its own bucket.
  template <class Visit>
  void EachWall(const Visit& visit) const {
    constexpr float Bucket = 60;
    const Vec2 end =
        corner_ + Vec2(static_cast<float>(width_), static_cast<float>(depth_)) * WalkScale::Cell;
    // Rounded down, also below zero: a corner at -20 lies in the bucket from -60 to 0.
    for (float z = std::floor(corner_.y / Bucket); z * Bucket < end.y; ++z)
      for (float x = std::floor(corner_.x / Bucket); x * Bucket < end.x; ++x) {
        const Vec2 least = Vec2(x, z) * Bucket;
        // Asks at the bucket's middle, so that rounding at its edge can't yield the neighbour.
        if (const auto* bucket = feet_.Objects.At(least + Bucket / 2))
          for (const auto& wall : bucket->Walls) visit(wall, least, least + Bucket);
      }
  }

  void Close(const world::WalkingCells::Wall& wall, Vec2 least, Vec2 most) {
    const Vec2 way = wall.To - wall.From;
    // Points lie at most half a cell apart, so that no cell on the way is stepped over unless its
    // corner is barely touched. A wall of 20 units gets 9 steps of 2.2. At least one step also
    // keeps a wall without length from dividing by zero.
    const int steps = static_cast<int>(glm::length(way) / (WalkScale::Cell / 2)) + 1;
    for (int i = 0; i <= steps; ++i) {
      const Vec2 at = wall.From + way * (static_cast<float>(i) / static_cast<float>(steps));
      if (at.x < least.x || at.y < least.y || at.x > most.x || at.y > most.y) continue;
      const int x = static_cast<int>(std::floor((at.x - corner_.x) / WalkScale::Cell)),
                z = static_cast<int>(std::floor((at.y - corner_.y) / WalkScale::Cell));
      // Buckets reach beyond the tile's edge, and so do their walls.
      if (x >= 0 && z >= 0 && x < width_ && z < depth_) CloseAt(x, z, wall);
    }
  }

  // Closes just those surfaces of the cell at whose height the wall stops somebody. The others
  // above or below stay open, so a wall under a bridge doesn't block the bridge.
  void CloseAt(int x, int z, const world::WalkingCells::Wall& wall) {
    const rcCompactCell& cell = open_->cells[x + z * width_];
    for (unsigned i = cell.index; i < cell.index + cell.count; ++i) {
      const float height = lowest_ + static_cast<float>(open_->spans[i].y);
      if (world::StopsAt(wall, height)) open_->areas[i] = RC_NULL_AREA;
    }
  }

  bool Outline() {
    open_->borderSize = Rim;
    contours_.reset(rcAllocContourSet());
    polygons_.reset(rcAllocPolyMesh());
    heightsOf_.reset(rcAllocPolyMeshDetail());
    // The first step that fails ends the chain. Eroding by 1 cell keeps ways 5 units off walls and
    // edges, which is the walker's radius. Without polygons there is nothing to give heights to,
    // and the place counts as one without ways.
    return rcErodeWalkableArea(&context_, 1, *open_) && rcBuildDistanceField(&context_, *open_) &&
           rcBuildRegions(&context_, *open_, Rim, LeastIsland, JoinedRegion) &&
           rcBuildContours(&context_, *open_, Straightened, 0, *contours_) &&
           rcBuildPolyMesh(&context_, *contours_, Corners, *polygons_) && polygons_->npolys > 0 &&
           rcBuildPolyMeshDetail(&context_, *polygons_, *open_, HeightEvery, HeightError,
                                 *heightsOf_);
  }

  LandTile Pack() {
    // Detour's filter passes over polygons without any flag, so each gets one. The same area for
    // all means the same cost everywhere.
    std::fill_n(polygons_->flags, polygons_->npolys, static_cast<unsigned short>(1));
    std::fill_n(polygons_->areas, polygons_->npolys, static_cast<unsigned char>(0));
    dtNavMeshCreateParams tile{};
    tile.verts = polygons_->verts;
    tile.vertCount = polygons_->nverts;
    tile.polys = polygons_->polys;
    tile.polyFlags = polygons_->flags;
    tile.polyAreas = polygons_->areas;
    tile.polyCount = polygons_->npolys;
    tile.nvp = polygons_->nvp;
    tile.detailMeshes = heightsOf_->meshes;
    tile.detailVerts = heightsOf_->verts;
    tile.detailVertsCount = heightsOf_->nverts;
    tile.detailTris = heightsOf_->tris;
    tile.detailTriCount = heightsOf_->ntris;
    tile.tileX = place_.Column;
    tile.tileY = place_.Row;
    // Recast has already taken the rim off these bounds, so neighbouring tiles meet at their edges
    // without overlapping.
    std::copy_n(polygons_->bmin, 3, tile.bmin);
    std::copy_n(polygons_->bmax, 3, tile.bmax);
    tile.walkableHeight = WalkScale::Room;
    tile.walkableRadius = WalkScale::Radius;
    tile.walkableClimb = WalkScale::Step;
    tile.cs = WalkScale::Cell;
    tile.ch = WalkScale::CellHeight;
    tile.buildBvTree = false;  // a fifth of the memory, for a search that takes no longer
    unsigned char* bytes = nullptr;
    int size = 0;
    if (!dtCreateNavMeshData(&tile, &bytes, &size)) return {};
    // Detour has allocated the bytes, and from here on the tile owns them.
    return {std::unique_ptr<unsigned char, LandTile::Free>(bytes), static_cast<std::size_t>(size)};
  }

  const world::Footing& feet_;
  const TilePlace& place_;
  const int width_, depth_;
  const Vec2 corner_;
  std::vector<Surface> surfaces_;
  float lowest_ = 0;
  // False: no log and no timers.
  rcContext context_{false};
  Owned<rcHeightfield, rcFreeHeightField> heights_;
  Owned<rcCompactHeightfield, rcFreeCompactHeightfield> open_;
  Owned<rcContourSet, rcFreeContourSet> contours_;
  Owned<rcPolyMesh, rcFreePolyMesh> polygons_;
  Owned<rcPolyMeshDetail, rcFreePolyMeshDetail> heightsOf_;
};

}  // namespace

void LandTile::Free::operator()(unsigned char* bytes) const {
  dtFree(bytes);
}

LandTile MakeLandTile(const world::Footing& feet, const TilePlace& place, const KeptTiles& kept) {
  return TileMaker(feet, place).Make(kept);
}

}  // namespace automation
