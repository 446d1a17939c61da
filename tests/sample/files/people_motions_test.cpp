/*
 * Blends the first key of each standing sword clip with every key of each walking or running one,
 * and checks that the tip of a thing in the right hand stays below the shoulder at seven steps of
 * the blend. The clips are read back from the generated .ban files and posed on PeopleRig, so
 * track i must belong to bone i.
 */
#include "sample/files/models/people_motions.h"

#include <algorithm>
#include <gtest/gtest.h>

#include "engine/platform/maths.h"
#include "gamedata/formats/animation_file.h"
#include "sample/files/models/people_rig.h"

namespace sample {
namespace {

using gamedata::AnimationFile;

AnimationFile Read(const GameFiles& files, const std::string& name) {
  const auto file = std::ranges::find(files, "prim/ani/people/" + name + ".ban", &GameFile::Path);
  return gamedata::ReadFormat<AnimationFile>(file->Bytes);
}

// The end of a thing in the right hand, when one clip passes into another.
Vec3 TipBetween(const AnimationFile& from, std::size_t fromKey, const AnimationFile& to,
                std::size_t toKey, float part) {
  const std::vector<Rig::Bone>& bones = PeopleRig().Bones();
  std::vector<std::pair<Quat, Vec3>> places;
  // A parent must stand before its children in the list, since places[Parent] is read while places
  // is still growing. A bone without a parent starts at the origin, unturned.
  for (std::size_t i = 0; i < bones.size(); ++i) {
    const auto &a = from.Tracks[i].Keys[fromKey], &b = to.Tracks[i].Keys[toKey];
    const Quat turn = engine::Slerp(a.Rotation, b.Rotation, part);
    const Vec3 place = glm::mix(a.Position, b.Position, part);
    const auto above = bones[i].Parent < 0 ? std::pair(Quat(1, 0, 0, 0), Vec3(0))
                                           : places[static_cast<std::size_t>(bones[i].Parent)];
    places.emplace_back(above.first * turn, above.second + above.first * place);
  }
  const auto& [turn, wrist] = places[static_cast<std::size_t>(PeopleRig().Find("Bip01 R Hand"))];
  // The tip lies ten units along the hand's own y axis, so it swings with the wrist's turn.
  return wrist + turn * Vec3(0, 10, 0);
}

TEST(PeopleMotions, NobodySwingsHisSwordOverHisHeadWhenHeBeginsToRun) {
  const GameFiles files = PeopleAnimations();
  constexpr float Shoulder = 13.4f;
  for (const std::string before : {"people_stand_sword", "people_idle_sword"})
    for (const std::string gait : {"people_walk_sword", "people_run_sword"}) {
      const AnimationFile stands = Read(files, before), goes = Read(files, gait);
      for (std::size_t key = 0; key < goes.Tracks[0].Keys.size(); ++key)
        for (const float part : {0.0f, 0.2f, 0.35f, 0.5f, 0.65f, 0.8f, 1.0f})
          EXPECT_LT(TipBetween(stands, 0, goes, key, part).y, Shoulder)
              << before << " to " << gait << ", key " << key << ", " << part;
    }
}

}  // namespace
}  // namespace sample
