#include "login/panels/image_code_window.h"

#include <algorithm>

#include "gamedata/texts/game_text.h"
#include "hud/kit/buttons.h"
#include "hud/kit/text_fields.h"
#include "hud/kit/texts.h"

namespace login {
namespace {

using engine::Align;
using engine::Color;
using engine::Rect;

// In the window's own units, which are those of the start screens.
constexpr engine::Vec2 Size{400, 180};
constexpr Rect Title{85, 9, 229, 18}, Notice{32, 36, 336, 40}, PicturePlace{33, 80, 200, 64};
constexpr Rect Field{253, 84, 109, 23}, ConfirmButton{253, 114, 109, 30};
constexpr std::size_t MostLetters = 16;

}  // namespace

void ImageCodeWindow::DrawTextBlock(engine::Gui& gui, Rect at, std::string_view markedText,
                                    float size) {
  if (noticeKey_ != markedText) {
    noticeKey_ = markedText;
    notice_ = gamedata::ParseGameText(markedText).Text;
  }
  hud::DrawText(gui, at, notice_,
                {.Size = size, .Ink = hud::ink::Second, .At = Align::MiddleCenter, .Wrap = true});
}

void ImageCodeWindow::Draw(engine::Gui& gui, const StartArea& area,
                           const engine::Handle<engine::Texture>& picture, std::string_view message,
                           float keyboardHeight) {
  const Rect& safe = area.Safe;
  gui.Block({0, 0, area.Size.x, area.Size.y});
  // Twice as large where there is room: its controls are made for a pointer.
  const float scale = std::min(1.7f, (safe.width - 24) / Size.x);
  const engine::Vec2 size = Size * scale;
  Rect window{safe.Center().x - size.x / 2, safe.Center().y - size.y / 2 - 10, size.x, size.y};
  window.y -= hud::KeyboardLift(gui, window, keyboardHeight);
  {
    const auto moved = gui.Move({window.x, window.y});
    const auto scaled = gui.Scale(scale);
    if (!skin_.Draw(gui, "interface/outer/imagecode_window", {0, 0, Size.x, Size.y}))
      gui.Box({0, 0, Size.x, Size.y}, {.Fill = hud::ink::Window, .Radius = 5});
    hud::DrawText(gui, Title,
                  skin_.TextOr("UIIT_PAG_GLOBAL_AUTHENTICATION", "Image code verification"),
                  {.Size = 13.3f,
                   .At = Align::MiddleCenter,
                   .Bold = true,
                   .Effect = engine::GuiStyle::TextEffect::Shadow});
    DrawTextBlock(gui, Notice,
                  skin_.TextOr("UIIT_STT_GLOBAL_AUTHENTICATION_NOTICE",
                               "<sml2>To prevent auto creation,<br>please enter the number/text as "
                               "it appears.</sml2>"),
                  12.6f);
    gui.Draw(picture, PicturePlace);
    hud::DrawTextField(gui, skin_, "code", Field, CodeText,
                       {.GreatestLength = MostLetters, .Framed = false, .TextSize = 13});
    const bool pressed = hud::DrawButton(gui, skin_, "confirm", ConfirmButton,
                                         skin_.TextOr("UIIS_CTL_CONFIRM", "Confirm"),
                                         {.Picture = "interface/outer/button", .TextSize = 12});
    if ((hud::SendsForm(gui) || pressed) && Confirm) Confirm();
  }
  DrawMessageLine(gui, area, message, true);
}

}  // namespace login
