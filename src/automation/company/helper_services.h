#pragma once

namespace engine {
class Clocks;
}
namespace features {
class ActionWatch;
}

namespace automation {

class AutoHuntCallbacks;
class AutoHuntEngine;
class HuntSettings;

// What those have at hand who say whom the hunt fights, and where.
struct HelperServices {
  AutoHuntCallbacks& App;
  AutoHuntEngine& Hunt;
  HuntSettings& Settings;
  features::ActionWatch& Actions;
  const engine::Clocks& Time;
};

}  // namespace automation
