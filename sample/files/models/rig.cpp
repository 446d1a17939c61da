/*
 * Keeps a skeleton at rest, bends it into poses and records those as the keys of a clip. `Rig`
 * lists bones with parents before children, and `RigPose` holds a turn and a place relative to the
 * parent for each, under the same index. Values in the space of the body come from walking up the
 * parents; `Motion` copies the relative ones into tracks. A rig must be complete before a pose is
 * made from it, and must outlive that pose.
 */
#include "sample/files/models/rig.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <utility>

#include "engine/platform/maths.h"

namespace sample {
namespace {

// Distance to the segment, not to the endless line, as `part` is clamped. The 1e-6 keeps a bone of
// no length from dividing zero by zero; it counts as a point.
float DistanceTo(Vec3 point, Vec3 from, Vec3 to) {
  const Vec3 way = to - from;
  const float part =
      std::clamp(glm::dot(point - from, way) / std::max(glm::dot(way, way), 1e-6f), 0.0f, 1.0f);
  return glm::distance(point, from + way * part);
}

// How something stands that points along `way` with `side` beside it.
Quat Frame(Vec3 way, Vec3 side) {
  return engine::LookRotation(way, side);
}

}  // namespace

int Rig::Find(std::string_view name) const {
  const auto found = std::ranges::find(bones_, name, &Bone::Name);
  if (found == bones_.end()) throw std::logic_error("No bone " + std::string(name));
  return static_cast<int>(found - bones_.begin());
}

int Rig::Add(std::string name, std::string_view parent, Vec3 place, Vec3 tip) {
  // The parent has to be there already: `Find` throws otherwise, before anything is added.
  bones_.push_back({std::move(name), parent.empty() ? -1 : Find(parent), place, tip});
  return static_cast<int>(bones_.size()) - 1;
}

void Rig::AddPoint(std::string name, std::string_view bone, Vec3 place) {
  points_.push_back({std::move(name), std::string(bone), place - Get(bone).Place});
}

Vec3 Rig::PlaceOfPoint(std::string_view name) const {
  const auto found = std::ranges::find(points_, name, &gamedata::SkeletonFile::Bone::Name);
  if (found == points_.end()) throw std::logic_error("No point " + std::string(name));
  return found->Position + Get(found->Parent).Place;
}

gamedata::SkeletonFile Rig::File() const {
  gamedata::SkeletonFile file;
  for (const Bone& bone : bones_) {
    const Bone* parent = bone.Parent < 0 ? nullptr : &bones_[static_cast<std::size_t>(bone.Parent)];
    file.Bones.push_back(
        {bone.Name, parent ? parent->Name : "", parent ? bone.Place - parent->Place : bone.Place});
  }
  file.AttachPoints = points_;
  return file;
}

// The result may outlive the rig and `names`: it holds copies of the segments, and `BoneName`
// keeps their text. Weights don't sum to 1 yet; `Shape::Mesh` scales them.
Shape::Binding Rig::Near(const std::vector<std::string>& names, float sharp) const {
  struct Segment {
    std::string_view Name;
    Vec3 From, To;
  };
  std::vector<Segment> bones;
  for (const std::string& name : names)
    bones.push_back({BoneName(name), Get(name).Place, Get(name).Tip});
  return [bones, sharp](Vec3 place) {
    Shape::Shares found;
    for (const Segment& bone : bones) {
      const float far = DistanceTo(place, bone.From, bone.To) + 0.15f;
      const Shape::Share share{bone.Name, std::pow(far, -sharp)};
      if (share.Weight > found[0].Weight)
        found[1] = std::exchange(found[0], share);
      else if (share.Weight > found[1].Weight)
        found[1] = share;
    }
    // With `sharp` 3, bones at a `far` of 1 and 3 weigh 1 and 0.037, so the second goes; at 1 and
    // 2 it weighs 0.125 and stays.
    if (found[1].Weight < found[0].Weight * 0.05f) found[1] = {};
    return found;
  };
}

RigPose::RigPose(const Rig& rig) : rig_(&rig) {
  for (const Rig::Bone& bone : rig.Bones())
    locals_.push_back(
        {{1, 0, 0, 0},
         bone.Parent < 0 ? bone.Place
                         : bone.Place - rig.Bones()[static_cast<std::size_t>(bone.Parent)].Place});
}

// A parent's turn swings the child's place as well as its turn; -1, above a root, is the body
// itself.
std::pair<Quat, Vec3> RigPose::Global(int bone) const {
  if (bone < 0) return {{1, 0, 0, 0}, Vec3(0)};
  const auto [turn, place] = Global(rig_->Bones()[static_cast<std::size_t>(bone)].Parent);
  const Local& local = locals_[static_cast<std::size_t>(bone)];
  return {turn * local.Rotation, place + turn * local.Position};
}

Vec3 RigPose::PlaceOf(std::string_view bone) const {
  return Global(rig_->Find(bone)).second;
}
Quat RigPose::TurnOf(std::string_view bone) const {
  return Global(rig_->Find(bone)).first;
}

void RigPose::Turn(std::string_view bone, Quat turn) {
  Local& local = locals_[static_cast<std::size_t>(rig_->Find(bone))];
  local.Rotation = turn * local.Rotation;
}

void RigPose::Face(std::string_view bone, Quat turn) {
  const int number = rig_->Find(bone);
  const Quat above = Global(rig_->Bones()[static_cast<std::size_t>(number)].Parent).first;
  // `Global` puts the parent's turn in front, so it is taken off there. A later turn of the parent
  // still carries the bone along.
  locals_[static_cast<std::size_t>(number)].Rotation = glm::conjugate(above) * turn;
}

void RigPose::Move(std::string_view bone, Vec3 place) {
  const int number = rig_->Find(bone);
  const auto [turn, above] = Global(rig_->Bones()[static_cast<std::size_t>(number)].Parent);
  locals_[static_cast<std::size_t>(number)].Position = glm::conjugate(turn) * (place - above);
}

void RigPose::Reach(std::string_view upper, std::string_view lower, Vec3 target, Vec3 bend) {
  const Rig::Bone &first = rig_->Get(upper), &second = rig_->Get(lower);
  const Vec3 from = PlaceOf(upper);
  const float a = glm::distance(first.Place, second.Place),
              b = glm::distance(second.Place, second.Tip);
  Vec3 way = target - from;
  // Keeps a triangle with sides a, b and far possible: beyond reach, the limb points at the target
  // and stays just short of straight.
  const float far = std::clamp(glm::length(way), std::abs(a - b) + 0.05f, (a + b) * 0.999f);
  way = glm::normalize(way);
  // Law of cosines: with a 4, b 3 and far 5, the joint lies 3.2 along the way and 2.4 out of it.
  const float along = (a * a - b * b + far * far) / (2 * far);
  const Vec3 out = glm::normalize(bend - way * glm::dot(bend, way));
  const Vec3 joint = from + way * along + out * std::sqrt(std::max(0.0f, a * a - along * along));
  const Vec3 end = from + way * far;
  // The side of a bone is where its joint bends to, at rest as now.
  const Vec3 restWay = glm::normalize(second.Tip - first.Place);
  const Vec3 restBend = second.Place - first.Place;
  const Vec3 restOut = glm::normalize(restBend - restWay * glm::dot(restBend, restWay));
  // Undoes the frame the bone had at rest, then applies the new one. Both use the side of the
  // bend, which fixes the roll about the bone's length.
  const auto turn = [&](Vec3 restBone, Vec3 bone) {
    return Frame(bone, out) * glm::conjugate(Frame(restBone, restOut));
  };
  // Upper first: for the lower bone, `Face` reads how its parent stands by then.
  Face(upper, turn(second.Place - first.Place, joint - from));
  Face(lower, turn(second.Tip - second.Place, end - joint));
}

Quat Degrees(float pitch, float yaw, float roll) {
  const auto about = [](float degrees, Vec3 axis) {
    return glm::angleAxis(glm::radians(degrees), axis);
  };
  // The rightmost turn applies first: roll, then pitch, then yaw.
  return about(yaw, {0, 1, 0}) * about(-pitch, {1, 0, 0}) * about(roll, {0, 0, 1});
}

Motion::Motion(std::string name, float seconds, bool loops) {
  file_.Name = std::move(name);
  file_.Seconds = seconds;
  file_.Loops = loops;
}

// Keys are appended as they come, so call this in order of time, with poses whose rigs list the
// same bones.
void Motion::Add(float time, const RigPose& pose) {
  const auto& bones = pose.rig_->Bones();
  file_.Tracks.resize(bones.size());
  for (std::size_t i = 0; i < bones.size(); ++i) {
    file_.Tracks[i].Bone = bones[i].Name;
    file_.Tracks[i].Keys.push_back({time, pose.locals_[i].Rotation, pose.locals_[i].Position});
  }
}

}  // namespace sample
