#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/space/triangle_tree.h"
#include "gamedata/formats/walking_file.h"

namespace gamedata {
struct GameSnapshot;
}

namespace world {

struct MapTables;

// What the objects of the map are to feet and to rays: each one's file is read once, all copies
// share it. Any thread.
class ObjectShapes {
 public:
  ObjectShapes(std::shared_ptr<const gamedata::GameSnapshot> files,
               std::shared_ptr<const MapTables> tables);

  // None: nobody walks on it, and it stops nobody.
  std::shared_ptr<const gamedata::WalkingFile> Walking(std::uint32_t object);
  // None: rays go through it.
  std::shared_ptr<const engine::TriangleTree> Collider(std::uint32_t object);

 private:
  template <class Shape>
  using Known = std::unordered_map<std::uint32_t, std::shared_ptr<const Shape>>;
  template <class Shape, class Read>
  std::shared_ptr<const Shape> Get(Known<Shape>& known, std::uint32_t object, Read read);
  std::shared_ptr<const engine::TriangleTree> ReadCollider(std::uint32_t object) const;

  std::shared_ptr<const gamedata::GameSnapshot> files_;
  std::shared_ptr<const MapTables> tables_;
  std::mutex mutex_;
  Known<gamedata::WalkingFile> walking_;
  Known<engine::TriangleTree> colliders_;
};

}  // namespace world
