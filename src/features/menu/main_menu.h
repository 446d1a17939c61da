#pragma once

#include "hud/panels/menu/menu_buttons.h"
#include "hud/panels/menu/status_line.h"
#include "hud/windows/menu/main_menu_window.h"
#include "hud/windows/server_menu/ombrelis_menu_panel.h"

namespace engine {
class Engine;
}
namespace hud {
class GameHud;
}
namespace options {
class OptionsStore;
}

namespace features {

class GuardFeatures;
class PlayerNews;

// The corner buttons, the main menu and the status line. Owned by the app; main thread only.
class MainMenu {
 public:
  static constexpr bool RunsInBackground = false;

  MainMenu(hud::HudKit& kit, engine::Engine& engine, options::OptionsStore& options,
           const GuardFeatures& guard, const PlayerNews& news);

  void OnHud(hud::GameHud& hud);
  void Tick(double now);

  hud::MainMenuWindow& Window() { return menu_; }

 private:
  void FillMenu(hud::HudKit& kit);
  void FillStatusLine(hud::HudKit& kit);

  engine::Engine& engine_;
  options::OptionsStore& options_;
  const GuardFeatures& guard_;
  const PlayerNews& news_;
  int frames_ = 0, frameRate_ = 0;  // since `countedSince_`, and in the last whole second
  double countedSince_ = 0;
  hud::MainMenuWindow menu_;
  hud::OmbrelisMenuPanel serverMenu_;
  hud::MenuButtons buttons_;
  hud::StatusLine line_;
};

}  // namespace features
