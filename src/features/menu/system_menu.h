#pragma once

namespace hud {
class GameHud;
}
namespace login {
class PasscodeFlow;
}

namespace features {

class Logout;

// Hands the system menu to each new HUD and answers its buttons. Owned by the app.
class SystemMenu {
 public:
  SystemMenu(login::PasscodeFlow& passcode, Logout& logout)
      : passcode_(passcode), logout_(logout) {}

  void OnHud(hud::GameHud& hud);

 private:
  login::PasscodeFlow& passcode_;
  Logout& logout_;
};

}  // namespace features
