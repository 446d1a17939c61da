#pragma once

#include <vector>

#include "automation/window/auto_hunt_window.h"
#include "automation/window/auto_potion_window.h"
#include "engine/core/event.h"

namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}

namespace automation {

class AutoHunt;

// The windows in which the player says how to hunt, and what leads there. Owned by the app; main
// thread only.
class HuntWindows {
 public:
  struct Services {
    hud::HudKit& Kit;
    HuntSettings& Settings;
    const HuntRights& Rights;
    AutoHunt& Hunt;
    features::PetPickUp& Gathering;
    TownLoop& Trips;
    LearnedSkills::Services Skills;
  };
  explicit HuntWindows(const Services& services);

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void OnLeaveWorld() { draft_.Save(); }

  hud::AutoHuntWindow& Window() { return window_; }

 private:
  HuntDraft draft_;
  LearnedSkills skills_;
  hud::AutoHuntWindow window_;
  hud::AutoPotionWindow potions_;
  std::vector<engine::Subscription> heard_;
};

}  // namespace automation
