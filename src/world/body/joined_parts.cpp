/*
 * Sorts skinned parts into groups whose materials and glow agree, and puts the meshes of a group
 * of two or more into one. `Takes` tells beforehand whether a part may be joined; the constructor
 * doesn't ask again, so whoever builds the list must. The store keeps one shared result for an
 * equal list of parts and builds it anew once nobody holds it.
 */
#include "world/body/joined_parts.h"

#include <algorithm>

#include "engine/graphics/shader.h"
#include "engine/graphics/shaders/common.h"

namespace world {
namespace {

using engine::Material;
using engine::Mesh;

constexpr int FirstBlended = 2500;

// Each model has materials of its own, but most look like those of others.
bool LookAlike(const Material& a, const Material& b) {
  // The materials' names aren't compared: two of different names join when shader, queue, textures
  // and values agree.
  if (&a.OwnShader() != &b.OwnShader() || a.RenderQueue() != b.RenderQueue()) return false;
  return std::ranges::all_of(a.OwnShader().Places(), [&](const engine::Shader::Place& place) {
    const std::string_view name = place.Value->Name;
    return place.Value->IsTexture() ? a.TextureOf(name) == b.TextureOf(name)
                                    : a.Vector(name) == b.Vector(name);
  });
}

// Puts one mesh after the other.
class Joiner {
 public:
  void Add(const Model::Part& part) {
    const Mesh& mesh = *part.Mesh;
    name_ += (name_.empty() ? "" : "+") + mesh.Name();
    std::vector<std::uint8_t> bones;
    for (const std::string& name : part.Bones) {
      const auto known = std::ranges::find(Bones, name);
      // For a name not yet known this is the size of the list, just the place it gets in the next
      // line. With bones A, B before and B, C now, the new part's numbers 0 and 1 become 1 and 2.
      bones.push_back(static_cast<std::uint8_t>(known - Bones.begin()));
      if (known == Bones.end()) Bones.push_back(name);
    }
    // Must come before the positions are appended: after a mesh of 100 corners, index 5 of the
    // next one becomes 105.
    for (const std::uint32_t index : mesh.Indices())
      indices_.push_back(index + static_cast<std::uint32_t>(positions_.size()));
    const auto append = [](auto& to, const auto& from) {
      to.insert(to.end(), from.begin(), from.end());
    };
    append(positions_, mesh.Positions());
    append(normals_, mesh.Normals());
    append(uvs_, mesh.Uvs());
    append(weights_, mesh.Weights());
    for (Mesh::BoneNumbers numbers : mesh.Bones()) {
      // A number beyond the part's own list becomes 0, so that `bones` isn't read past its end.
      for (std::uint8_t& number : numbers) number = number < bones.size() ? bones[number] : 0;
      numbers_.push_back(numbers);
    }
  }
  std::shared_ptr<Mesh> Make() const {
    auto mesh = std::make_shared<Mesh>(name_);
    mesh->SetPositions(positions_);
    mesh->SetNormals(normals_);
    mesh->SetUvs(uvs_);
    mesh->SetSkin(weights_, numbers_);
    mesh->SetIndices(indices_);
    return mesh;
  }

  std::vector<std::string> Bones;

 private:
  std::string name_;
  std::vector<engine::Vec3> positions_, normals_;
  std::vector<engine::Vec2> uvs_;
  std::vector<engine::Vec4> weights_;
  std::vector<Mesh::BoneNumbers> numbers_;
  std::vector<std::uint32_t> indices_;
};

}  // namespace

// `Joiner` makes one index list and carries only the first set of picture coordinates, hence a
// single mesh part and nothing that needs the second set. Were normals, coordinates or weights
// fewer than the corners, those of the next mesh would slide onto the wrong corners.
bool JoinedParts::Takes(const Model::Part& shape) {
  const Mesh& mesh = *shape.Mesh;
  const std::size_t corners = mesh.Positions().size();
  return !shape.Bones.empty() && !shape.Cloth && mesh.PartCount() == 1 &&
         mesh.Normals().size() == corners && mesh.Uvs().size() == corners &&
         mesh.Weights().size() == corners && shape.Material &&
         shape.Material->RenderQueue() < FirstBlended &&
         shape.Material->Float("_LightMapOn") == 0 && shape.Material->Float("_MtUv") == 0;
}

JoinedParts::JoinedParts(std::vector<Part> parts) : Parts(std::move(parts)) {
  struct Group {
    std::vector<Part> Parts;
    std::size_t Bones = 0;  // at most
  };
  std::vector<Group> groups;
  for (const Part& part : Parts) {
    // Bones that two parts share count twice here, so a group may close early but never outgrows
    // the limit. A part is measured only against groups that exist; alone it always gets one.
    auto group = std::ranges::find_if(groups, [&](const Group& one) {
      const Part& first = one.Parts.front();
      return first.Glow == part.Glow && LookAlike(*first.Shape->Material, *part.Shape->Material) &&
             one.Bones + part.Shape->Bones.size() <= engine::GreatestBones;
    });
    if (group == groups.end()) group = groups.emplace(groups.end());
    group->Parts.push_back(part);
    group->Bones += part.Shape->Bones.size();
  }
  for (const Group& group : groups) {
    const auto& [first, glow] = group.Parts.front();
    if (group.Parts.size() == 1) {
      // Nothing to join: the skin points at the part's own mesh, and the pointer keeps the whole
      // part alive.
      Skins.push_back({{first, first->Mesh.get()}, first->Material, glow, first->Bones});
      continue;
    }
    Joiner joiner;
    for (const Part& part : group.Parts) joiner.Add(*part.Shape);
    Skins.push_back({joiner.Make(), first->Material, glow, std::move(joiner.Bones)});
  }
}

std::shared_ptr<const JoinedParts> JoinedPartsStore::Get(std::vector<JoinedParts::Part> parts) {
  Key key;
  // The order of the parts counts too. Addresses can serve as keys because a living result holds
  // its shapes; once it has expired, `lock` fails and an address used again finds nothing old.
  for (const JoinedParts::Part& part : parts) key.emplace_back(part.Shape.get(), part.Glow.Id());
  if (const auto known = made_.find(key); known != made_.end())
    if (auto joined = known->second.lock()) return joined;
  std::erase_if(made_, [](const auto& one) { return one.second.expired(); });
  auto joined = std::make_shared<const JoinedParts>(std::move(parts));
  made_[std::move(key)] = joined;
  return joined;
}

}  // namespace world
