/*
 * Builds the one skeleton that people share and turns a stance, a short set of goals for body and
 * limbs, into a pose of its bones. PoseOf sets the trunk first, then lets legs and arms reach for
 * their goals, and turns wings and cloak last. Blend mixes stances before they become poses, so
 * the limbs are worked out anew for the mixed goals.
 */
#include "sample/files/models/people_rig.h"

#include "engine/platform/maths.h"

namespace sample {
namespace {

// Parents are added before the bones that hang on them. Knees lie a little forward (z -0.45) and
// elbows a little back (0.55), so the limbs are slightly bent at rest.
Rig MakeRig() {
  Rig rig;
  rig.Add("Bip01", "", {0, 8.7f, 0}, {0, 9.8f, 0});
  rig.Add("Spine_Base", "Bip01", {0, 9.8f, 0}, {0, 11.8f, 0});
  rig.Add("Bip01 Spine1", "Spine_Base", {0, 11.8f, 0}, {0, 14.2f, 0});
  rig.Add("Bip01 Head", "Bip01 Spine1", {0, 14.8f, 0}, {0, 18, 0});
  for (const Side side : {Right, Left}) {
    const float s = SideSigns[side];
    const Vec3 hip(s * 0.95f, 8.7f, 0), knee(s * 1.05f, 4.75f, -0.45f), ankle(s * 1.15f, 0.8f, 0);
    rig.Add(Limb(side, "Thigh"), "Bip01", hip, knee);
    rig.Add(Limb(side, "Calf"), Limb(side, "Thigh"), knee, ankle);
    rig.Add(Limb(side, "Foot"), Limb(side, "Calf"), ankle, {s * 1.15f, 0.3f, -1.7f});
    rig.AddPoint(Limb(side, "Toe0"), Limb(side, "Foot"), {s * 1.15f, 0, -1.2f});
    const Vec3 shoulder(s * 1.95f, 13.4f, 0), elbow(s * 2.6f, 10.5f, 0.55f),
        wrist(s * 2.9f, 7.7f, -0.4f);
    rig.Add(Limb(side, "UpperArm"), "Bip01 Spine1", shoulder, elbow);
    rig.Add(Limb(side, "Forearm"), Limb(side, "UpperArm"), elbow, wrist);
    rig.Add(Limb(side, "Hand"), Limb(side, "Forearm"), wrist, wrist + Vec3(0, -0.7f, -0.2f));
    rig.AddPoint(Limb(side, "HandMid"), Limb(side, "Hand"), wrist + Vec3(0, -0.45f, -0.1f));
  }
  // Hangs on the left forearm, not on the hand, so turning that hand leaves it where it is.
  rig.AddPoint("Bip01 L HandMid2", "Bip01 L Forearm", {2.95f, 8.6f, -0.2f});
  for (const Side side : {Right, Left}) {
    const float s = SideSigns[side];
    rig.Add(Limb(side, "Wing"), "Bip01 Spine1", {s * 0.7f, 14.6f, 1.9f}, {s * 1.3f, 6, 2.9f});
  }
  rig.Add("Cloak1", "Bip01 Spine1", {0, 14.2f, 1.1f}, {0, 9, 1.8f});
  rig.Add("Cloak2", "Cloak1", {0, 9, 1.8f}, {0, 2.4f, 2.6f});
  return rig;
}

}  // namespace

const Rig& PeopleRig() {
  static const Rig rig = MakeRig();
  return rig;
}

std::string Limb(Side side, std::string_view part) {
  return std::string("Bip01 ") + SideNames[side] + " " + std::string(part);
}

RigPose PoseOf(const Stance& stance) {
  RigPose pose(PeopleRig());
  pose.Move("Bip01", stance.Hips);
  pose.Turn("Bip01", stance.HipTurn);
  pose.Turn("Spine_Base", stance.Waist);
  pose.Turn("Bip01 Spine1", stance.Chest);
  pose.Turn("Bip01 Head", stance.Head);
  for (const Side side : {Right, Left}) {
    // Knees are given relative to the hips and turned with them, while elbows go in as they stand.
    pose.Reach(Limb(side, "Thigh"), Limb(side, "Calf"), stance.Feet[side],
               stance.HipTurn * stance.Knees[side]);
    pose.Face(Limb(side, "Foot"), stance.HipTurn * Degrees(stance.Toes[side], 0));
    pose.Reach(Limb(side, "UpperArm"), Limb(side, "Forearm"), stance.Hands[side],
               stance.Elbows[side]);
    // A thing in the hand stands upright and looks along -z at rest.
    const Vec3 up = glm::normalize(stance.Grips[side]);
    // Takes out the part of the edge that runs along the grip: up (0, 1, 0) and edge (0, 1, -1)
    // leave (0, 0, -1). An edge parallel to the grip would leave no direction to face.
    const Vec3 edge = stance.Edges[side] - up * glm::dot(up, stance.Edges[side]);
    pose.Face(Limb(side, "Hand"), engine::LookRotation(-edge, up));
  }
  for (const Side side : {Right, Left}) {
    const float s = SideSigns[side];
    pose.Turn(Limb(side, "Wing"),
              Degrees(stance.Cloak * 0.4f, s * stance.Wings * 0.2f, s * stance.Wings));
  }
  pose.Turn("Cloak1", Degrees(stance.Cloak, 0));
  pose.Turn("Cloak2", Degrees(stance.Cloak * 0.8f, 0));
  return pose;
}

Stance Blend(const Stance& from, const Stance& to, float part) {
  // `into` still holds the value of `from`, as `made` began as its copy. Directions are mixed as
  // plain vectors and may shrink; PoseOf normalizes the grips again.
  const auto mix = [&](auto& into, const auto& goal) { into = into + (goal - into) * part; };
  Stance made = from;
  mix(made.Hips, to.Hips);
  made.HipTurn = engine::Slerp(from.HipTurn, to.HipTurn, part);
  made.Waist = engine::Slerp(from.Waist, to.Waist, part);
  made.Chest = engine::Slerp(from.Chest, to.Chest, part);
  made.Head = engine::Slerp(from.Head, to.Head, part);
  for (const Side side : {Right, Left}) {
    mix(made.Feet[side], to.Feet[side]);
    mix(made.Toes[side], to.Toes[side]);
    mix(made.Knees[side], to.Knees[side]);
    mix(made.Hands[side], to.Hands[side]);
    mix(made.Elbows[side], to.Elbows[side]);
    mix(made.Grips[side], to.Grips[side]);
    mix(made.Edges[side], to.Edges[side]);
  }
  mix(made.Cloak, to.Cloak);
  mix(made.Wings, to.Wings);
  return made;
}

}  // namespace sample
