#pragma once

#include "automation/hunt/hunt_permit.h"
#include "automation/town/touch_watch.h"
#include "engine/core/event.h"

namespace engine {
class Engine;
}
namespace gamedata {
class GameDataContext;
}

namespace automation {

class AutoHuntEngine;
class HuntRights;
class HuntSettings;
class PowerSaveScreen;

// Has the screen go dark once nobody has touched it for as long as the player has said, while he
// hunts. Owned by the app; main thread only.
class SleepMode {
 public:
  static constexpr bool RunsInBackground = false;

  struct Services {
    engine::Engine& Engine;
    const gamedata::GameDataContext& Data;
    AutoHuntCallbacks& App;
    const AutoHuntEngine& Hunt;
    const HuntSettings& Settings;
    const HuntRights& Rights;
    PowerSaveScreen& Screen;
  };
  explicit SleepMode(const Services& services);

  void Tick(double now) { UpdateAutoHuntSleepMode(now); }
  void OnLeaveWorld();
  void UpdateAutoHuntSleepMode(double now);  // real seconds

 private:
  void Warn(int left, int minutes);
  void Calm();

  Services services_;
  HuntPermit permit_;
  TouchWatch touches_;
  engine::Subscription paused_;
  bool wasAway_ = false;  // behind another app, however shortly
  double since_ = 0;
  int warned_ = 0;  // of so many seconds; 0: not now
};

}  // namespace automation
