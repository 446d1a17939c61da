/*
 * Shows a skill's present level beside its next one, with the needs below and a button to rise.
 * AskRows fills shown_ through Chosen, and the drawing reads from that copy. The wait and the
 * skill points are asked at every drawing instead, so the countdown runs on without new contents.
 * The layout grows from both ends: title and cards from the top, footer and needs from the bottom.
 */
#include "hud/windows/growth/practice_window.h"

#include <array>

#include "gamedata/store/game_data_context.h"
#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "net/records/own_character.h"

namespace hud {

using engine::Rect;

namespace {

constexpr float Margin = 14, Icon = 44, Top = 44, CardsTop = 98, FooterHeight = 56;

void DrawLevel(engine::Gui& gui, Rect at, const PracticeWindow::Level& level, engine::Color ink) {
  constexpr float Inside = 9, Heading = 26;
  // A level without a heading gets no card at all, and its half stays empty.
  if (level.Heading.empty()) return;
  gui.Box(at, {.Fill = ink::Sunk, .Line = ink::Line, .LineWidth = 1, .Radius = 4});
  DrawText(gui, {at.x + Inside, at.y + 4, at.width - 2 * Inside, Heading}, level.Heading,
           {.Ink = ink, .Bold = true, .LeastSize = text_size::Count});
  // Has to stay a named variable: the clip lasts as long as it lives and cuts lines that run past
  // the card.
  const auto inside = gui.Clip(at);
  DrawInfoLines(gui, {at.x + Inside, at.y + 6 + Heading, at.width - 2 * Inside, 0}, level.Lines);
}

}  // namespace

void PracticeWindow::DrawFooter(engine::Gui& gui, engine::Vec2 size) {
  constexpr float ButtonWidth = 170, ButtonHeight = 44;
  const float top = size.y - FooterHeight;
  gui.Fill({Margin, top - 4, size.x - 2 * Margin, 1}, ink::Line);
  if (const net::OwnCharacterState* own = kit_.OwnCharacter()) {
    const ShortText points = GroupedNumber(own->SkillPoints);
    const TextLook number{.Size = text_size::Title, .Ink = ink::Rare, .Bold = true};
    // Measured in the same style as it is drawn, so that the label can follow 8 units behind the
    // number however many digits it has. The label's width then ends 8 units before the button.
    const float wide = gui.MeasureText(points, StyleOf(number)).x;
    DrawText(gui, {Margin, top, wide + 2, ButtonHeight}, points, number);
    DrawText(gui,
             {Margin + wide + 8, top, size.x - ButtonWidth - wide - 2 * Margin - 16, ButtonHeight},
             skin_.Word("Skill points"),
             {.Size = text_size::Note, .Ink = ink::Second, .LeastSize = text_size::Count});
  }
  const double wait = WaitSeconds();
  const Rect button{size.x - Margin - ButtonWidth, top, ButtonWidth, ButtonHeight};
  // Needs a name of its own, since the button's text is only a view into it.
  const ShortText left = CountdownText(wait);
  if (DrawButton(gui, skin_, "up", button,
                 wait > 0 ? std::string_view(left) : skin_.Word("Level up"),
                 {.Main = Dye::Madder, .Enabled = shown_.MayRise && wait <= 0}))
    LevelUp();
}

void PracticeWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  const float wide = size.x - 2 * Margin;
  if (shown_.Name.empty()) {
    DrawText(gui, {Margin, Top, wide, size.y - Top - FooterHeight},
             skin_.Word("Choose a skill to practice."),
             {.Ink = ink::Hint, .At = engine::Align::MiddleCenter, .Wrap = true});
    return DrawFooter(gui, size);
  }
  gui.Draw(skin_.Data().Textures().InterfaceTexture(shown_.IconPath), {Margin, Top, Icon, Icon});
  DrawText(gui, {Margin + Icon + 12, Top, wide - Icon - 12, Icon}, shown_.Name,
           {.Size = text_size::Title, .Bold = true, .LeastSize = text_size::Note});
  // The needs are measured first, because the cards get what height is left. In a window 400 high
  // with needs of 60, bottom is 268: the cards reach from 98 to 268, the needs from 274 to 334,
  // and the footer's line lies at 340.
  const float needs = HeightOf(gui, shown_.Needs, wide);
  const float bottom = size.y - FooterHeight - needs - 16;
  const float half = (wide - 10) / 2;
  DrawLevel(gui, {Margin, CardsTop, half, bottom - CardsTop}, shown_.Now, ink::Second);
  DrawLevel(gui, {Margin + half + 10, CardsTop, half, bottom - CardsTop}, shown_.Next,
            ink::Saffron);
  DrawInfoLines(gui, {Margin, bottom + 6, wide, 0}, shown_.Needs);
  DrawFooter(gui, size);
}

}  // namespace hud
