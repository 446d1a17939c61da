/*
 * Runs the clips of a body side by side and mixes them into one pose. Play appends a clip and lets
 * the earlier ones fade; Advance moves weights and times on, drops what has faded out, and tells
 * the events that Collect has gathered. They are told only after the loop over playing_, because a
 * listener may call Play and change that list. Sample changes nothing and can be called at any
 * time.
 */
#include "engine/bodies/clip_player.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

ClipPlayer::Playing& ClipPlayer::Play(std::shared_ptr<const AnimationClip> clip,
                                      float fadeSeconds) {
  constexpr std::size_t AtOnce = 4;  // as many as fade into each other in a crowd that turns about
  playing_.reserve(AtOnce);
  ++starts_;
  const bool fades = fadeSeconds > 0 && !playing_.empty();
  if (!fades) playing_.clear();
  // From its present weight, so that it reaches 0 as the new one reaches 1: 0.5 over 0.2 seconds
  // is -2.5 a second.
  for (Playing& other : playing_) other.Fading = -other.Weight / fadeSeconds;
  const bool loops = clip->Loops();
  playing_.push_back({.Clip = std::move(clip),
                      .Loops = loops,
                      .Weight = fades ? 0.0f : 1.0f,
                      .Fading = fades ? 1 / fadeSeconds : 0});
  return playing_.back();
}

void ClipPlayer::Advance(double seconds, const Hear& hear) {
  for (Playing& playing : playing_) {
    playing.Weight += playing.Fading * static_cast<float>(seconds);
    if (playing.Fading > 0 && playing.Weight >= 1) playing.Weight = 1, playing.Fading = 0;
    const double before = playing.Time, length = playing.Clip->Length();
    if (!playing.Enabled) continue;
    playing.Time += seconds * playing.Speed * Speed;
    // Must come before the time is wrapped: Collect needs to see how many rounds went by.
    if (hear && playing.Fading >= 0 && playing.Time > before) Collect(playing, before);
    // Rounding down also serves clips that run backwards: at length 1, -0.25 becomes 0.75.
    if (playing.Loops)
      playing.Time -= std::floor(playing.Time / length) * length;
    else
      playing.Time = std::clamp(playing.Time, 0.0, length);
  }
  std::erase_if(playing_, [](const Playing& one) { return one.Fading < 0 && one.Weight <= 0; });
  if (passed_.empty()) return;
  // Taken out first, so that a listener who advances this player again doesn't disturb the loop.
  // Each entry holds its clip, which keeps the event alive.
  std::vector<Passed> passed = std::exchange(passed_, {});
  for (const Passed& one : passed) hear(*one.Clip, *one.Event);
  passed.clear();
  if (passed_.empty()) passed_ = std::move(passed);  // keeps its memory
}

void ClipPlayer::Collect(const Playing& playing, double before) {
  const double length = playing.Clip->Length();
  // Of a frame that takes far too long, the last rounds are enough.
  constexpr double MostRounds = 8;
  const double rounds = playing.Loops ? std::floor(playing.Time / length) : 0;
  for (int back = static_cast<int>(std::min(rounds, MostRounds)); back >= 0; --back)
    for (const AnimationClip::Event& event : playing.Clip->Events()) {
      // The event's time in the round that lies `back` before the last. At length 1, going from
      // 0.9 to 2.3, an event at 0.1 is tried at 0.1, 1.1 and 2.1, and the last two are told.
      const double at = event.Time + (rounds - back) * length;
      // The start belongs to the step that leaves it, the end to the one that reaches it.
      const bool passed = event.Time >= length ? before < at && playing.Time >= at
                                               : before <= at && playing.Time > at;
      if (passed) passed_.push_back({playing.Clip, &event});
    }
}

void ClipPlayer::Sample(const Skeleton& skeleton, std::span<NodePose> poses,
                        std::span<NodePose> scratch) const {
  const auto rest = [&](std::span<NodePose> into) {
    std::ranges::copy(skeleton.Rest(), into.begin());
  };
  float sum = 0;
  for (const Playing& playing : playing_) {
    if (!playing.Enabled || playing.Weight <= 0) continue;
    sum += playing.Weight;
    const std::span<NodePose> into = sum == playing.Weight ? poses : scratch;
    // Clips leave nodes without a track as they are, so these must not keep an older pose.
    rest(into);
    playing.Clip->Sample(static_cast<float>(playing.Time), into);
    if (into.data() == poses.data()) continue;
    // A share of the sum so far keeps the weights in proportion: 1, 1 and 2 blend by 1/2 and then
    // 2/4, which leaves shares of 1/4, 1/4 and 1/2.
    const float part = playing.Weight / sum;
    for (std::size_t i = 0; i < poses.size(); ++i) poses[i] = Between(poses[i], scratch[i], part);
  }
  if (sum == 0) rest(poses);
}

}  // namespace engine
