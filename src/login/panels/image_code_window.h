#pragma once

#include <functional>
#include <string>

#include "login/panels/start_frame.h"

namespace login {

// Asks for the letters of a picture, over the login screen. Owned by the `StartScreens`.
class ImageCodeWindow {
 public:
  explicit ImageCodeWindow(const hud::SkinPainter& skin) : skin_(skin) {}

  std::string CodeText;
  std::function<void()> Confirm;

  void Draw(engine::Gui& gui, const StartArea& area, const engine::Handle<engine::Texture>& picture,
            std::string_view message, float keyboardHeight);

 private:
  void DrawTextBlock(engine::Gui& gui, engine::Rect at, std::string_view markedText, float size);

  const hud::SkinPainter& skin_;
  std::string noticeKey_, notice_;  // without its marks
};

}  // namespace login
