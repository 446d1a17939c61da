#pragma once

#include <cstdint>
#include <unordered_map>

#include "automation/hunt/hunt_helper.h"
#include "automation/hunt/hunt_permit.h"

namespace gamedata {
class GameDataContext;
}

namespace automation {

class AutoHuntEngine;
class HuntSettings;

// Keeps the hunt from monsters that the player has named. Owned by the app; main thread only.
class AvoidList final : public HuntHelper {
 public:
  static constexpr bool RunsInBackground = true;

  struct Services {
    AutoHuntCallbacks& App;
    AutoHuntEngine& Hunt;
    const HuntSettings& Settings;
    const gamedata::GameDataContext& Data;
  };
  explicit AvoidList(const Services& services);

  void Tick(double now);

  TargetWord WordOf(const HuntMonster& monster) const override;

 private:
  bool IsNamed(std::uint32_t kind) const;

  Services services_;
  HuntPermit permit_;
  bool on_ = false;
  double asked_ = -1;
  std::uint32_t revision_ = 0, generation_ = 0;            // of settings and data, as known
  mutable std::unordered_map<std::uint32_t, bool> known_;  // by kind, as soon as one is seen
};

}  // namespace automation
