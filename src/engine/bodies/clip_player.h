#pragma once

#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "engine/bodies/animation_clip.h"

namespace engine {

// The clips that one body plays, blended by their weights. Times are seconds of the clip.
class ClipPlayer {
 public:
  struct Playing {
    std::shared_ptr<const AnimationClip> Clip;
    bool Enabled = true;
    bool Loops = false;
    float Weight = 1;
    float Speed = 1;
    double Time = 0;
    float Fading = 0;  // of the weight, a second; below 0: on its way out

    bool Ended() const { return !Loops && Time >= Clip->Length(); }
  };
  using Hear = std::function<void(const AnimationClip&, const AnimationClip::Event&)>;

  float Speed = 1;  // of all; 0 freezes

  // From its start. What plays now fades out meanwhile. The answer holds until the next call.
  Playing& Play(std::shared_ptr<const AnimationClip> clip, float fadeSeconds = 0);
  void Stop() { playing_.clear(), ++starts_; }
  int Starts() const { return starts_; }  // another number: something else plays
  // The one played last, or none.
  Playing* Current() { return playing_.empty() ? nullptr : &playing_.back(); }
  const Playing* Current() const { return playing_.empty() ? nullptr : &playing_.back(); }
  std::span<Playing> All() { return playing_; }
  std::span<const Playing> All() const { return playing_; }

  // Tells the events that were passed, but for those of clips on their way out. What hears them may
  // play other clips.
  void Advance(double seconds, const Hear& hear);
  // Ends at rest where nothing plays. `scratch` is as long as `poses`.
  void Sample(const Skeleton& skeleton, std::span<NodePose> poses,
              std::span<NodePose> scratch) const;

 private:
  void Collect(const Playing& playing, double before);

  std::vector<Playing> playing_;  // the last one is the current one
  int starts_ = 0;
  struct Passed {
    std::shared_ptr<const AnimationClip> Clip;
    const AnimationClip::Event* Event;
  };
  std::vector<Passed> passed_;
};

}  // namespace engine
