/*
 * Streams the terrain around a moving centre and fills it with objects, a little in each frame. A
 * place is entered in regions_ when it is asked for, Adopt fills the entry with what the loader
 * read, and DoPiece then tells the looks and places the waiting objects until the frame's time is
 * spent. Regions that are far and old enough are dropped one at a time. A dungeon replaces the
 * regions altogether, and its objects wait in dungeonObjects_ but pass through the same pieces. An
 * entry in regions_ is what keeps a place from being queued twice, so it has to exist before
 * anything is adopted.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <exception>
#include <fmt/format.h>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/platform/worker.h"
#include "engine/space/collider.h"
#include "world/terrain/map_tables.h"
#include "world/terrain/terrain_collider.h"
#include "world/terrain/world_object.h"
#include "world/terrain/world_step.h"
#include "world/terrain/world_terrain.h"

namespace world {
namespace {

// A reach of 2 means two regions to each side of the centre, a square of 5 by 5.
constexpr std::array<int, 5> ReachOfSight = {1, 2, 2, 3, 3};  // of regions, by the sight range
constexpr double Young = 5;                                   // seconds in which a region stays
constexpr double FrameShare = 6, HurriedShare = 16;           // milliseconds a frame
constexpr int ObjectsAtOnce = 32;

// Gives the file's name without folders and ending: "a/b/tree.x" becomes "tree". Without a slash
// find_last_of gives npos, and npos + 1 wraps to 0, so the whole path is kept.
std::string NameOf(std::string_view path) {
  path = path.substr(path.find_last_of('/') + 1);
  return std::string(path.substr(0, path.find_last_of('.')));
}

}  // namespace

// Show goes first because it may move the centre, by which Step chooses what to drop and what to
// place.
void WorldStep::OnLateStep() {
  if (!World) return;
  World->Show();
  World->Step();
}

// Also serves as the mark of a frame: centreSet_, cameraServed_ and budgetOf_ are compared with it
// for equality, which relies on the time standing still within a frame.
double WorldTerrain::Now() const {
  return scene_.OwnEngine().Time().RealTime();
}

int WorldTerrain::Reach() const {
  return ReachOfSight[static_cast<std::size_t>(std::clamp(SightRange, 0, 4))];
}

void WorldTerrain::Show() {
  if (engine::Camera* camera = engine::MainCamera()) {
    // The camera sets the centre only if nobody has set it in this frame, so a centre given by a
    // caller wins.
    if (centreSet_ != Now()) SetStreamingCentre(camera->Owner().Position());
    if (cameraServed_ != Now()) UpdateForCamera(*camera);
  }
  if (!GroundOnly) structures_.Step(*this, Now());
}

void WorldTerrain::Step() {
  DropFarRegion();
  ProcessQueuedLoads(Hurries ? HurriedShare : FrameShare);
}

// The base region is there on return, while the rings around it are only queued, the nearer ones
// first. The test for the ring skips its inside, which earlier rounds have queued: ring 1 adds 8
// places, ring 2 adds 16.
void WorldTerrain::LoadRegionsAround(int radius) {
  const RegionPlace base = BaseRegion();
  LoadTerrainRegion(base.Column, base.Row);
  for (int ring = 1; ring <= radius; ++ring)
    for (int row = -ring; row <= ring; ++row)
      for (int column = -ring; column <= ring; ++column)
        if (std::max(std::abs(column), std::abs(row)) == ring)
          QueueRegion(base.Column + column, base.Row + row);
}

void WorldTerrain::QueueRegion(int column, int row) {
  const RegionPlace place{column, row};
  // try_emplace both tests and marks: a place that is known already, read or not, isn't requested
  // again.
  if (IsDungeon() || !loader_ || !regions_.try_emplace(place).second) return;
  loader_->Request(place);
}

void WorldTerrain::LoadTerrainRegion(int column, int row) {
  const RegionPlace place{column, row};
  // The lookup creates the entry if there is none, and it must, because Adopt ignores parts for a
  // place without one. A place that is queued but unread is fetched here all the same.
  if (IsDungeon() || !loader_ || regions_[place].Read) return;
  Adopt(loader_->Get(place));
}

void WorldTerrain::LoadGroundWithin(engine::Vec3 point, float radius) {
  const RegionPlace low = RegionOf(point - radius), high = RegionOf(point + radius);
  for (int row = low.Row; row <= high.Row; ++row)
    for (int column = low.Column; column <= high.Column; ++column) LoadTerrainRegion(column, row);
}

// Places what waits around the point at once, without regard to the frame's time, so that the
// colliders stand when this returns. Objects are taken from whole regions, so some far outside the
// radius are placed too.
void WorldTerrain::PrepareColliders(engine::Vec3 point, float radius) {
  while (!dungeonObjects_.Waiting.empty()) PlaceObject(dungeonObjects_);
  if (IsDungeon()) return;
  LoadGroundWithin(point, radius);
  const RegionPlace low = RegionOf(point - radius), high = RegionOf(point + radius);
  for (auto& [place, entry] : regions_)
    if (place.Column >= low.Column && place.Column <= high.Column && place.Row >= low.Row &&
        place.Row <= high.Row)
      while (!entry.Waiting.empty()) PlaceObject(entry);
}

void WorldTerrain::Adopt(RegionParts parts) {
  const RegionPlace place = parts.Region.Place;
  const auto found = regions_.find(place);
  if (found == regions_.end() || found->second.Read) return;  // dropped meanwhile
  Entry& entry = found->second;
  // Set before the ground is looked at, so a region without ground counts as read and isn't asked
  // for again.
  entry.Read = true;
  entry.Since = Now();
  readSeconds_ += parts.Seconds;
  ++readRegions_;
  if (!parts.Region.Ground) {
    // Beyond the edge of the map there is nothing to be missed.
    if (tables_->Info.Present.empty() || tables_->Info.Has(place.Column, place.Row))
      LoadLog.push_back(std::move(parts.Problem));
    return;
  }
  engine::Object& ground = scene_.Create("terrain cells", root_.Get());
  // The collider has to be made before the region is moved into footing_ below, as it would find
  // an emptied one afterwards.
  ground.Add<TerrainCollider>(parts.Region);
  entry.Standing.emplace_back(ground);
  footing_.Objects.Take(std::move(parts.Cells));
  footing_.Terrain.Add(std::move(parts.Region));
  std::ranges::move(parts.Objects, std::back_inserter(entry.Waiting));
}

// The time is counted per frame and not per call: spent_ goes on growing over several calls in one
// frame. At least one piece is done in each call, and a piece isn't cut short, so with 6 ms and
// pieces of 4 ms two are done and 8 ms are used.
void WorldTerrain::ProcessQueuedLoads(double milliseconds) {
  if (budgetOf_ != Now()) {
    budgetOf_ = Now();
    spent_ = 0;
  }
  do {
    const engine::Stopwatch watch;
    const bool more = DoPiece(milliseconds - spent_);
    const double took = watch.Seconds() * 1000;
    spent_ += took;
    longestPiece_ = std::max(longestPiece_, took);
    if (!more) return;
    // A run that must be the same again can't depend on how busy its machine is.
  } while (engine::WorksAtOnce() || spent_ < milliseconds);
}

// Does the most urgent piece of work and says whether to ask again. Ground that has been read
// comes first, then what the looks must be told, then objects, and the looks build only when
// nothing else is left.
bool WorldTerrain::DoPiece(double milliseconds) {
  if (!loader_) return false;
  if (auto parts = loader_->TakeReady()) {
    Adopt(std::move(*parts));
    return true;
  }
  if (GroundOnly) return false;
  if (looks_ && TellLooks()) return true;
  // Waiting dungeon objects go before those of any region: least stays 0, and no distance is below
  // that.
  Entry* nearest = dungeonObjects_.Waiting.empty() ? nullptr : &dungeonObjects_;
  int least = 0;
  for (auto& [place, entry] : regions_) {
    const int away = place.DistanceTo(centreRegion_.value_or(BaseRegion()));
    if (entry.Waiting.empty() || (nearest && away >= least)) continue;
    nearest = &entry;
    least = away;
  }
  if (nearest) {
    // Objects are placed in groups, so that the search for the nearest region isn't repeated for
    // each one.
    for (int i = 0; i < ObjectsAtOnce && !nearest->Waiting.empty(); ++i) PlaceObject(*nearest);
    return true;
  }
  // What is still being read elsewhere is no reason to ask again in this frame.
  if (looks_) looks_->Build(std::max(milliseconds, 0.0));
  return false;
}

// Tells the looks of one region that left or came, and returns false when there is nothing to
// tell. Those that left go first, so a place dropped and read again isn't hidden after it has come
// back.
bool WorldTerrain::TellLooks() {
  if (!toHide_.empty()) {
    looks_->RegionLeft(toHide_.back());
    toHide_.pop_back();
    return true;
  }
  for (auto& [place, entry] : regions_) {
    if (entry.Shown || !entry.Read) continue;
    // Marked even if the region turns out to have no ground, or it would be searched for again
    // each time.
    entry.Shown = true;
    if (const TerrainRegion* region = footing_.Terrain.Find(place)) {
      looks_->RegionCame(*region);
      return true;
    }
  }
  return false;
}

// Needs a waiting object; the callers check that. It is taken off the queue before its row is
// looked up, so an unknown id is skipped and the loops that empty the queue still end.
void WorldTerrain::PlaceObject(Entry& entry) {
  const StandingObject standing = std::move(entry.Waiting.front());
  entry.Waiting.pop_front();
  const auto row = tables_->Objects.find(standing.Id);
  if (row == tables_->Objects.end()) return;
  entry.Standing.emplace_back(PlaceModel(row->second.Model, standing, row->second.Collides()));
}

engine::Object& WorldTerrain::PlaceModel(const std::string& path, const StandingObject& standing,
                                         bool collides) {
  engine::Object& object = scene_.Create(NameOf(path), objectRoot_.Get());
  object.SetLocalPosition(standing.Position);
  object.SetLocalRotation(standing.Rotation);
  object.SetLocalScale(engine::Vec3(standing.Scale));
  auto& mark = object.Add<WorldObject>();
  mark.Path = path;
  mark.Collides = collides;
  mark.Room = standing.Room;
  if (standing.Shape) {
    auto& shape = object.Add<engine::MeshCollider>();
    shape.Tree = standing.Shape;
    // What is too small to be a wall goes to a layer of its own, judged by the box of its shape.
    if (!WorldObject::IsWall(shape.Box())) object.SetLayer(WorldObject::SmallLayer);
  }
  // Told last, when the object has its place, mark and shape.
  if (looks_) looks_->ObjectCame(object);
  return object;
}

void WorldTerrain::SetStreamingCentre(engine::Vec3 point) {
  centreSet_ = Now();
  // Kept in a dungeon too, where CurrentArea finds the room by it.
  centre_ = point;
  if (IsDungeon()) return;
  const RegionPlace region = RegionOf(point);
  const int reach = Reach();
  // Moving about inside one region changes nothing in the queue; only a new region or another
  // reach does.
  if (centreRegion_ == region && reached_ == reach) return;
  centreRegion_ = region;
  reached_ = reach;
  // Those that nobody has begun to read and that are far now can wait.
  std::erase_if(regions_, [&](const auto& known) {
    const bool far = !known.second.Read && known.first.DistanceTo(region) > reach;
    if (far) loader_->CallOff(known.first);
    return far;
  });
  std::vector<RegionPlace> near;
  for (int row = -reach; row <= reach; ++row)
    for (int column = -reach; column <= reach; ++column)
      near.push_back({region.Column + column, region.Row + row});
  // Sorted by the distance from the point to each region's middle, so from a region's edge the
  // neighbour across it is requested before the one behind. Height doesn't count.
  std::ranges::stable_sort(near, {}, [&](RegionPlace place) {
    const engine::Vec3 middle = Frame().OriginOf(place) + RegionPlace::Size / 2;
    return std::hypot(middle.x - point.x, middle.z - point.z);
  });
  for (const RegionPlace place : near) QueueRegion(place.Column, place.Row);
}

void WorldTerrain::DropFarRegion() {
  if (!centreRegion_) return;
  // Regions are kept at least one step beyond the reach, so that walking to and fro over a border
  // doesn't drop and read them in turn. A reach of 1 keeps up to 3, a reach of 3 up to 4.
  const int keep = std::max(Reach(), 2) + 1;
  for (auto at = regions_.begin(); at != regions_.end(); ++at)
    if (at->second.Read && at->first.DistanceTo(*centreRegion_) > keep &&
        Now() - at->second.Since > Young)
      return Drop(at);
}

void WorldTerrain::DropRegion(int column, int row) {
  if (const auto found = regions_.find({column, row}); found != regions_.end()) Drop(found);
}

// Takes a region out of everything that knows it; the iterator is invalid afterwards.
void WorldTerrain::Drop(Entries::iterator entry) {
  const RegionPlace place = entry->first;
  if (loader_) loader_->CallOff(place);
  for (const auto& object : entry->second.Standing)
    if (object) object->Destroy();
  // Has to be asked before the terrain drops the region. The looks hear of it later, through
  // TellLooks.
  if (footing_.Terrain.Find(place) && entry->second.Shown) toHide_.push_back(place);
  footing_.Terrain.Drop(place);
  footing_.Objects.Drop(place.Id());
  regions_.erase(entry);
}

bool WorldTerrain::IsReady() const {
  return dungeon_ || footing_.Terrain.Find(BaseRegion()) != nullptr;
}

bool WorldTerrain::IsLoading() const {
  const RegionPlace centre = centreRegion_.value_or(BaseRegion());
  return std::ranges::any_of(regions_, [&](const auto& known) {
    // Only the centre and its eight neighbours count, and only places that have been asked for.
    return !known.second.Read && known.first.DistanceTo(centre) <= 1;
  });
}

bool WorldTerrain::IsBuilding() const {
  const RegionPlace centre = centreRegion_.value_or(BaseRegion());
  return IsLoading() || std::ranges::any_of(regions_, [&](const auto& known) {
           return !known.second.Waiting.empty() && known.first.DistanceTo(centre) <= 1;
         });
}

bool WorldTerrain::IsRegionLoaded(int column, int row) const {
  const auto found = regions_.find({column, row});
  // Also true for a place that was read and has no ground; IsReady asks for the ground itself.
  return found != regions_.end() && found->second.Read;
}

// Returns the number of rooms, or nothing if the dungeon can't be read. It is read before anything
// is dropped, so a failure leaves the present world as it was.
std::optional<int> WorldTerrain::LoadDungeon(std::uint16_t id, engine::Vec3 focus) {
  std::unique_ptr<const Dungeon> dungeon;
  try {
    dungeon = Dungeon::Read(source_, id);
  } catch (const std::exception& error) {
    LoadLog.push_back(fmt::format("dungeon {:04x}: {}", id, error.what()));
    return {};
  }
  while (!regions_.empty()) Drop(regions_.begin());
  dungeon_ = std::move(dungeon);
  source_.Frame = {{0, 0}, true};
  // The footing is built anew for the dungeon's frame, and Passes are carried over because they
  // would be lost with the old one.
  auto passes = std::move(footing_.Passes);
  footing_ = Footing(source_.Frame);
  footing_.Passes = std::move(passes);
  for (StandingObject& object : dungeon_->Objects(source_, focus)) {
    // The walking cells are added now, though the objects themselves are placed piece by piece, so
    // heights on the floor can be asked for before the models stand.
    if (const auto walking = source_.Shapes->Walking(object.Id))
      footing_.Objects.Add(*walking, object.Place(), object.Id, id);
    dungeonObjects_.Waiting.push_back(std::move(object));
  }
  return static_cast<int>(dungeon_->File().Rooms.size());
}

std::string WorldTerrain::LoaderReport() const {
  const auto count = [&](auto which) { return std::ranges::count_if(regions_, which); };
  return fmt::format(
      "{} regions queued, {} with ground, {} shown; {:.1f} ms to read one, longest piece {:.1f} ms",
      count([](const auto& known) { return !known.second.Read; }),
      footing_.Terrain.Regions().size(),
      count([](const auto& known) { return known.second.Shown && known.second.Waiting.empty(); }),
      readRegions_ ? readSeconds_ * 1000 / readRegions_ : 0, longestPiece_);
}

}  // namespace world
