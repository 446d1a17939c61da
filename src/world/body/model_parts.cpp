#include "world/body/model_parts.h"

#include <fmt/format.h>
#include <stdexcept>

#include "engine/log/log.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/formats/animation_file.h"
#include "gamedata/formats/skeleton_file.h"

namespace world {
namespace {

using gamedata::AnimationFile;
using gamedata::MaterialFile;
using gamedata::MeshFile;
using gamedata::ModelFile;
using gamedata::SkeletonFile;

template <class File>
File ReadFrom(const gamedata::GameArchive& data, std::string_view path) {
  const auto bytes = data.TryReadFile(path);
  if (!bytes) throw std::runtime_error(fmt::format("Missing {}", path));
  return gamedata::ReadFormat<File>(*bytes);
}

// Reads one part; a fault is logged by the kind and name of its file, and the model goes on.
template <class Read>
void Attempt(std::string_view kind, std::string_view path, const Read& read) {
  try {
    read();
  } catch (const std::exception& error) {
    engine::Log(fmt::format("[Tornvale] {} {}: {}", kind, path, error.what()));
  }
}

std::shared_ptr<const engine::Skeleton> Build(const SkeletonFile& file) {
  auto skeleton = std::make_shared<engine::Skeleton>();
  for (const auto* list : {&file.Bones, &file.AttachPoints})
    for (const SkeletonFile::Bone& bone : *list)
      skeleton->Add(bone.Name, bone.Parent.empty() ? -1 : skeleton->Find(bone.Parent),
                    {bone.Rotation, bone.Position});
  return skeleton;
}

std::shared_ptr<const engine::AnimationClip> Build(const AnimationFile& file,
                                                   const ModelFile::Clip& use,
                                                   const engine::Skeleton& skeleton) {
  auto clip = std::make_shared<engine::AnimationClip>(use.Name, file.Seconds, file.Loops);
  std::vector<engine::AnimationClip::Key> keys;
  for (const AnimationFile::Track& track : file.Tracks) {
    keys.clear();
    for (const AnimationFile::Key& key : track.Keys)
      keys.push_back({key.Time, {key.Rotation, key.Position}});
    clip->SetTrack(skeleton.Find(track.Bone), keys);
  }
  for (std::size_t i = 0; i < use.Events.size(); ++i)
    clip->AddEvent(use.Events[i].Time, use.Events[i].Value, static_cast<int>(i));
  return clip;
}

}  // namespace

ModelParts ReadModelParts(const gamedata::GameArchive& data, std::string_view path) {
  ModelParts parts;
  parts.Path = path;
  parts.File = ReadFrom<ModelFile>(data, path);
  const ModelFile& file = parts.File;
  if (!file.Skeleton.empty())
    Attempt("BSK", file.Skeleton,
            [&] { parts.Skeleton = Build(ReadFrom<SkeletonFile>(data, file.Skeleton)); });
  for (const ModelFile::Mesh& mesh : file.Meshes)
    Attempt("BMS", mesh.Path, [&] {
      parts.Meshes.push_back(ReadFrom<MeshFile>(data, mesh.Path));
      parts.Looks.push_back(mesh.Look);
    });
  if (parts.Meshes.empty()) throw std::runtime_error("No mesh parts");
  for (const std::string& materials : file.Materials)
    Attempt("BMT", materials, [&] {
      for (auto& material : ReadFrom<MaterialFile>(data, materials).Materials)
        parts.Materials.push_back(std::move(material));
    });
  for (const ModelFile::Clip& clip : file.Clips) {
    parts.Clips.emplace_back();
    if (parts.Skeleton)
      Attempt("BAN", clip.Animation, [&] {
        parts.Clips.back() =
            Build(ReadFrom<AnimationFile>(data, clip.Animation), clip, *parts.Skeleton);
      });
  }
  return parts;
}

}  // namespace world
