#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/bodies/animation_clip.h"
#include "engine/bodies/skeleton.h"
#include "gamedata/formats/material_file.h"
#include "gamedata/formats/mesh_file.h"
#include "gamedata/formats/model_file.h"

namespace world {

class SharedMotions;

// Everything that the files of one model say, read and checked.
struct ModelParts {
  std::string Path;
  gamedata::ModelFile File;
  std::shared_ptr<const engine::Skeleton> Skeleton;  // none: the model stands still
  // One for each clip of the file, none where its animation can't be read. An event's number is
  // its place in the list of the file.
  std::vector<std::shared_ptr<const engine::AnimationClip>> Clips;
  std::shared_ptr<const engine::AnimationClip> OwnMotion;  // of the file's curves; none without
  std::vector<gamedata::MeshFile> Meshes;
  std::vector<std::uint8_t> Looks;  // of the meshes
  std::vector<gamedata::MaterialFile::Material> Materials;
};

// Any thread. Throws when there is nothing to show; a part that can't be read is logged and left
// out.
ModelParts ReadModelParts(SharedMotions& motions, std::string_view path);

}  // namespace world
