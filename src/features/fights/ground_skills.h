#pragma once

#include "engine/core/geometry.h"
#include "features/basics.h"
#include "world/player/surroundings.h"

namespace gamedata {
struct SkillRow;
}

namespace features {

class QuickSlots;

// Skills that are cast on a place: the game picks it, where the stick points or straight ahead. The
// dash among them goes into its own slot, once for each character. Owned by the app; main thread
// only.
class GroundSkills {
 public:
  static constexpr bool RunsInBackground = false;

  GroundSkills(const Basics& basics, QuickSlots& slots) : basics_(basics), slots_(slots) {}

  // False: it isn't cast on a place. `meant`: where it shall go, for whoever doesn't point there.
  bool PickGroundSkillPoint(const gamedata::SkillRow& skill,
                            const engine::Vec3* meant = nullptr) const;

  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void Tick(double now);

 private:
  struct Aim {
    engine::Vec3 Point;
    const char* How;
  };
  Aim ChooseTeleportPoint(float reach) const;
  const gamedata::SkillRow* FindDashSkill() const;
  void PlaceDashSkillOnce();

  Basics basics_;
  QuickSlots& slots_;
  world::Surroundings around_;
  double looksAgain_ = 0;  // real seconds
};

}  // namespace features
