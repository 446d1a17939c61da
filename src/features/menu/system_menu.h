#pragma once

#include "hud/windows/system/system_menu_window.h"

namespace hud {
class GameHud;
}
namespace login {
class PasscodeFlow;
}

namespace features {

class Logout;

// Answers the buttons of the system menu. Owned by the app.
class SystemMenu {
 public:
  SystemMenu(hud::HudKit& kit, login::PasscodeFlow& passcode, Logout& logout);

  void OnHud(hud::GameHud& hud);

 private:
  hud::SystemMenuWindow menu_;
};

}  // namespace features
