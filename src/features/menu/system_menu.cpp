/*
 * Connects the buttons of the system menu to the options, the guide, the passcode and the logout.
 * The constructor sets what needs only the kit and the two flows. OnHud adds the action that needs
 * a game HUD and then hands the menu to it.
 */
#include "features/menu/system_menu.h"

#include "features/menu/logout.h"
#include "hud/game_hud.h"
#include "hud/windows/options/options_window.h"
#include "login/connection/passcode_flow.h"

namespace hud {
class GameGuideWindow;
}

namespace features {

SystemMenu::SystemMenu(hud::HudKit& kit, login::PasscodeFlow& passcode, Logout& logout)
    : menu_(kit) {
  menu_.OpenOptions = [&kit] { kit.Open<hud::OptionsWindow>(); };
  menu_.GuideOffered = [&kit] { return kit.HasWindow<hud::GameGuideWindow>(); };
  menu_.OpenGameGuide = [&kit] { kit.Open<hud::GameGuideWindow>(); };
  menu_.PasscodeOffered = [&passcode] { return passcode.IsOn(); };
  menu_.ChangePasscode = [&passcode] { passcode.OpenPasscodeChange(); };
  menu_.IsLeaving = [&logout] { return logout.IsLeaving(); };
  menu_.IsAlone = [&logout] { return logout.IsAlone(); };
  menu_.Restart = [&logout] { logout.RequestLogout(net::LogoutMode::Restart); };
  menu_.Exit = [&logout] { logout.RequestLogout(net::LogoutMode::Leave); };
}

void SystemMenu::OnHud(hud::GameHud& hud) {
  // Set anew for each HUD, because it keeps a reference to that one. It picks the Keys page before
  // the window opens.
  menu_.OptionsAction = [&hud] {
    if (!hud.Options) return;
    hud.Options->Page = hud::OptionsWindow::Keys;
    hud.Options->Open = true;
  };
  hud.SystemMenu = menu_;
}

}  // namespace features
