#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "gamedata/formats/dungeon_file.h"
#include "world/terrain/region_parts.h"

namespace world {

// Rooms below the ground. Never changes.
class Dungeon {
 public:
  Dungeon(std::uint16_t id, gamedata::DungeonFile file) : id_(id), file_(std::move(file)) {}
  // Throws when it's missing or damaged.
  static std::unique_ptr<const Dungeon> Read(const RegionSource& source, std::uint16_t id);

  std::uint16_t Id() const { return id_; }
  const gamedata::DungeonFile& File() const { return file_; }
  // The smallest room around a point; none outside all.
  std::optional<int> RoomAt(engine::Vec3 point) const;
  // Everything that stands there, what belongs to a point's room first.
  std::vector<StandingObject> Objects(const RegionSource& source, engine::Vec3 focus) const;

 private:
  std::uint16_t id_;
  gamedata::DungeonFile file_;
};

}  // namespace world
