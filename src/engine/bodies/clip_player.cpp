#include "engine/bodies/clip_player.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

ClipPlayer::Playing& ClipPlayer::Play(std::shared_ptr<const AnimationClip> clip,
                                      float fadeSeconds) {
  const bool fades = fadeSeconds > 0 && !playing_.empty();
  if (!fades) playing_.clear();
  for (Playing& other : playing_) other.fading = -other.weight / fadeSeconds;
  const bool loops = clip->Loops();
  playing_.push_back({.clip = std::move(clip),
                      .loops = loops,
                      .weight = fades ? 0.0f : 1.0f,
                      .fading = fades ? 1 / fadeSeconds : 0});
  return playing_.back();
}

void ClipPlayer::Advance(double seconds, const Hear& hear) {
  for (Playing& playing : playing_) {
    playing.weight += playing.fading * static_cast<float>(seconds);
    if (playing.fading > 0 && playing.weight >= 1) playing.weight = 1, playing.fading = 0;
    const double before = playing.time, length = playing.clip->Length();
    if (!playing.enabled) continue;
    playing.time += seconds * playing.speed * Speed;
    if (hear && playing.fading >= 0 && playing.time > before) Collect(playing, before);
    if (playing.loops)
      playing.time -= std::floor(playing.time / length) * length;
    else
      playing.time = std::clamp(playing.time, 0.0, length);
  }
  std::erase_if(playing_, [](const Playing& one) { return one.fading < 0 && one.weight <= 0; });
  if (passed_.empty()) return;
  std::vector<Passed> passed = std::exchange(passed_, {});
  for (const Passed& one : passed) hear(*one.clip, *one.event);
  passed.clear();
  if (passed_.empty()) passed_ = std::move(passed);  // keeps its memory
}

void ClipPlayer::Collect(const Playing& playing, double before) {
  const double length = playing.clip->Length();
  const int rounds = playing.loops ? static_cast<int>(playing.time / length) : 0;
  for (int round = 0; round <= rounds; ++round)
    for (const AnimationClip::Event& event : playing.clip->Events()) {
      const double at = event.time + round * length;
      // The start belongs to the step that leaves it, the end to the one that reaches it.
      const bool passed = event.time >= length ? before < at && playing.time >= at
                                               : before <= at && playing.time > at;
      if (passed) passed_.push_back({playing.clip, &event});
    }
}

void ClipPlayer::Sample(const Skeleton& skeleton, std::span<NodePose> poses,
                        std::span<NodePose> scratch) const {
  const auto rest = [&](std::span<NodePose> into) {
    std::ranges::copy(skeleton.Rest(), into.begin());
  };
  float sum = 0;
  for (const Playing& playing : playing_) {
    if (!playing.enabled || playing.weight <= 0) continue;
    sum += playing.weight;
    const std::span<NodePose> into = sum == playing.weight ? poses : scratch;
    rest(into);
    playing.clip->Sample(static_cast<float>(playing.time), into);
    if (into.data() == poses.data()) continue;
    const float part = playing.weight / sum;
    for (std::size_t i = 0; i < poses.size(); ++i) poses[i] = Between(poses[i], scratch[i], part);
  }
  if (sum == 0) rest(poses);
}

}  // namespace engine
