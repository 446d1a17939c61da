#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/shapes.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "world/body/body_settings.h"
#include "world/body/model_parts.h"
#include "world/body/shared_motions.h"

namespace gamedata {
class GameTextures;
}

namespace world {

struct ClothPattern;

// One model on the graphics device, shared by everything that looks like it. Made and kept by the
// `ModelStore`. Main thread only.
class Model {
 public:
  struct Part {
    std::string Name;  // of the mesh
    std::unique_ptr<engine::Mesh> Mesh;
    engine::Handle<engine::Material> Material;
    std::uint8_t Look = 0;           // 0 always shows, others for that shape of body only
    std::vector<std::string> Bones;  // that bend it; none: it hangs on the node of its name
    std::shared_ptr<const ClothPattern> Cloth;  // none: it is stiff
  };

  Model(ModelParts files, gamedata::GameTextures& textures, const BodySettings& settings);

  const std::string& Path() const { return files_.Path; }
  const gamedata::ModelFile& File() const { return files_.File; }  // without its clips
  // None: it stands still.
  const std::shared_ptr<const engine::Skeleton>& Skeleton() const { return files_.Skeleton; }
  const std::vector<gamedata::ModelFile::Clip>& ClipRows() const { return files_.Motions->Rows; }
  // One for each row; none where it couldn't be read.
  const std::vector<std::shared_ptr<const engine::AnimationClip>>& Clips() const {
    return files_.Motions->Clips;
  }
  const std::vector<Part>& Parts() const { return parts_; }
  // What its parts do by themselves, again and again; none for most.
  const std::shared_ptr<const engine::AnimationClip>& OwnMotion() const { return files_.OwnMotion; }
  const engine::Bounds& RestBounds() const { return bounds_; }
  // Whether its materials mirror what is around them, those that do.
  void ShowMirrors(bool show) const;
  const BodySettings& Settings() const { return settings_; }

 private:
  const BodySettings& settings_;
  ModelParts files_;  // without meshes and materials
  struct Mirror {
    engine::Material* Material;
    const char* Switch;
    float On;
  };
  std::vector<std::unique_ptr<engine::Material>> materials_;
  std::vector<Mirror> mirrors_;
  std::vector<Part> parts_;
  engine::Bounds bounds_;
};

// The pictures that it is made with.
std::vector<std::string_view> PicturesOf(const gamedata::MaterialFile::Material& material);
std::unique_ptr<engine::Material> MakeMaterial(const gamedata::MaterialFile::Material& from,
                                               gamedata::GameTextures& textures,
                                               const BodySettings& settings);

}  // namespace world
