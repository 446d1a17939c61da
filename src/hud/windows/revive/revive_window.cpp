/*
 * Lists the ways back to life as a column of buttons below a text about them, in a box that grows
 * with their number. AskRows stores what Ways and About answer, Size and DrawBody both count from
 * it, and the tapped way goes out through Choose.
 */
#include "hud/windows/revive/revive_window.h"

#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

namespace {

constexpr float Margin = 24, Words = 62, RowHeight = 48, ButtonHeight = 42, Notice = 46;

}  // namespace

std::string_view ReviveWindow::Title() const {
  return skin_.Word("You have fallen");
}

// Must add up what DrawBody lays out: three ways need 62 + 144 + 12 = 218 below the title, and 264
// with a notice.
engine::Vec2 ReviveWindow::Size() const {
  const float rows = RowHeight * static_cast<float>(ways_.size());
  const float notice = Coming.empty() ? 0 : Notice;
  return {SizeOf(WindowPlace::Box).x, TitleHeight + Words + rows + notice + Margin / 2};
}

void ReviveWindow::AskRows() {
  ways_ = Ways();
  about_ = About();
}

void ReviveWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  const float wide = size.x - 2 * Margin;
  if (gui.Hears("ground", {0, TitleHeight, size.x, size.y - TitleHeight})) {
    if (gui.Event().Kind == engine::GuiEventKind::Press) Touched();
    gui.Use();
  }
  DrawText(gui, {Margin, TitleHeight, wide, Words}, about_,
           {.Size = text_size::Note,
            .Ink = ink::Second,
            .At = engine::Align::MiddleCenter,
            .Wrap = true});
  const Way* chosen = nullptr;
  for (std::size_t i = 0; i < ways_.size(); ++i) {
    const Way& way = ways_[i];
    const float top = TitleHeight + Words + RowHeight * static_cast<float>(i);
    // The first way is dyed as the main one. While Waits is on, only ways with Choice 0 stay
    // enabled.
    const ButtonLook look{.Main = i == 0 ? std::optional(Dye::Indigo) : std::nullopt,
                          .Enabled = !Waits || way.Choice == 0};
    if (DrawButton(gui, skin_, {"way", i}, {Margin, top, wide, ButtonHeight}, way.Text, look))
      chosen = &way;
  }
  if (!Coming.empty())
    DrawText(gui, {Margin, size.y - Margin / 2 - Notice, wide, Notice}, Coming,
             {.Size = text_size::Note,
              .Ink = ink::Saffron,
              .At = engine::Align::MiddleCenter,
              .Wrap = true});
  // Called after the loop, because chosen points into ways_, which an answer may cause to be
  // refilled.
  if (chosen) Choose(chosen->Choice);
}

}  // namespace hud
