#pragma once

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <cstdint>
#include <string_view>
#include <vector>

#include "gamedata/formats/format_reader.h"

namespace gamedata {

// The files of the map begin with four letters and a version.
inline void MapFileHead(auto& f, std::string_view letters, std::uint16_t version) {
  std::array<char, 4> tag;
  letters.copy(tag.data(), tag.size());
  std::uint16_t number = version;
  f(tag, number);
  f.Require(std::string_view(tag.data(), tag.size()) == letters, "its tag is another");
  f.Require(number == version, "its version is unknown");
}

struct PlacedModel {
  std::uint32_t ObjectId = 0;  // in the list of objects
  engine::Vec3 Position{0};    // within the region; in a dungeon, in the world
  float Heading = 0;           // radians
  float Scale = 1;
  void Fields(auto& f) {
    f(ObjectId, Position, Heading, Scale);
    f.Require(Scale > 0, "an object has no size");
    f.Require(Scale <= 100, "an object is larger than anything");
  }
};

// A `.rgn`: the ground of one region and what stands on it. Rows run along x, and follow one
// another along z.
struct RegionFile {
  static constexpr std::string_view Kind = "region";
  static constexpr int Cells = 128;          // along each side
  static constexpr int Points = Cells + 1;   // the last ones are the next region's first
  static constexpr int Heights = Cells + 3;  // one more all around, for the normals at the borders
  static constexpr int Squares = 8;          // of water
  enum CellFlag : std::uint8_t { Blocked = 1, Hole = 2 };

  struct WaterLevel {
    float Height = NAN;  // not a number: none
    void Fields(auto& f) {
      auto bits = std::bit_cast<std::uint32_t>(Height);
      f(bits);
      Height = std::bit_cast<float>(bits);
      f.Require(!(std::abs(Height) > engine::Farthest), "its water has no height");
    }
  };

  std::uint16_t Environment = 0;
  std::vector<float> HeightGrid;    // Heights x Heights
  std::vector<std::uint8_t> Tiles;  // Points x Points, numbers in `TileIds`
  std::vector<std::uint8_t> Shade;  // the same; 255 is lit
  std::vector<std::uint8_t> Flags;  // Cells x Cells
  std::array<WaterLevel, Squares * Squares> Water;
  std::vector<std::uint16_t> TileIds;
  std::vector<PlacedModel> Objects;

  // From -1 to `Points`.
  float HeightOf(int x, int z) const {
    return HeightGrid[static_cast<std::size_t>((z + 1) * Heights + x + 1)];
  }

  void Fields(auto& f) {
    MapFileHead(f, "TRGN", 1);
    f(Environment);
    f.Same(Heights * Heights, HeightGrid);
    f.Require(
        std::ranges::all_of(HeightGrid, [](float y) { return std::abs(y) <= engine::Farthest; }),
        "its ground lies outside of the world");
    f.Same(Points * Points, Tiles);
    f.Same(Points * Points, Shade);
    f.Same(Cells * Cells, Flags);
    f(Water);
    auto tiles = static_cast<std::uint8_t>(TileIds.size());
    f(tiles);
    f.Same(tiles, TileIds);
    for (const std::uint8_t tile : Tiles) f.Require(tile < tiles, "a point has an unknown tile");
    f(Objects);
  }
};

}  // namespace gamedata
