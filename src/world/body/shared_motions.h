#pragma once

#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/bodies/animation_clip.h"
#include "engine/bodies/skeleton.h"

namespace gamedata {
class GameArchive;
}

namespace world {

// Skeletons and animations are named by many models; each is read once, and lives as long as some
// model has it. Any thread.
class SharedMotions {
 public:
  explicit SharedMotions(std::shared_ptr<const gamedata::GameArchive> data)
      : data_(std::move(data)) {}

  const gamedata::GameArchive& Data() const { return *data_; }
  // Both throw when the file can't be read.
  std::shared_ptr<const engine::Skeleton> SkeletonOf(std::string_view path);
  std::shared_ptr<const engine::AnimationClip> AnimationOf(
      std::string_view path, const std::shared_ptr<const engine::Skeleton>& skeleton);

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

  std::shared_ptr<const gamedata::GameArchive> data_;
  Shared<engine::Skeleton> skeletons_;
  Shared<engine::AnimationClip> animations_;
};

}  // namespace world
