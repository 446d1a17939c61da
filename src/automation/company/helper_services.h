#pragma once

namespace engine {
class Clocks;
}

namespace automation {

class ActionWatch;
class AutoHuntCallbacks;
class AutoHuntEngine;
class HuntSettings;

// What those have at hand who say whom the hunt fights, and where.
struct HelperServices {
  AutoHuntCallbacks& App;
  AutoHuntEngine& Hunt;
  HuntSettings& Settings;
  ActionWatch& Actions;
  const engine::Clocks& Time;
};

}  // namespace automation
