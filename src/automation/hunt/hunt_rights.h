#pragma once

#include <string>
#include <vector>

#include "automation/hunt/hunt_rules.h"
#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace engine {
class Clocks;
}
namespace features {
class GameMessages;
class OwnCharacterSource;
}  // namespace features
namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
class GuardValueTable;
}  // namespace net

namespace automation {

// What the present character may do by himself: the guard says it, and where he is. Owned by the
// app; main thread only.
class HuntRights {
 public:
  struct Services {
    const net::GuardValueTable& Values;
    features::OwnCharacterSource& Own;
    features::GameMessages& Messages;
    const gamedata::GameDataContext& Data;
    const engine::Clocks& Time;
  };
  explicit HuntRights(const Services& services) : services_(services) {}

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }

  AutoHuntBlock CheckAutoHuntAllowed(HuntFeature kind) const;
  bool IsAutoHuntFeatureAvailable(HuntFeature kind) const {  // the operator has it at all
    return CheckAutoHuntAllowed(kind) != AutoHuntBlock::SwitchedOff;
  }
  std::string RefusalText(HuntFeature kind, AutoHuntBlock block) const;
  void ShowAutoHuntRefusal(HuntFeature kind, AutoHuntBlock block) const;
  double PremiumSeconds() const;

  bool FakeInArena = false;                          // staged
  static inline bool AutoHuntRefusalsQuiet = false;  // whoever only tries says nothing

 private:
  Services services_;
  world::Surroundings around_;
  double premiumUntil_ = 0;  // real time
  std::vector<engine::Subscription> heard_;
};

}  // namespace automation
