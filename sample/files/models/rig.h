#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "gamedata/formats/animation_file.h"
#include "gamedata/formats/skeleton_file.h"
#include "sample/files/models/shape.h"

namespace sample {

using engine::Quat;

// Bones at rest, none of them turned there: a bone's pose is how far it has turned since.
class Rig {
 public:
  struct Bone {
    std::string Name;
    int Parent;  // -1: a root
    Vec3 Place;  // in the space of the body
    Vec3 Tip;    // what hangs on the bone lies between the two
  };

  int Add(std::string name, std::string_view parent, Vec3 place, Vec3 tip);
  void AddPoint(std::string name, std::string_view bone, Vec3 place);

  int Find(std::string_view name) const;  // throws for a name that isn't there
  const std::vector<Bone>& Bones() const { return bones_; }
  const Bone& Get(std::string_view name) const {
    return bones_[static_cast<std::size_t>(Find(name))];
  }
  Vec3 PlaceOfPoint(std::string_view name) const;
  gamedata::SkeletonFile File() const;

  // Hangs a corner on the nearest of these bones, and partly on the next one where two meet.
  Shape::Binding Near(const std::vector<std::string>& names, float sharp = 3) const;

 private:
  std::vector<Bone> bones_;
  std::vector<gamedata::SkeletonFile::Bone> points_;
};

// Turns and places of all bones at one moment, in the space of the body.
class RigPose {
 public:
  explicit RigPose(const Rig& rig);

  // The bone and all below it; call parents first.
  void Turn(std::string_view bone, Quat turn);  // beyond where its parent has brought it
  void Face(std::string_view bone, Quat turn);  // as it is to stand in the body
  void Move(std::string_view bone, Vec3 place);
  // Two bones of one limb, so that the end of the second reaches `target`; the joint bends towards
  // `bend`.
  void Reach(std::string_view upper, std::string_view lower, Vec3 target, Vec3 bend);

  Vec3 PlaceOf(std::string_view bone) const;
  Quat TurnOf(std::string_view bone) const;

 private:
  friend class Motion;
  struct Local {
    Quat Rotation{1, 0, 0, 0};
    Vec3 Position{0};
  };
  std::pair<Quat, Vec3> Global(int bone) const;

  const Rig* rig_;
  std::vector<Local> locals_;
};

Quat Degrees(float pitch, float yaw, float roll = 0);  // pitch bows towards -z

// A clip being made from poses.
class Motion {
 public:
  Motion(std::string name, float seconds, bool loops);
  void Add(float time, const RigPose& pose);
  // As many poses, evenly spaced from the start to the end.
  template <class PoseAt>
  Motion& Fill(int count, const PoseAt& poseAt) {
    for (int i = 0; i <= count; ++i) {
      const float part = static_cast<float>(i) / static_cast<float>(count);
      Add(part * file_.Seconds, poseAt(part));
    }
    return *this;
  }
  const gamedata::AnimationFile& File() const { return file_; }

 private:
  gamedata::AnimationFile file_;
};

}  // namespace sample
