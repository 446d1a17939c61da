#pragma once

#include <set>
#include <string>
#include <vector>

#include "gamedata/formats/format_reader.h"

namespace gamedata {

// A `.bsk`: the bones of a body at rest, each in the space of its parent, and points to hang things
// on.
struct SkeletonFile {
  static constexpr std::string_view Kind = "BSK";

  struct Bone {
    std::string Name, Parent;  // a root has none; parents come first
    engine::Vec3 Position{0};
    engine::Quat Rotation{1, 0, 0, 0};
    void Fields(auto& f) { f(Name, Parent, Position, Rotation); }
  };

  std::vector<Bone> Bones;
  std::vector<Bone> AttachPoints;  // `Parent` is the bone

  void Fields(auto& f) {
    f.Head("TBSK", 1);
    f(Bones, AttachPoints);
    std::set<std::string_view> known;
    for (const Bone& bone : Bones) {
      f.Require(bone.Parent.empty() || known.contains(bone.Parent),
                "a bone comes before its parent");
      f.Require(known.insert(bone.Name).second, "two bones have one name");
    }
    for (const Bone& point : AttachPoints)
      f.Require(known.contains(point.Parent), "an attach point has no bone");
  }
};

}  // namespace gamedata
