#include "features/menu/system_menu.h"

#include "features/menu/logout.h"
#include "hud/game_hud.h"
#include "hud/windows/options/options_window.h"
#include "hud/windows/system/system_menu_window.h"
#include "login/connection/passcode_flow.h"

namespace features {

void SystemMenu::OnHud(hud::GameHud& hud) {
  auto menu = std::make_shared<hud::SystemMenuWindow>(hud.Skin());
  menu->OpenOptions = [&hud] { hud.OpenWindowByName("Options"); };
  menu->OptionsAction = [&hud] {
    if (!hud.Options) return;
    hud.Options->Page = hud::OptionsWindow::Keys;
    hud.Options->Open = true;
  };
  menu->GuideOffered = [&hud] { return hud.Windows.Find("GameGuide") != nullptr; };
  menu->OpenGameGuide = [&hud] { hud.OpenWindowByName("GameGuide"); };
  menu->PasscodeOffered = [this] { return passcode_.IsOn(); };
  menu->ChangePasscode = [this] { passcode_.OpenPasscodeChange(); };
  menu->IsLeaving = [this] { return logout_.IsLeaving(); };
  menu->Restart = [this] { logout_.RequestLogout(net::LogoutMode::Restart); };
  menu->Exit = [this] { logout_.RequestLogout(net::LogoutMode::Leave); };
  hud.SystemMenu = std::move(menu);
}

}  // namespace features
