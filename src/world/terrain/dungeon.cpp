/*
 * Reads a dungeon from the map archive, finds the room around a point and turns the stored models
 * into standing objects. Objects relies on RoomAt to put those of the room in focus first.
 */
#include "world/terrain/dungeon.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>

#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"

namespace world {

std::unique_ptr<const Dungeon> Dungeon::Read(const RegionSource& source, std::uint16_t id) {
  // The name has the id as four hexadecimal digits: 300 gives "dungeon/012c.dgn".
  const auto bytes = source.Files->Map->TryReadFile(fmt::format("dungeon/{:04x}.dgn", id));
  if (!bytes) throw std::runtime_error("it is missing");
  return std::make_unique<Dungeon>(id, gamedata::ReadFormat<gamedata::DungeonFile>(*bytes));
}

std::optional<int> Dungeon::RoomAt(engine::Vec3 point) const {
  std::optional<int> best;
  float least = 0;
  for (int i = 0; i < static_cast<int>(file_.Rooms.size()); ++i) {
    const engine::Bounds& box = file_.Rooms[static_cast<std::size_t>(i)].Box;
    if (!box.Contains(point)) continue;
    const engine::Vec3 size = box.Greatest - box.Least;
    const float volume = size.x * size.y * size.z;
    // Boxes may overlap, and the smallest wins; of two equal ones the first in the file stays.
    if (best && volume >= least) continue;
    best = i;
    least = volume;
  }
  return best;
}

std::vector<StandingObject> Dungeon::Objects(const RegionSource& source, engine::Vec3 focus) const {
  std::vector<StandingObject> objects;
  for (const auto& model : file_.Models) {
    StandingObject object = Stand(model.Place, {0, 0, 0}, source.YawSign);
    object.Room = model.RoomNumber;
    object.Shape = source.Shapes->Collider(object.Id);
    objects.push_back(std::move(object));
  }
  const int first = RoomAt(focus).value_or(-1);
  // Only moves the focused room's objects to the front; within both groups the order of the file
  // is kept.
  std::ranges::stable_partition(objects, [&](const auto& object) { return object.Room == first; });
  return objects;
}

}  // namespace world
