#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "automation/walk/walk_mesh.h"
#include "net/records/places.h"

namespace automation {

// On the land, or in a dungeon; in the frames of `WalkMesh`.
struct WalkPoint {
  engine::Vec3 At{0};
  std::uint16_t Dungeon = 0;  // 0: the land
  static WalkPoint Of(const net::Place& place);
};

// A gate, or somebody who takes people along.
struct Ferry {
  std::uint32_t Object = 0;       // who stands there, by his kind
  std::uint32_t Destination = 0;  // a place of the table
  std::int64_t Fare = 0;
  WalkPoint From, To;
};

struct RouteLeg {
  enum class Kind : std::uint8_t { Walk, Teleport };
  Kind Is = Kind::Walk;
  std::uint16_t Dungeon = 0;
  std::vector<engine::Vec3> Corners;  // of a walk, with both ends
  Ferry Takes;                        // of a teleport
};

// Finds the cheapest chain of walks and ferries. Keeps the land that it has read. One thread at a
// time.
class JourneyPlanner {
 public:
  struct Errand {
    WalkPoint From, To;
    std::vector<Ferry> Ferries;  // those that would take him
    std::int64_t Gold = 0;
    std::vector<WalkPoint> Doubts;  // where something was in the way that the files don't know
  };
  JourneyPlanner(WalkMesh::Files files, float yawSign, KeptTiles kept = {})
      : files_(std::move(files)), yawSign_(yawSign), kept_(std::move(kept)) {}

  const WalkMesh::Files& Files() const { return files_; }
  // Without legs: there is no way, or `goesOn` has said no.
  std::vector<RouteLeg> Plan(const Errand& errand, const std::function<bool()>& goesOn);
  std::size_t KnownRegions() const;
  std::size_t Bytes() const;  // of what it knows

 private:
  class Search;
  WalkMesh* MeshOf(std::uint16_t dungeon);  // null: there is none

  WalkMesh::Files files_;
  float yawSign_;
  KeptTiles kept_;
  std::map<std::uint16_t, std::unique_ptr<WalkMesh>> meshes_;
};

}  // namespace automation
