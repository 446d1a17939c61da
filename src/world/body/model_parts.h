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

struct ClipList;
class SharedMotions;

// Everything that the files of one model say, read and checked.
struct ModelParts {
  std::string Path;
  gamedata::ModelFile File;                          // without its clips
  std::shared_ptr<const engine::Skeleton> Skeleton;  // none: the model stands still
  std::shared_ptr<const ClipList> Motions;
  std::shared_ptr<const engine::AnimationClip> OwnMotion;  // of the file's curves; none without
  std::vector<gamedata::MeshFile> Meshes;
  std::vector<std::uint8_t> Looks;  // of the meshes
  std::vector<gamedata::MaterialFile::Material> Materials;
};

// Any thread. Throws when there is nothing to show; a part that can't be read is logged and left
// out.
ModelParts ReadModelParts(SharedMotions& motions, std::string_view path);

}  // namespace world
