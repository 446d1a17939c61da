#pragma once

#include <vector>

#include "automation/window/auto_hunt_window.h"
#include "automation/window/auto_potion_window.h"
#include "engine/core/event.h"

namespace features {
class CharacterSheet;
}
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
  static constexpr bool RunsInBackground = false;

  struct Services {
    hud::HudKit& Kit;
    HuntSettings& Settings;
    const HuntRights& Rights;
    AutoHunt& Hunt;
    features::PetPickUp& Gathering;
    TownLoop& Trips;
    const HuntStatistics& Statistics;
    const SkillPlan& Learning;
    features::CharacterSheet& Sheet;
    LearnedSkills::Services Skills;
  };
  explicit HuntWindows(const Services& services);

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void OnLeaveWorld() { draft_.Save(); }
  void Tick();

  hud::AutoHuntWindow& Window() { return window_; }

 private:
  void JoinSheet();
  void Refuse(HuntFeature kind) const;

  HuntSettings& settings_;
  const HuntRights& rights_;
  hud::HudKit& kit_;
  features::CharacterSheet& sheet_;
  std::uint32_t revision_ = 0;  // of the settings, as the sheet shows them
  HuntDraft draft_;
  LearnedSkills skills_;
  hud::AutoHuntWindow window_;
  hud::AutoPotionWindow potions_;
  std::vector<engine::Subscription> heard_;
};

}  // namespace automation
