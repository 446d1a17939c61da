#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "gamedata/formats/region_file.h"

namespace gamedata {

// A `.cel`: where one can walk on an object and what stops the walk, in the object's own space.
struct WalkingFile {
  static constexpr std::string_view Kind = "walking cells file";

  using Triangle = std::array<engine::Vec3, 3>;
  struct Wall {  // upright between two points, from `Low` to `High`
    engine::Vec2 From{0}, To{0};
    float Low = 0, High = 0;
    void Fields(auto& f) {
      f(From, To, Low, High);
      f.Require(std::abs(Low) <= engine::Farthest && std::abs(High) <= engine::Farthest,
                "a wall ends outside of the world");
    }
  };

  std::array<char, 16> GroundKind{};  // "FIELD", filled up with zeros
  std::vector<Triangle> Triangles;
  std::vector<Wall> Walls;

  std::string_view Ground() const {
    const std::string_view kind(GroundKind.data(), GroundKind.size());
    return kind.substr(0, kind.find('\0'));
  }

  void Fields(auto& f) {
    MapFileHead(f, "TCEL", 1);
    f(GroundKind, Triangles, Walls);
  }
};

}  // namespace gamedata
