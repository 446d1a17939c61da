#pragma once

#include <array>
#include <optional>

#include "automation/hunt/auto_potion_rules.h"
#include "world/player/surroundings.h"

namespace features {
class ItemUse;
class OwnCharacterSource;
class PetList;
}  // namespace features
namespace gamedata {
class GameDataContext;
}
namespace net {
struct PetRecord;
}

namespace automation {

class HuntRights;
class HuntSettings;

// Has the own character drink before it is too late, whether he hunts or not. Owned by the app;
// main thread only.
class AutoPotion {
 public:
  static constexpr bool RunsInBackground = true;

  struct Services {
    const HuntSettings& Settings;
    const HuntRights& Rights;
    features::OwnCharacterSource& Own;
    features::ItemUse& Use;
    const features::PetList& Pets;
    const gamedata::GameDataContext& Data;
  };
  explicit AutoPotion(const Services& services) : services_(services) {}

  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void Tick(double now);

 private:
  using Kind = AutoPotionRules::Kind;
  std::optional<AutoPotionRules::Need> NeedOf(Kind kind) const;  // none: he is well
  const net::PetRecord* LowPet() const;  // whose share is the least; null: all are well

  Services services_;
  world::Surroundings around_;
  double next_ = 0;
  std::array<double, AutoPotionRules::Kinds> asked_{-1e9, -1e9, -1e9, -1e9};
};

}  // namespace automation
