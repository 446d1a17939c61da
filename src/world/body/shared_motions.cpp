#include "world/body/shared_motions.h"

#include <fmt/format.h>
#include <vector>

#include "gamedata/archives/archive_path.h"
#include "gamedata/formats/animation_file.h"
#include "gamedata/formats/skeleton_file.h"
#include "world/body/read_file.h"

namespace world {

using gamedata::AnimationFile;
using gamedata::SkeletonFile;

std::shared_ptr<const engine::Skeleton> SharedMotions::SkeletonOf(std::string_view path) {
  return skeletons_.Get(gamedata::NormalizePath(path), [&] {
    const auto file = ReadFrom<SkeletonFile>(*data_, path);
    auto skeleton = std::make_shared<engine::Skeleton>();
    for (const auto* list : {&file.Bones, &file.AttachPoints})
      for (const SkeletonFile::Bone& bone : *list)
        skeleton->Add(bone.Name, bone.Parent.empty() ? -1 : skeleton->Find(bone.Parent),
                      {bone.Rotation, bone.Position});
    return skeleton;
  });
}

std::shared_ptr<const engine::AnimationClip> SharedMotions::AnimationOf(
    std::string_view path, const std::shared_ptr<const engine::Skeleton>& skeleton) {
  // Tracks name nodes by their numbers, which are those of one skeleton.
  const auto key = fmt::format("{} {}", gamedata::NormalizePath(path), fmt::ptr(skeleton.get()));
  return animations_.Get(key, [&] {
    const auto file = ReadFrom<AnimationFile>(*data_, path);
    auto clip = std::make_shared<engine::AnimationClip>(file.Name, file.Seconds, file.Loops);
    std::vector<engine::AnimationClip::Key> keys;
    for (const AnimationFile::Track& track : file.Tracks) {
      keys.clear();
      for (const AnimationFile::Key& each : track.Keys)
        keys.push_back({each.Time, {each.Rotation, each.Position}});
      clip->SetTrack(skeleton->Find(track.Bone), keys);
    }
    return clip;
  });
}

}  // namespace world
