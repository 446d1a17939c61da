/*
 * Draws the screen of file work: a progress picture with its lines, or a window with a question
 * and its buttons. OnFrame takes one copy of the keeper's screen and OnGui draws every event of
 * that frame from it, so measuring, drawing and pressing see the same lines and buttons. A pressed
 * button goes back to the keeper as an action, and its effect shows with the next copy.
 */
#include "login/files/files_screens.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/dates.h"
#include "gamefiles/keeper/game_files_keeper.h"
#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace login {
namespace {

using engine::Rect, engine::Vec2;
using gamefiles::FilesAction, gamefiles::FilesScreen;
using hud::DrawText, hud::TextLook;

constexpr int FrontDepth = -6;
constexpr float Reference = 720;                                         // units of the lesser side
constexpr float GaugeTop = 973.0f / 1200, GaugeBottom = 1017.0f / 1200;  // of the height
constexpr float LineHeight = 28, Margin = 28, Gap = 8, ButtonWidth = 168, ButtonHeight = 44;
constexpr float MostBoxWidth = 620;

constexpr auto Outlined = engine::GuiStyle::TextEffect::Outline;

}  // namespace

FilesScreens::FilesScreens(gamefiles::GameFilesKeeper& files, gamedata::GameDataContext& data,
                           Ends ends)
    : files_(files),
      updated_(files.Updated.Subscribe(std::move(ends.Updated))),
      repaired_(files.Repaired.Subscribe(std::move(ends.Repaired))),
      skin_(data) {}

void FilesScreens::OnStart() {
  status_ = std::make_unique<hud::StatusBox>(skin_, OwnEngine().Phone().Folders().AppData / "art");
}

void FilesScreens::OnFrame() {
  shown_ = files_.Screen();
}

void FilesScreens::OnGui(engine::Gui& gui) {
  gui.SetAutomaticLayout(false);
  // Leaves before the key is used up, so the keyboard still reaches the other screens while there
  // is no file work.
  if (shown_.Shows == FilesScreen::Look::Nothing) return status_->Rest();
  if (gui.Event().Kind == engine::GuiEventKind::KeyDown) gui.Use();  // it covers everything
  const auto front = gui.Depth(FrontDepth);
  const bool progress = shown_.Shows == FilesScreen::Look::Progress;
  // The box itself shows the first line, and only with progress; behind a question it gets neither
  // text nor gauge.
  status_->Draw(gui, OwnEngine().Time().Frame(),
                {.Progress = static_cast<float>(shown_.Fraction),
                 .Text = progress ? std::string_view(shown_.Lines[0]) : std::string_view(),
                 .Hour = engine::LocalTime().tm_hour,
                 .Caption = false,
                 .Gauge = progress});
  const Vec2 pixels = gui.ScreenSize();
  // A screen of 1920 by 1080 pixels gives a unit of 1.5, so the drawing below works in 1280 by 720
  // units.
  const float unit = std::min(pixels.x, pixels.y) / Reference;
  const auto scaled = gui.Scale(unit);
  if (progress)
    DrawProgress(gui, pixels / unit);
  else
    DrawQuestion(gui, pixels / unit);
}

void FilesScreens::DrawProgress(engine::Gui& gui, Vec2 size) const {
  // Below the gauge and its percentage.
  Rect line{Margin, size.y * GaugeBottom + 36, size.x - 2 * Margin, LineHeight};
  for (std::size_t i = 1; i < shown_.Lines.size(); ++i, line.y += LineHeight)
    DrawText(gui, line, shown_.Lines[i],
             {.Size = i == 1 ? 19.0f : 16.0f,
              .Ink = i == 1 ? hud::ink::Linen : hud::ink::Second,
              .At = engine::Align::MiddleCenter,
              .Effect = Outlined});
  if (shown_.At == FilesScreen::Step::None) return;

  // The steps, over the main line: "Downloading...  ›  Installing", the present one bright.
  const bool installing = shown_.At == FilesScreen::Step::Install;
  // Both names keep 18 units from the middle, which leaves 36 for the arrow. At a width of 1280
  // the left name ends at 622 and the right one starts at 658, however long the texts are.
  const float y = size.y * GaugeTop - 80, middle = size.x / 2;
  const auto step = [&](Rect at, std::string_view text, engine::Align align, bool now) {
    DrawText(gui, at, text,
             {.Size = 17,
              .Ink = now ? hud::ink::Saffron : hud::ink::Hint,
              .At = align,
              .Effect = Outlined});
  };
  step({Margin, y, middle - Margin - 18, LineHeight}, shown_.StepNames[0],
       engine::Align::MiddleRight, !installing);
  step({middle - 18, y, 36, LineHeight}, "›", engine::Align::MiddleCenter, false);
  step({middle + 18, y, middle - Margin - 18, LineHeight}, shown_.StepNames[1],
       engine::Align::MiddleLeft, installing);
}

void FilesScreens::DrawQuestion(engine::Gui& gui, Vec2 size) {
  const float width = std::min(MostBoxWidth, size.x - 2 * Margin);
  const float inner = width - 2 * Margin;
  const auto lookOf = [](std::size_t line) {
    return TextLook{.Size = line == 0 ? 20.0f : 17.0f,
                    .Ink = line == 0 ? hud::ink::Linen : hud::ink::Second,
                    .At = engine::Align::UpperCenter,
                    .Wrap = true};
  };
  // Measures with the same look and width that the drawing uses, so wrapped lines fit the box. An
  // empty line takes only the gap and so parts two paragraphs.
  const auto heightOf = [&](std::size_t i) {
    if (shown_.Lines[i].empty()) return Gap;
    return gui.MeasureText(shown_.Lines[i], StyleOf(lookOf(i)), inner).y + Gap;
  };
  float text = 0;
  for (std::size_t i = 0; i < shown_.Lines.size(); ++i) text += heightOf(i);

  // The three margins lie above the text, between text and buttons, and below the buttons.
  const float height = hud::TitleHeight + text + ButtonHeight + 3 * Margin;
  // A box taller than the screen starts at the top edge, which keeps its title in view.
  const Rect box{(size.x - width) / 2, std::max(0.0f, (size.y - height) / 2), width, height};
  hud::DrawWindow(gui, skin_, "files", box, {.Title = shown_.Title});
  float y = box.y + hud::TitleHeight + Margin;
  for (std::size_t i = 0; i < shown_.Lines.size(); ++i) {
    const float line = heightOf(i);
    DrawText(gui, {box.x + Margin, y, inner, line}, shown_.Lines[i], lookOf(i));
    y += line;
  }

  const auto count = static_cast<float>(shown_.Buttons.size());
  // Two buttons make a row of 2 * 168 + 28 = 364 units, so the first starts 182 left of the
  // center.
  const float row = count * ButtonWidth + (count - 1) * Margin;
  Rect button{box.Center().x - row / 2, box.Bottom() - Margin - ButtonHeight, ButtonWidth,
              ButtonHeight};
  for (std::size_t i = 0; i < shown_.Buttons.size(); ++i, button.x += ButtonWidth + Margin) {
    hud::ButtonLook look;
    // The first answer stands out as the main one, unless it is the one that cancels.
    if (i == 0 && shown_.Buttons[i].Action != FilesAction::Cancel) look.Main = hud::Dye::Madder;
    // The index in the key tells the buttons apart. A press ends the loop, so one event sends one
    // action at most.
    if (hud::DrawButton(gui, skin_, {"files answer", i}, button, shown_.Buttons[i].Text, look))
      return files_.Press(shown_.Buttons[i].Action);
  }
}

}  // namespace login
