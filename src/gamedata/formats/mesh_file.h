/*
 * Lists the fields of a mesh and checks that its parts fit together. `Flags` is read early,
 * because it decides whether second uvs, skins and cloth follow at all. One vertex count sizes all
 * lists that run by vertex, and bone numbers, triangle corners and cloth edges are checked against
 * the lists they point into, so later code can index without asking again.
 */
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "gamedata/formats/format_reader.h"

namespace gamedata {

// A `.bms`: triangles in one material, bent by up to four bones a corner. Front faces are
// clockwise, u and v start at the picture's top left.
struct MeshFile {
  static constexpr std::string_view Kind = "BMS";
  // Bits that add up: 3 means a second uv and a skin.
  enum Flag : std::uint8_t { HasSecondUv = 1, HasSkin = 2, HasCloth = 4 };

  struct BoneWeight {
    std::uint8_t Bone = 0, Weight = 0;
    void Fields(auto& f) { f(Bone, Weight); }
  };
  using Skin = std::array<BoneWeight, 4>;  // the weights sum to 255

  struct Edge {
    std::uint32_t A = 0, B = 0;
    float Length = 0;  // at rest
    void Fields(auto& f) { f(A, B, Length); }
  };
  struct ClothCorner {
    float Weight = 0;
    bool Pinned = false;
    void Fields(auto& f) { f(Weight, Pinned); }
  };
  struct Cloth {
    std::vector<ClothCorner> Corners;  // one a vertex
    float C = 0;
    std::vector<Edge> Edges;
    std::vector<std::uint32_t> EdgeOrder;
    std::uint32_t WindMode = 0;
    engine::Vec3 Wind{0};
    float G = 0, Kg = 0, Kw = 0;
    std::int32_t N = 0;
  };

  std::string Name, Material;
  std::uint8_t Flags = 0;
  std::vector<engine::Vec3> Positions, Normals;
  std::vector<engine::Vec2> Uvs, SecondUvs;
  std::vector<std::string> Bones;
  std::vector<Skin> Skins;  // one a vertex
  std::vector<std::uint16_t> Indices;
  MeshFile::Cloth ClothPart;

  void Fields(auto& f) {
    f.Head("VBMS", 1);
    f(Name, Material, Flags);
    // Taken from Positions for a writer; a reader replaces it with the file's count.
    auto count = static_cast<std::uint32_t>(Positions.size());
    f(count);
    if (Flags & HasSecondUv)
      f.Same(count, Positions, Normals, Uvs, SecondUvs);
    else
      f.Same(count, Positions, Normals, Uvs);
    // Bones must come before the skins are checked, as each of the four entries has to name one of
    // them, even an entry of weight 0.
    if (Flags & HasSkin) {
      f(Bones);
      f.Same(count, Skins);
      for (const Skin& skin : Skins) {
        int sum = 0;
        for (const BoneWeight& one : skin) {
          f.Require(one.Bone < Bones.size(), "a corner hangs on no bone");
          sum += one.Weight;
        }
        // For example 200 + 55 + 0 + 0.
        f.Require(sum == 255, "the weights of a corner don't fill it");
      }
    }
    f(Indices);
    f.Require(Indices.size() % 3 == 0, "a triangle has no three corners");
    f.Require(std::ranges::all_of(Indices, [&](std::uint16_t index) { return index < count; }),
              "a triangle has a corner that isn't there");
    if (Flags & HasCloth) ClothFields(f, count);
  }

 private:
  // Runs last and needs the vertex count: Corners has no count of its own in the file.
  void ClothFields(auto& f, std::uint32_t count) {
    MeshFile::Cloth& cloth = ClothPart;
    f.Same(count, cloth.Corners);
    f(cloth.C, cloth.Edges, cloth.EdgeOrder, cloth.WindMode, cloth.Wind, cloth.G, cloth.Kg,
      cloth.Kw, cloth.N);
    for (const Edge& edge : cloth.Edges)
      f.Require(edge.A < count && edge.B < count, "an edge has an end that isn't there");
    // Entries are places in Edges, not vertices, so Edges has to be read by now.
    for (const std::uint32_t edge : cloth.EdgeOrder)
      f.Require(edge < cloth.Edges.size(), "an edge in the order isn't there");
  }
};

}  // namespace gamedata
