/*
 * Reads skeletons and animations and joins them into the clip lists that models share. ClipsOf
 * looks for an equal list first, and otherwise makes one clip for each row from what AnimationOf
 * returns. Everything is held by weak pointers, so it goes with its last user and is read anew
 * when asked for later. Files are read without the lock on the lists.
 */
#include "world/body/shared_motions.h"

#include <exception>
#include <fmt/format.h>
#include <utility>

#include "engine/log/app_log.h"
#include "gamedata/archives/archive_path.h"
#include "gamedata/formats/animation_file.h"
#include "gamedata/formats/skeleton_file.h"
#include "world/body/read_file.h"

namespace world {

using gamedata::AnimationFile;
using gamedata::ModelFile;
using gamedata::SkeletonFile;

std::shared_ptr<const engine::Skeleton> SharedMotions::SkeletonOf(std::string_view path) {
  return skeletons_.Get(gamedata::NormalizePath(path), [&] {
    const auto file = ReadFrom<SkeletonFile>(*data_, path);
    auto skeleton = std::make_shared<engine::Skeleton>();
    // Parents are looked up among the nodes added so far, so the bones go first and attach points
    // can hang on them.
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
    std::size_t count = 0;
    // Counted ahead, so that room for the keys of all tracks is reserved in one go.
    for (const AnimationFile::Track& track : file.Tracks) count += track.Keys.size();
    clip->Reserve(file.Tracks.size(), count);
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

// The caller must hold listsMutex_. Lists that nobody uses any more are dropped on the way.
// Skeletons are compared by address, rows by content.
std::shared_ptr<const ClipList> SharedMotions::FindClips(const ClipList& like) {
  std::erase_if(lists_, [](const auto& list) { return list.expired(); });
  for (const auto& each : lists_)
    if (auto list = each.lock(); list && list->Skeleton == like.Skeleton && list->Rows == like.Rows)
      return list;
  return nullptr;
}

std::shared_ptr<const ClipList> SharedMotions::ClipsOf(
    std::vector<ModelFile::Clip> rows, std::shared_ptr<const engine::Skeleton> skeleton) {
  // Made before the search, which needs only its skeleton and rows to compare with.
  const auto made = std::make_shared<ClipList>(
      ClipList{.Skeleton = std::move(skeleton), .Rows = std::move(rows), .Clips = {}});
  {
    std::lock_guard lock(listsMutex_);
    if (auto known = FindClips(*made)) return known;
  }
  made->Clips.reserve(made->Rows.size());
  for (const ModelFile::Clip& row : made->Rows) {
    // Added before anything can fail, so that Clips[i] belongs to Rows[i]: if the second of three
    // animations can't be read, the list is clip, null, clip.
    auto& clip = made->Clips.emplace_back();
    if (!made->Skeleton) continue;
    try {
      // Events belong to the row, while the animation may serve other rows too. So each row gets a
      // clip of its own around it.
      const auto shown = std::make_shared<engine::AnimationClip>(
          row.Name, AnimationOf(row.Animation, made->Skeleton));
      for (std::size_t i = 0; i < row.Events.size(); ++i)
        shown->AddEvent(row.Events[i].Time, row.Events[i].Value, static_cast<int>(i));
      clip = shown;
    } catch (const std::exception& error) {
      engine::LogGame(fmt::format("BAN {}: {}", row.Animation, error.what()));
    }
  }
  std::lock_guard lock(listsMutex_);
  // Two threads may both have found nothing above. The later one drops its own list here, so equal
  // models still end up with the same one.
  if (auto known = FindClips(*made)) return known;  // somebody else was faster
  lists_.push_back(made);
  return made;
}

}  // namespace world
