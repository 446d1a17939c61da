#include "automation/powersave/sleep_painter.h"

#include <algorithm>
#include <cmath>

#include "hud/kit/texts.h"

namespace automation {

using engine::Color;
using engine::Rect;

engine::Vec2 BurnInShift(std::int64_t minutes, float screenHeight) {
  constexpr int Columns = 5, Cells = Columns * Columns, CellsAMinute = 7;
  const int step = std::max(4, static_cast<int>(screenHeight * 0.012f));
  const int cell = static_cast<int>(minutes % Cells) * CellsAMinute % Cells;
  return {(cell % Columns - 2) * step / 2, (cell / Columns - 2) * step / 2};
}

TitledText::TitledText(std::string_view text) : Title(text.substr(0, text.find('\n'))) {
  if (Title.size() < text.size()) Body = text.substr(Title.size() + 1);
  Body = Body.substr(0, Body.find('\n'));
}

Color SleepPainter::Shade(Color color) const {
  return FullBlack ? Color{color.r / 2, color.g / 2, color.b / 2, color.a} : color;
}

void SleepPainter::Text(Rect at, std::string_view text, float size, const Ink& ink) const {
  constexpr float Least = 8;  // pixels
  if (!Gui.Repainting()) return;
  hud::TextLook look{.Size = std::max(Least, std::round(size * size_.y)),
                     .Ink = Shade(ink.Color),
                     .At = engine::Align::MiddleCenter,
                     .Bold = ink.Bold};
  while (look.Size > Least && Gui.MeasureText(text, hud::StyleOf(look)).x > at.width) --look.Size;
  hud::DrawText(Gui, at, text, look);
}

void SleepPainter::Frame(Rect at) const {
  if (!Classic) {
    constexpr auto mixed = [](float bronze, float line) { return 0.7f * bronze + 0.3f * line; };
    constexpr Color Border{mixed(night::Bronze.r, night::Line.r),
                           mixed(night::Bronze.g, night::Line.g),
                           mixed(night::Bronze.b, night::Line.b), 1};
    return Gui.Box(at, {.Line = Border, .LineWidth = 1, .Radius = 0.008f * size_.y});
  }
  Gui.Box(at, {.Line = night::Frame, .LineWidth = std::max(1.0f, 0.0018f * size_.y)});
}

bool SleepPainter::FramedButton(engine::GuiId id, Rect at, std::string_view text, Color ink) const {
  constexpr float Edge = 0.05f;  // of its width
  const bool pressed = Gui.Hears(id, at) && Gui.Event().Kind == engine::GuiEventKind::Press;
  if (Gui.Repainting()) {
    Frame(at);
    Text({at.x + Edge * at.width, at.y, at.width * (1 - 2 * Edge), at.height}, text, 0.022f,
         {ink, true});
  }
  return pressed;
}

void SleepPainter::Box(Rect at, const BoxLook& look) const {
  if (!Gui.Repainting()) return;
  if (Classic) {
    Gui.Fill(at, Color{0, 0, 0, look.PlainOpacity});
    if (look.Framed) Frame(at);
    return;
  }
  Gui.Box(at, {.Fill = Color{0.027f, 0.020f, 0.016f, look.Opacity},
               .Line = night::Bronze,
               .LineWidth = 1,
               .Radius = 0.016f * size_.y});
}

}  // namespace automation
