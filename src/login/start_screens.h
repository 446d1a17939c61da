#pragma once

#include <string>

#include "engine/core/component.h"
#include "hud/kit/message_box.h"
#include "hud/kit/status_box.h"
#include "login/characters/character_stage.h"
#include "login/login_services.h"
#include "login/panels/captcha_texture.h"
#include "login/panels/character_select_panel.h"
#include "login/panels/creation_window.h"
#include "login/panels/image_code_window.h"
#include "login/panels/login_panel.h"
#include "login/plain/plain_screens.h"
#include "login/screen_choice.h"

namespace gamedata {
class GameArchive;
}

namespace hud {
class ScreenFade;
}

namespace login {

// Shows, until the character stands in the world, the start screen that fits: loading, login,
// characters, the way into the world. The app keeps it on an object of its own.
class StartScreens : public engine::Component {
 public:
  explicit StartScreens(const LoginServices& services);

  StartScreen Shown() const { return shown_; }
  LoginPanel& Panel() { return *panel_; }
  hud::GameMessageBox& ExitBox() { return exitBox_; }
  bool AsksSomething() const;

  void OnStart() override;
  void OnFrame() override;
  void OnGui(engine::Gui& gui) override;

 private:
  ScreenQuestion Question() const;
  bool HasPictures() const;
  void DrawCurtain();
  float KeyboardHeight() const;
  void ChooseFont();

  void DrawGameLoading(engine::Gui& gui);
  void DrawWorldLoading(engine::Gui& gui, const StartArea& area);
  void DrawNoWorld(engine::Gui& gui, const StartArea& area);
  void DrawLogin(engine::Gui& gui, const StartArea& area);
  void DrawImageCode(engine::Gui& gui, const StartArea& area);
  void DrawCharacters(engine::Gui& gui, const StartArea& area);
  void DrawCreation(engine::Gui& gui, const StartArea& area);
  void DrawIdols(engine::Gui& gui, const StartArea& area);
  void HearStage(engine::Gui& gui, engine::Rect free);
  void DrawBox(engine::Gui& gui, const StartArea& area, hud::GameMessageBox& box);
  LoginPanel::View LoginView();

  const LoginServices services_;
  hud::SkinPainter skin_;
  CharacterStage stage_;
  CharacterSelectPanel characters_;
  CharacterCreationWindow creation_;
  ImageCodeWindow imageCode_;
  CaptchaTexture captcha_;
  std::shared_ptr<const net::CaptchaImage> madeUpCode_;  // in place of the server's
  hud::GameMessageBox exitBox_;
  // These need the engine.
  std::unique_ptr<hud::StatusBox> status_;
  std::unique_ptr<LoginPanel> panel_;
  std::unique_ptr<PlainScreens> plain_;

  hud::ScreenFade* screenFader_ = nullptr;  // beside this
  StartScreen shown_ = StartScreen::None;
  bool sceneComes_ = false;                            // the loading screen stays until then
  double loginFade_ = 1;                               // of the panel over the stage
  const gamedata::GameArchive* sceneFiles_ = nullptr;  // the login scene came from them
  std::string serverName_, message_;
  engine::Vec2 pressedAt_{0};
  double refusedHomeland_ = -1e9;  // when one was tapped that is closed
};

}  // namespace login
