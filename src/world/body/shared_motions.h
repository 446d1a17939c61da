#pragma once

#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/bodies/animation_clip.h"
#include "engine/bodies/skeleton.h"
#include "gamedata/formats/model_file.h"

namespace gamedata {
class GameArchive;
}

namespace world {

// What the nodes of one skeleton can do, as a model's file lists it.
struct ClipList {
  std::shared_ptr<const engine::Skeleton> Skeleton;
  std::vector<gamedata::ModelFile::Clip> Rows;
  // One for each row, none where its animation can't be read. An event's number is its place in the
  // row.
  std::vector<std::shared_ptr<const engine::AnimationClip>> Clips;
};

// Skeletons and animations are named by many models, and most people can do the same; each is read
// once, and lives as long as some model has it. Any thread.
class SharedMotions {
 public:
  explicit SharedMotions(std::shared_ptr<const gamedata::GameArchive> data)
      : data_(std::move(data)) {}

  const gamedata::GameArchive& Data() const { return *data_; }
  // Both throw when the file can't be read.
  std::shared_ptr<const engine::Skeleton> SkeletonOf(std::string_view path);
  std::shared_ptr<const engine::AnimationClip> AnimationOf(
      std::string_view path, const std::shared_ptr<const engine::Skeleton>& skeleton);
  // An animation that can't be read is logged. Without a skeleton there are no clips.
  std::shared_ptr<const ClipList> ClipsOf(std::vector<gamedata::ModelFile::Clip> rows,
                                          std::shared_ptr<const engine::Skeleton> skeleton);

 private:
  template <class Thing>
  class Shared {
   public:
    // Whoever comes while it's being made waits for it.
    template <class Make>
    std::shared_ptr<const Thing> Get(const std::string& key, const Make& make) {
      Slot& slot = Find(key);
      std::lock_guard lock(slot.Mutex);
      if (auto there = slot.Made.lock()) return there;
      std::shared_ptr<const Thing> made = make();
      slot.Made = made;
      return made;
    }

   private:
    struct Slot {
      std::mutex Mutex;
      std::weak_ptr<const Thing> Made;
    };
    Slot& Find(const std::string& key) {
      std::lock_guard lock(mutex_);
      return slots_[key];
    }
    std::mutex mutex_;
    std::unordered_map<std::string, Slot> slots_;
  };

  std::shared_ptr<const ClipList> FindClips(const ClipList& like);

  std::shared_ptr<const gamedata::GameArchive> data_;
  std::mutex listsMutex_;
  std::vector<std::weak_ptr<const ClipList>> lists_;
  Shared<engine::Skeleton> skeletons_;
  Shared<engine::AnimationClip> animations_;
};

}  // namespace world
