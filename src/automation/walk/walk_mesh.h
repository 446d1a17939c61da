#pragma once

#include <DetourNavMesh.h>
#include <DetourNavMeshQuery.h>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <vector>

#include "automation/walk/kept_tiles.h"
#include "automation/walk/land_tile.h"
#include "world/terrain/region_parts.h"

namespace world {
struct MapTables;
}

namespace automation {

// Where one can walk, and the way there: the whole land, or one dungeon. Regions are read when a
// way may lead through them. Points are those of its frame, which is the same whatever world is
// open; a tenth of them are X and Y as the player reads them. One thread at a time.
class WalkMesh {
 public:
  using Files = std::shared_ptr<const gamedata::GameSnapshot>;
  static constexpr world::MapFrame LandFrame{{135, 92}};

  WalkMesh(const Files& files, float yawSign, KeptTiles kept = {});    // the land
  WalkMesh(const Files& files, float yawSign, std::uint16_t dungeon);  // throws when it's missing
  ~WalkMesh();

  // A point on the mesh. Tiles that no search has used since the last `BeginSearch` may go, and
  // their spots with them.
  struct Spot {
    dtPolyRef Polygon = 0;
    engine::Vec3 Point{0};
    explicit operator bool() const { return Polygon != 0; }  // false: nowhere
  };
  void BeginSearch();
  // Where somebody stands, also a little beside the mesh.
  Spot SpotOf(engine::Vec3 point);
  // The nearest ground to a point of the map, of several floors the highest. Roofs and rocks are
  // none, unless `from` is there too.
  Spot GroundNear(engine::Vec2 point, const Spot& from);

  struct Way {
    std::vector<engine::Vec3> Corners;  // with both ends
    float Length = 0;
  };
  // None: nothing joins the two. `goesOn` is asked before each new region is taken in.
  std::optional<Way> Find(const Spot& from, const Spot& to, const std::function<bool()>& goesOn);

  // Ways avoid what lies there, as long as there is another one.
  void Doubt(engine::Vec3 point);
  void TrustAll();

  // How many polygons one look for a way may touch. Ways that need more are put together.
  void LimitSearch(int polygons);

  void ForgetGround();  // what tiles are made from; they stay
  std::size_t TileCount() const { return tiles_.size(); }
  std::size_t Bytes() const;

 private:
  // Everything that one can walk to from a place, as far as it is known.
  struct Part {
    float Area = 0;
    std::set<world::RegionPlace> Open;  // it may go on there
  };
  struct Tile {
    dtTileRef Ref = 0;  // 0: nowhere to walk there
    std::size_t Bytes = 0;
    unsigned Used = 0;  // in which search
  };
  void Begin(engine::Vec2 corner, float width, float depth, int tiles);
  bool Exists(world::RegionPlace region) const;
  using Ground = std::shared_ptr<const world::RegionParts>;  // null: none there
  const Ground& ReadGround(world::RegionPlace region);
  std::vector<Ground> GroundAround(world::RegionPlace region);
  void TakeIn(const std::set<world::RegionPlace>& regions, const std::function<bool()>& goesOn);
  void TakeInAround(engine::Vec2 point, float reach);
  void AddTile(world::RegionPlace region, LandTile made);
  bool MakeRoom(std::size_t coming);

  void FindParts();
  void Fill(dtPolyRef from);
  int& MarkOf(dtPolyRef polygon);
  const Part& PartOf(dtPolyRef polygon);

  bool Join(const Spot& from, const Spot& to, const std::function<bool()>& goesOn);
  std::vector<dtPolyRef> Corridor(const Spot& from, const Spot& to) const;
  void KeepClear(std::vector<engine::Vec3>& corners) const;

  world::RegionSource source_;
  const KeptTiles kept_;
  std::shared_ptr<const world::MapTables> tables_;  // held, or each question would read them
  std::map<world::RegionPlace, Ground> read_;
  std::map<world::RegionPlace, Tile> tiles_;
  unsigned searches_ = 0;
  std::unique_ptr<dtNavMesh, void (*)(dtNavMesh*)> mesh_{dtAllocNavMesh(), dtFreeNavMesh};
  std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> query_{dtAllocNavMeshQuery(),
                                                                    dtFreeNavMeshQuery};
  dtQueryFilter filter_;
  std::vector<Part> parts_;              // empty: to be found anew
  std::vector<std::vector<int>> marks_;  // the part of each polygon, by tile
  std::vector<dtPolyRef> doubted_;
};

}  // namespace automation
