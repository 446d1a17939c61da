#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "gamedata/formats/mesh_file.h"
#include "world/body/cloth/lanes.h"

namespace world {

// The cloth of one mesh, ready to be reckoned with. All garments that are cut from it share it; it
// never changes.
struct ClothPattern {
  explicit ClothPattern(const gamedata::MeshFile& mesh);

  // The bones that a corner follows, the strongest first; unused ones weigh nothing.
  struct Skin {
    std::array<std::uint16_t, 4> Bones{};
    std::array<float, 4> Weights{1, 0, 0, 0};
  };
  struct Corner {
    Lanes Rest;     // its place in the mesh, then 1
    Lanes Outside;  // where the body isn't; 0: there is none below it
    ClothPattern::Skin Skin;
  };
  // What a free corner feels in each step.
  struct Free {
    std::uint32_t Corner;
    float Fall;   // downwards
    float Catch;  // of the wind's strength
  };
  // Four that have no end in common, so that they can be pulled tight at once.
  struct Edges {
    std::array<std::uint16_t, 4> A{}, B{};
    Lanes Length;
    Lanes Limit;         // squared, from which on it is too long
    Lanes PartA, PartB;  // how much of the way each end gives
  };

  std::vector<Corner> Corners;
  std::size_t Bones = 1;              // that they follow
  std::vector<std::uint16_t> Pinned;  // follow the body
  std::vector<Free> Loose;
  std::vector<Edges> Threads;  // in their order
  float Kept = 0;              // of its speed, from one step to the next
  Lanes Wind{};                // its direction, for whoever wears it
  std::int32_t Gusts = 0;      // one in so many steps; below 1: none

 private:
  void Weave(const gamedata::MeshFile::Cloth& cloth);
};

}  // namespace world
