#include "features/menu/system_menu.h"

#include "features/menu/logout.h"
#include "hud/game_hud.h"
#include "hud/windows/options/options_window.h"
#include "login/connection/passcode_flow.h"

namespace features {

SystemMenu::SystemMenu(hud::HudKit& kit, login::PasscodeFlow& passcode, Logout& logout)
    : menu_(kit) {
  menu_.PasscodeOffered = [&passcode] { return passcode.IsOn(); };
  menu_.ChangePasscode = [&passcode] { passcode.OpenPasscodeChange(); };
  menu_.IsLeaving = [&logout] { return logout.IsLeaving(); };
  menu_.IsAlone = [&logout] { return logout.IsAlone(); };
  menu_.Restart = [&logout] { logout.RequestLogout(net::LogoutMode::Restart); };
  menu_.Exit = [&logout] { logout.RequestLogout(net::LogoutMode::Leave); };
}

void SystemMenu::OnHud(hud::GameHud& hud) {
  menu_.OpenOptions = [&hud] { hud.OpenWindowByName("Options"); };
  menu_.OptionsAction = [&hud] {
    if (!hud.Options) return;
    hud.Options->Page = hud::OptionsWindow::Keys;
    hud.Options->Open = true;
  };
  menu_.GuideOffered = [&hud] { return hud.Windows.Find("GameGuide") != nullptr; };
  menu_.OpenGameGuide = [&hud] { hud.OpenWindowByName("GameGuide"); };
  hud.SystemMenu = menu_;
}

}  // namespace features
