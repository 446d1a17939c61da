#pragma once

#include <array>

#include "sample/files/models/rig.h"

namespace sample {

// Everybody has these bones, 18 units high, looking along -z: the right hand lies towards -x.
const Rig& PeopleRig();

enum Side { Right, Left };
inline constexpr std::array<const char*, 2> SideNames = {"R", "L"};
inline constexpr std::array<float, 2> SideSigns = {-1, 1};  // where it lies along x
std::string Limb(Side side, std::string_view part);         // "Bip01 R Hand"

// Standing at ease; clips change what they need. All in the space of the body.
struct Stance {
  Vec3 Hips{0, 8.6f, 0};
  Quat HipTurn{1, 0, 0, 0}, Waist{1, 0, 0, 0}, Chest{1, 0, 0, 0}, Head{1, 0, 0, 0};
  std::array<Vec3, 2> Feet = {Vec3(-1.15f, 0.72f, 0), Vec3(1.15f, 0.72f, 0)};  // the ankles
  std::array<float, 2> Toes = {0, 0};                                          // degrees down
  std::array<Vec3, 2> Knees = {Vec3(-0.1f, 0, -1), Vec3(0.1f, 0, -1)};
  std::array<Vec3, 2> Hands = {Vec3(-2.9f, 8.5f, -0.6f), Vec3(2.9f, 8.5f, -0.6f)};  // the wrists
  std::array<Vec3, 2> Elbows = {Vec3(-0.5f, -0.3f, 1), Vec3(0.5f, -0.3f, 1)};
  // Where the upper end of a thing in the hand points, and its front.
  std::array<Vec3, 2> Grips = {Vec3(0, 1, 0), Vec3(0, 1, 0)};
  std::array<Vec3, 2> Edges = {Vec3(0, 0, -1), Vec3(0, 0, -1)};
  float Cloak = 1;  // degrees back
  float Wings = 0;  // degrees that they are spread; 0 hang folded
};
RigPose PoseOf(const Stance& stance);
// Part of the way from one to the other.
Stance Blend(const Stance& from, const Stance& to, float part);

}  // namespace sample
