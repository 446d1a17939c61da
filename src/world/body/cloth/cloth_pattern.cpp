#include "world/body/cloth/cloth_pattern.h"

#include <algorithm>
#include <limits>
#include <map>
#include <tuple>

#include "world/body/cloth/cloth_tuning.h"

namespace world {
namespace {

constexpr engine::Vec3 Behind(0, 0, 1);  // bodies look along their -z

using engine::Vec3;
using gamedata::MeshFile;

ClothPattern::Skin SkinOf(const MeshFile::Skin& from) {
  MeshFile::Skin sorted = from;
  std::ranges::stable_sort(sorted, std::greater(), &MeshFile::BoneWeight::Weight);
  ClothPattern::Skin skin;
  for (std::size_t i = 0; i < sorted.size(); ++i) {
    skin.Bones[i] = sorted[i].Weight > 0 ? sorted[i].Bone : sorted[0].Bone;
    skin.Weights[i] = static_cast<float>(sorted[i].Weight) / 255;
  }
  return skin;
}

// Where a sheet has a lining, its two sides lie upon each other and look apart: then nobody can
// tell on which of them the body is.
std::vector<bool> LinedCorners(const MeshFile& mesh) {
  struct Place {
    Vec3 Face;
    bool Lined = false;
  };
  std::map<std::tuple<float, float, float>, Place> places;
  std::vector<const Place*> found;
  for (std::size_t i = 0; i < mesh.Positions.size(); ++i) {
    const Vec3 &at = mesh.Positions[i], &face = mesh.Normals[i];
    Place& place = places.try_emplace({at.x, at.y, at.z}, Place{face}).first->second;
    place.Lined = place.Lined || glm::dot(place.Face, face) < 0;
    found.push_back(&place);
  }
  std::vector<bool> lined;
  for (const Place* place : found) lined.push_back(place->Lined);
  return lined;
}

}  // namespace

ClothPattern::ClothPattern(const MeshFile& mesh)
    : Kept(mesh.ClothPart.C),
      Wind(ToLanes(mesh.ClothPart.WindMode != 0 ? mesh.ClothPart.Wind : Behind)),
      Gusts(mesh.ClothPart.N) {
  const MeshFile::Cloth& cloth = mesh.ClothPart;
  const std::vector<bool> lined = LinedCorners(mesh);
  const bool worn = !mesh.Skins.empty();
  for (std::size_t i = 0; i < cloth.Corners.size(); ++i) {
    Corner& corner = Corners.emplace_back();
    corner.Rest = ToLanes(mesh.Positions[i], 1);
    corner.Outside = worn && !lined[i] ? ToLanes(mesh.Normals[i]) : Lanes{};
    if (worn) corner.Skin = SkinOf(mesh.Skins[i]);
    for (const std::uint16_t bone : corner.Skin.Bones)
      Bones = std::max(Bones, bone + std::size_t{1});
    const auto& [weight, pinned] = cloth.Corners[i];
    if (pinned)
      Pinned.push_back(static_cast<std::uint16_t>(i));
    else
      Loose.push_back({static_cast<std::uint32_t>(i),
                       cloth::Heaviness * cloth.G * (1 + cloth.Kg * weight) * cloth::StepSquared,
                       (1 + cloth.Kw * weight) * cloth::StepSquared});
  }
  Weave(cloth);
}

// Edges are pulled one after the other. But those without a common end don't feel each other: so an
// edge may come as early as right behind the last one that it meets, and all that come at the same
// time go together.
void ClothPattern::Weave(const MeshFile::Cloth& cloth) {
  std::vector<std::vector<const MeshFile::Edge*>> rounds;
  std::vector<std::size_t> next(cloth.Corners.size());  // round that is free for a corner
  for (const std::uint32_t number : cloth.EdgeOrder) {
    const MeshFile::Edge& edge = cloth.Edges[number];
    if (edge.A == edge.B || cloth.Corners[edge.A].Weight + cloth.Corners[edge.B].Weight <= 0)
      continue;
    const std::size_t round = std::max(next[edge.A], next[edge.B]);
    next[edge.A] = next[edge.B] = round + 1;
    if (rounds.size() <= round) rounds.resize(round + 1);
    rounds[round].push_back(&edge);
  }
  constexpr float Never = std::numeric_limits<float>::max();
  for (const auto& round : rounds)
    for (std::size_t i = 0; i < round.size(); ++i) {
      const int lane = static_cast<int>(i % 4);
      if (lane == 0) Threads.push_back({.Length = {1, 1, 1, 1}, .Limit = Lanes{} + Never});
      Edges& four = Threads.back();
      const MeshFile::Edge& edge = *round[i];
      const float a = cloth.Corners[edge.A].Weight, b = cloth.Corners[edge.B].Weight;
      const float length = std::max(edge.Length, 0.0f), limit = length + cloth::Slack;
      four.A[i % 4] = static_cast<std::uint16_t>(edge.A);
      four.B[i % 4] = static_cast<std::uint16_t>(edge.B);
      four.Length[lane] = length;
      four.Limit[lane] = limit * limit;
      four.PartA[lane] = a / (a + b);
      four.PartB[lane] = b / (a + b);
    }
}

}  // namespace world
