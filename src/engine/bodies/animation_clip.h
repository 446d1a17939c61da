#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/bodies/skeleton.h"

namespace engine {

// How the nodes of one skeleton move for a while, with events on the way. Shared by all its bodies;
// never changes once one plays it, and any thread may read it.
class AnimationClip {
 public:
  struct Key {
    float Time;
    NodePose Pose;  // in the space of the parent
  };
  struct Event {
    float Time;
    std::string Name;
    int Number = 0;  // for whoever made the clip
  };

  AnimationClip(std::string name, float length, bool loops);
  // Moves as that one does, under a name and with events of its own.
  AnimationClip(std::string name, std::shared_ptr<const AnimationClip> motion);

  void Reserve(std::size_t tracks, std::size_t keys);  // of all together
  // Keys in the order of their times; the pose goes evenly from one to the next, and rests before
  // the first and after the last.
  void SetTrack(int node, std::span<const Key> keys);
  void AddEvent(float time, std::string name, int number = 0);

  const std::string& Name() const { return name_; }
  float Length() const { return length_; }
  bool Loops() const { return loops_; }
  const std::vector<Event>& Events() const { return events_; }  // by time

  // Lays the pose of that moment over `poses`, one for each node; nodes without a track stay.
  void Sample(float time, std::span<NodePose> poses) const;

 private:
  struct Track {
    int Node;
    std::uint32_t First, Count;  // of the keys
  };
  std::string name_;
  std::shared_ptr<const AnimationClip> motion_;  // none: the tracks below
  float length_;
  bool loops_;
  std::vector<Track> tracks_;
  std::vector<float> times_;  // apart from the poses, since they are searched
  std::vector<NodePose> poses_;
  std::vector<Event> events_;
};

// From one pose to the other, the short way round.
NodePose Between(const NodePose& from, const NodePose& to, float part);

}  // namespace engine
