#pragma once

#include <string>

#include "login/login_services.h"
#include "login/panels/captcha_texture.h"
#include "login/plain/data_browser.h"

namespace net {
enum class SessionState : std::uint8_t;
}

namespace login {

// "Connecting", for the states that the player only waits in; else the state's own name.
std::string_view SessionStateText(net::SessionState state);

// The start screens without any picture of the game: one column of controls. They serve while the
// game's files are missing or the stage can't be made, and to type the server's address. Owned by
// the `StartScreens`; main thread only.
class PlainScreens {
 public:
  PlainScreens(const LoginServices& services, const hud::SkinPainter& skin, CaptchaTexture& captcha,
               std::string& imageCode);

  void Draw(engine::Gui& gui, engine::Rect safe, std::string_view version, float keyboardHeight);

 private:
  void DrawState(PlainColumn& column);
  void DrawServerSelect(PlainColumn& column);
  void DrawLoginForm(PlainColumn& column);
  void DrawCaptchaForm(PlainColumn& column);
  void DrawCharacterListScreen(PlainColumn& column);
  void DrawConnectedDetails(PlainColumn& column);
  void DrawItemIcons(PlainColumn& column, const std::vector<std::uint32_t>& ids, bool withNames);
  void DrawLog(PlainColumn& column);
  std::string LabelOf(std::uint32_t modelId) const;

  const LoginServices& services_;
  const hud::SkinPainter& skin_;
  CaptchaTexture& captcha_;
  std::string& imageCode_;
  DataBrowser browser_;
  struct Typed {
    std::string InPlaceOf;  // the address that was in force then
    std::string Host, Port;
  } typed_;
  bool showLog_ = false;
  engine::Vec2 scroll_{0};
  float contents_ = 0;  // height of the last pass
};

}  // namespace login
