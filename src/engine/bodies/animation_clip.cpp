/*
 * Keeps keyed motion in flat arrays and works out poses from it. SetTrack appends the keys of a
 * node to times_ and poses_ and notes in a Track where they begin; Sample searches the times of
 * each track and blends the two keys around the moment. A clip made from another has only its own
 * name and events, and passes Sample on.
 */
#include "engine/bodies/animation_clip.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

NodePose Between(const NodePose& from, const NodePose& to, float part) {
  // q and -q are the same turn, so the second is negated where the two point apart.
  const float other = glm::dot(from.Rotation, to.Rotation) < 0 ? -part : part;
  return {glm::normalize(from.Rotation * (1 - part) + to.Rotation * other),
          from.Position + (to.Position - from.Position) * part};
}

// Never 0, since ClipPlayer divides by the length.
AnimationClip::AnimationClip(std::string name, float length, bool loops)
    : name_(std::move(name)), length_(std::max(length, 1e-3f)), loops_(loops) {}

AnimationClip::AnimationClip(std::string name, std::shared_ptr<const AnimationClip> motion)
    : name_(std::move(name)),
      motion_(std::move(motion)),
      length_(motion_->length_),
      loops_(motion_->loops_) {}

void AnimationClip::Reserve(std::size_t tracks, std::size_t keys) {
  tracks_.reserve(tracks);
  times_.reserve(keys);
  poses_.reserve(keys);
}

void AnimationClip::SetTrack(int node, std::span<const Key> keys) {
  // Sample relies on each track having at least one key.
  if (node < 0 || keys.empty()) return;
  if (!std::ranges::is_sorted(keys, {}, &Key::Time))
    throw std::invalid_argument("Keys out of order in " + name_);
  tracks_.push_back(
      {node, static_cast<std::uint32_t>(times_.size()), static_cast<std::uint32_t>(keys.size())});
  for (const Key& key : keys) {
    times_.push_back(key.Time);
    poses_.push_back(key.Pose);
  }
}

void AnimationClip::AddEvent(float time, std::string name, int number) {
  const auto after = std::ranges::upper_bound(events_, time, {}, &Event::Time);
  events_.insert(after, {std::clamp(time, 0.0f, length_), std::move(name), number});
}

void AnimationClip::Sample(float time, std::span<NodePose> poses) const {
  if (motion_) return motion_->Sample(time, poses);
  for (const Track& track : tracks_) {
    const float* times = &times_[track.First];
    const NodePose* keys = &poses_[track.First];
    // The first key later than `time`. Keys at 0, 1 and 2 and time 1.5 give 2: halfway between the
    // last two. Keys of equal time are passed together, so the division below never meets 0.
    const auto next =
        static_cast<std::uint32_t>(std::upper_bound(times, times + track.Count, time) - times);
    NodePose& pose = poses[static_cast<std::size_t>(track.Node)];
    if (next == 0)
      pose = keys[0];
    else if (next == track.Count)
      pose = keys[next - 1];
    else
      pose = Between(keys[next - 1], keys[next],
                     (time - times[next - 1]) / (times[next] - times[next - 1]));
  }
}

}  // namespace engine
