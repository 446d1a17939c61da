/*
 * Makes from a region's file all that can be prepared away from the scene: the ground, the cells
 * to walk on and the standing objects with their shapes. RegionSource::Read takes the file from
 * LastGround, which is shared by all sources, and asks Shapes about each object. Failures don't
 * leave Read as exceptions but as a Problem in the parts.
 */
#include "world/terrain/region_parts.h"

#include <algorithm>
#include <exception>
#include <fmt/format.h>
#include <glm/gtc/matrix_transform.hpp>
#include <list>
#include <mutex>
#include <stdexcept>
#include <utility>

#include "engine/core/clock.h"
#include "engine/log/app_log.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"
#include "world/terrain/map_tables.h"

namespace world {
namespace {

using Ground = std::shared_ptr<const gamedata::RegionFile>;

// The ground that was read last, of one map: whoever logs in again, comes back, or looks for a way
// wants the same. Any thread.
class LastGround {
 public:
  Ground Get(const std::shared_ptr<const gamedata::GameArchive>& map, RegionPlace place) {
    if (Ground known = Find(map, place)) return known;
    const auto bytes = map->TryReadFile(fmt::format("region/{}x{}.rgn", place.Column, place.Row));
    if (!bytes) throw std::runtime_error("it is missing");
    auto ground = std::make_shared<const gamedata::RegionFile>(
        gamedata::ReadFormat<gamedata::RegionFile>(*bytes));
    const std::lock_guard lock(mutex_);
    // The file was read without the lock, and another thread may have turned to another map
    // meanwhile. Its ground must not get in among that map's.
    if (map_.lock() == map) last_.emplace_front(place, ground);
    // The 41st entry pushes out the one that was used longest ago.
    if (last_.size() > Most) last_.pop_back();
    return ground;
  }

 private:
  static constexpr std::size_t Most = 40;  // about as many as one sees; 5 MB

  Ground Find(const std::shared_ptr<const gamedata::GameArchive>& map, RegionPlace place) {
    const std::lock_guard lock(mutex_);
    // Places mean something else on another map, so nothing is kept across a change.
    if (map_.lock() != map) {
      map_ = map;
      last_.clear();
    }
    const auto found = std::ranges::find(last_, place, &std::pair<RegionPlace, Ground>::first);
    if (found == last_.end()) return nullptr;
    // Moves the entry to the front without copying; found stays valid.
    last_.splice(last_.begin(), last_, found);
    return found->second;
  }

  std::mutex mutex_;
  std::weak_ptr<const gamedata::GameArchive> map_;
  std::list<std::pair<RegionPlace, Ground>> last_;  // the latest first
};

}  // namespace

engine::Mat4 StandingObject::Place() const {
  // Read from the right: the object is scaled, then turned, then moved to its position.
  return glm::translate(engine::Mat4(1), Position) * glm::mat4_cast(Rotation) *
         glm::scale(engine::Mat4(1), engine::Vec3(Scale));
}

StandingObject Stand(const gamedata::PlacedModel& model, engine::Vec3 origin, float yawSign) {
  return {.Id = model.ObjectId,
          .Position = origin + model.Position,
          .Rotation = glm::angleAxis(yawSign * model.Heading, engine::Vec3(0, 1, 0)),
          .Scale = model.Scale};
}

RegionSource RegionSource::Of(std::shared_ptr<const gamedata::GameSnapshot> files, MapFrame frame,
                              float yawSign) {
  // The shapes take their copy of files before the return moves it away.
  auto shapes = std::make_shared<ObjectShapes>(files, MapTables::Of(files->Map));
  return {std::move(files), std::move(shapes), frame, yawSign};
}

RegionParts RegionSource::Read(RegionPlace place) const {
  const engine::Stopwatch watch;
  RegionParts parts;
  // Set before anything can fail, so that parts with a problem still tell their place.
  parts.Region = {place, Frame.OriginOf(place), {}};
  try {
    static LastGround last;
    Ground file = last.Get(Files->Map, place);
    for (const gamedata::PlacedModel& model : file->Objects) {
      StandingObject object = Stand(model, parts.Region.Origin, YawSign);
      // An object without a walking file adds no cells. One that is too large is logged and still
      // stands, with its collider.
      if (const auto walking = Shapes->Walking(object.Id);
          walking && !parts.Cells.Add(*walking, object.Place(), object.Id, place.Id()))
        engine::LogGame(fmt::format("object {} in region {}x{}: too large to walk on", object.Id,
                                    place.Column, place.Row));
      object.Shape = Shapes->Collider(object.Id);
      parts.Objects.push_back(std::move(object));
    }
    // Comes last: the loop still reads from file, and an exception on the way leaves the region
    // without ground.
    parts.Region.Ground = std::move(file);
  } catch (const std::exception& error) {
    parts.Problem = fmt::format("region {}x{}: {}", place.Column, place.Row, error.what());
  }
  parts.Seconds = watch.Seconds();
  return parts;
}

}  // namespace world
