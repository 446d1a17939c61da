#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/geometry.h"
#include "gamedata/formats/walking_file.h"

namespace world {

// The surfaces of placed objects that one can walk on, and the walls that stop a walk, found by
// place. Groups, such as those of one region, come and go as a whole.
class WalkingCells {
 public:
  struct Cell {
    engine::Vec2 A{0}, B{0}, C{0};  // seen from above
    engine::Vec3 Normal{0, 1, 0};   // upwards
    float Height = 0;               // of A
    std::uint32_t Object = 0;       // in the list of objects
    std::uint32_t Group = 0;

    bool Covers(engine::Vec2 at) const;
    float HeightAt(engine::Vec2 at) const {
      return Height - (Normal.x * (at.x - A.x) + Normal.z * (at.y - A.y)) / Normal.y;
    }
  };
  // The walls of an object without a gap, seen from above: from, to, from, to.
  using Outline = std::vector<engine::Vec2>;
  struct Wall {
    engine::Vec2 From{0}, To{0};
    float Low = 0, High = 0;
    std::uint32_t Object = 0;
    std::uint32_t Group = 0;
    std::shared_ptr<const Outline> Around;  // null: one can walk out between them

    bool Encloses(engine::Vec2 at) const;
  };
  struct Bucket {
    std::vector<Cell> Cells;
    std::vector<Wall> Walls;
  };

  // Of one object that stands at `place`. Cells too steep to stand on are left out. False when some
  // were, because nothing is that large.
  bool Add(const gamedata::WalkingFile& file, const engine::Mat4& place, std::uint32_t object,
           std::uint32_t group);
  // What another has, which may have been put together on another thread.
  void Take(WalkingCells other);
  void Drop(std::uint32_t group);
  bool Empty() const { return buckets_.empty(); }

  const Bucket* At(engine::Vec2 point) const;  // null: nothing there
  // Where the way from one point to another first meets a wall, as a share of the way. The points
  // lie less than a bucket apart. `stops` is asked for each wall met. Whoever stands on the line of
  // a wall doesn't meet it.
  template <class Stops>
  std::optional<float> FirstWall(engine::Vec2 from, engine::Vec2 to, Stops stops) const;

 private:
  using Key = std::uint64_t;
  static constexpr float BucketSize = 60;
  static std::int32_t Step(float along) {
    return static_cast<std::int32_t>(std::floor(along / BucketSize));
  }
  static Key KeyOf(std::int32_t x, std::int32_t z) {
    return static_cast<Key>(static_cast<std::uint32_t>(x)) << 32 | static_cast<std::uint32_t>(z);
  }
  static std::optional<float> Meets(engine::Vec2 from, engine::Vec2 to, const Wall& wall);
  template <class Visit>
  bool VisitBuckets(engine::Vec2 least, engine::Vec2 greatest, Visit visit);
  const Bucket* Find(Key key) const;

  std::unordered_map<Key, Bucket> buckets_;
  double added_ = 0;  // places of surfaces in buckets
  mutable Key lastKey_ = ~Key{0};
  mutable const Bucket* last_ = nullptr;  // most questions are about one place
};

template <class Stops>
std::optional<float> WalkingCells::FirstWall(engine::Vec2 from, engine::Vec2 to,
                                             Stops stops) const {
  std::optional<float> first;
  if (buckets_.empty()) return first;
  const engine::Vec2 least = glm::min(from, to), greatest = glm::max(from, to);
  for (std::int32_t z = Step(least.y); z <= Step(greatest.y); ++z)
    for (std::int32_t x = Step(least.x); x <= Step(greatest.x); ++x)
      if (const Bucket* bucket = Find(KeyOf(x, z)))
        for (const Wall& wall : bucket->Walls)
          if (const auto share = Meets(from, to, wall);
              share && (!first || *share < *first) && stops(wall))
            first = share;
  return first;
}

}  // namespace world
