#include "hud/kit/message_box.h"

#include <utility>

#include "engine/input/keys.h"
#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {
namespace {

using engine::Rect;
using engine::Vec2;

constexpr Vec2 kSize{400, 210}, kButton{128, 40};
constexpr float kGap = 20, kButtonTop = 154, kMargin = 24;

}  // namespace

void GameMessageBox::Give(std::size_t answer) {
  // The next question shows before the answer acts, which may ask another one.
  const Question question = std::move(questions_.front());
  questions_.pop_front();
  if (answer < question.Answers.size() && question.Answers[answer].Act)
    question.Answers[answer].Act();
}

void GameMessageBox::Close() {
  if (IsOpen()) Give(Shown().Answers.size() - 1);
}

void GameMessageBox::Draw(engine::Gui& gui, const SkinPainter& skin, Rect area) {
  if (!IsOpen()) return;
  gui.Block(area);
  gui.Fill(area, ink::Sunk.WithAlpha(0.6f));
  const Question& shown = Shown();
  const Rect at{area.Center().x - kSize.x / 2, area.Center().y - kSize.y / 2, kSize.x, kSize.y};
  const std::string_view title =
      shown.Title.empty() ? skin.TextOr("UIIT_STT_CONFIRM_BOX", "Confirm") : shown.Title;
  const bool pictured = !shown.Picture.empty() && skin.Draw(gui, shown.Picture, at);
  if (pictured)
    DrawText(gui, {at.x + 12, at.y + 1, at.width - 24, 32}, title,
             {.Size = text_size::Title,
              .At = engine::Align::MiddleCenter,
              .Bold = true,
              .Effect = engine::GuiStyle::TextEffect::Shadow});
  else
    DrawWindow(
        gui, skin, "box", at,
        {.Title = title, .Strip = shown.Strip, .Family = "interface/messagebox/msgbox2_window_"});
  const float textHeight = shown.Note.empty() ? 96 : 58;
  DrawText(gui, {at.x + kMargin, at.y + 48, at.width - 2 * kMargin, textHeight}, shown.Text,
           {.Size = text_size::List, .At = engine::Align::MiddleCenter, .Wrap = true});
  DrawText(gui, {at.x + kMargin, at.y + 106, at.width - 2 * kMargin, 42}, shown.Note,
           {.Size = text_size::Note,
            .Ink = ink::Second,
            .At = engine::Align::UpperCenter,
            .Wrap = true});

  const auto count = static_cast<float>(shown.Answers.size());
  float x = at.Center().x - (count * kButton.x + (count - 1) * kGap) / 2;
  for (std::size_t i = 0; i < shown.Answers.size(); ++i, x += kButton.x + kGap) {
    ButtonLook look{.Picture = shown.Button};
    if (i == 0 && count > 1) look.Main = shown.Strip == Dye::Walnut ? Dye::Madder : shown.Strip;
    if (look.Main) look.Picture = {};
    if (DrawButton(gui, skin, {"answer", i}, {x, at.y + kButtonTop, kButton.x, kButton.y},
                   shown.Answers[i].Text, look))
      return Give(i);
  }
  const engine::GuiEvent& event = gui.Event();
  if (event.kind != engine::GuiEventKind::KeyDown) return;
  const int key = event.key;
  gui.Use();  // no key reaches what the box covers
  if (key == engine::Key::Escape)
    Close();
  else if (key == engine::Key::Return || key == engine::Key::KeypadEnter)
    Give(0);
}

}  // namespace hud
