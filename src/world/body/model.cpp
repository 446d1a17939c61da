/*
 * Turns the parts read from a model's files into meshes and materials on the graphics device. The
 * constructor makes the materials first, notes which of them mirror, and then builds the meshes,
 * which find their material by name. What the files held of meshes and materials is dropped at the
 * end, since the built ones replace it.
 */
#include "world/body/model.h"

#include <algorithm>

#include "gamedata/store/game_textures.h"
#include "world/body/cloth/cloth_pattern.h"

namespace world {
namespace {

using engine::Mesh;
using engine::Vec2;
using engine::Vec4;
using gamedata::MeshFile;

std::unique_ptr<Mesh> Build(const MeshFile& file) {
  auto mesh = std::make_unique<Mesh>(file.Name);
  // Files count from the upper edge of a picture, textures from the lower one.
  const auto turned = [](std::vector<Vec2> uvs) {
    // Works on a copy, so the file's own coordinates stay: 0.25 from the upper edge becomes 0.75
    // from the lower.
    for (Vec2& uv : uvs) uv.y = 1 - uv.y;
    return uvs;
  };
  mesh->SetPositions(file.Positions);
  mesh->SetNormals(file.Normals);
  mesh->SetUvs(turned(file.Uvs));
  mesh->SetSecondUvs(turned(file.SecondUvs));
  if (!file.Skins.empty()) {
    std::vector<Vec4> weights;
    std::vector<Mesh::BoneNumbers> bones;
    for (const MeshFile::Skin& skin : file.Skins) {
      Vec4& weight = weights.emplace_back(0.0f);
      Mesh::BoneNumbers& bone = bones.emplace_back();
      for (int i = 0; i < 4; ++i) {
        const auto at = static_cast<std::size_t>(i);
        // Weights are bytes in the file: 255 becomes 1, 51 becomes 0.2.
        weight[i] = static_cast<float>(skin[at].Weight) / 255;
        bone[at] = skin[at].Bone;
      }
    }
    mesh->SetSkin(weights, bones);
  }
  mesh->SetIndices(std::vector<std::uint32_t>(file.Indices.begin(), file.Indices.end()));
  return mesh;
}

}  // namespace

Model::Model(ModelParts files, gamedata::GameTextures& textures, const BodySettings& settings)
    : settings_(settings), files_(std::move(files)) {
  for (const auto& material : files_.Materials)
    materials_.push_back(MakeMaterial(material, textures, settings));
  // Remembers the value and not just that it was on, as `_SPHEREMAP` holds the kind of sphere.
  // Runs before plain materials are added below, which have no mirrors to note.
  for (const auto& material : materials_)
    for (const char* name : {"_ENVMAP", "_SPHEREMAP"})
      if (const float on = material->Float(name); on != 0)
        mirrors_.push_back({material.get(), name, on});
  // Of several materials with one name the first wins. A missing one is made plain and kept, so
  // further meshes that name it share it. The vector may grow, but the materials stay where they
  // are, so pointers in `mirrors_` hold.
  const auto named = [&](const std::string& name) -> engine::Material* {
    const auto found =
        std::ranges::find(materials_, name, [](const auto& one) { return one->Name(); });
    if (found != materials_.end()) return found->get();
    materials_.push_back(engine::Material::Make("Tornvale/Lit", name));
    return materials_.back().get();
  };
  // Meshes and looks go by the same index; `ReadModelParts` adds to both together.
  for (std::size_t i = 0; i < files_.Meshes.size(); ++i) {
    MeshFile& mesh = files_.Meshes[i];
    const bool hangs = !mesh.ClothPart.Corners.empty();
    parts_.push_back({.Name = mesh.Name,
                      .Mesh = Build(mesh),
                      .Material = named(mesh.Material),
                      .Look = files_.Looks[i],
                      .Bones = std::move(mesh.Bones),
                      .Cloth = hangs ? std::make_shared<const ClothPattern>(mesh) : nullptr});
    bounds_.Add(parts_.back().Mesh->LocalBounds());
  }
  files_.Meshes.clear();
  files_.Materials.clear();
}

void Model::ShowMirrors(bool show) const {
  for (const auto& [material, name, on] : mirrors_) material->Set(name, show ? on : 0.0f);
}

}  // namespace world
