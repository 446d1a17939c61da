/*
 * Draws the texts, boxes, buttons, rows and bars of the dark screen, in a classic or a newer look.
 * Callers mostly give places and sizes as parts of the screen; ScreenRect and PixelsOf turn them
 * into pixels, while hairlines and small minimums are set in pixels directly. Larger pieces are
 * put together from smaller ones, with Text and Shade beneath most of them. Boxes, bars and lines
 * are drawn only while the interface repaints, but a button listens in other events too.
 */
#include "automation/powersave/sleep_painter.h"

#include <algorithm>
#include <cmath>

#include "hud/kit/texts.h"

namespace automation {

using engine::Color;
using engine::Rect;

namespace {

constexpr float Least = 8;  // pixels, of letters

}  // namespace

engine::Vec2 BurnInShift(std::int64_t minutes, float screenHeight) {
  // 7 and 25 share no factor, so 25 minutes in a row visit each cell of the 5 by 5 grid once, with
  // jumps between them. At a height of 1080 the step is 12; minute 1 gives cell 7, column 2 and
  // row 1, and so a shift of (0, -6).
  constexpr int Columns = 5, Cells = Columns * Columns, CellsAMinute = 7;
  const int step = std::max(4, static_cast<int>(screenHeight * 0.012f));
  const int cell = static_cast<int>(minutes % Cells) * CellsAMinute % Cells;
  return {(cell % Columns - 2) * step / 2, (cell / Columns - 2) * step / 2};
}

TitledText::TitledText(std::string_view text) : Title(text.substr(0, text.find('\n'))) {
  // Without a line break Title is the whole text and Body stays empty. "A\nB\nC" gives "A" and
  // "B". Both are views, so the text must outlive them.
  if (Title.size() < text.size()) Body = text.substr(Title.size() + 1);
  Body = Body.substr(0, Body.find('\n'));
}

Color SleepPainter::Shade(Color color) const {
  return FullBlack ? Color{color.r / 2, color.g / 2, color.b / 2, color.a} : color;
}

void SleepPainter::Text(Rect at, std::string_view text, float size, const Ink& ink) const {
  // The size to which a text may shrink is bounded by Least as well. At a height of 1080 a size of
  // 0.02 gives 22 pixels, which may go down to 13.2 with the usual Shrinks.
  const float letters = PixelsOf(size);
  hud::DrawText(Gui, at, text,
                {.Size = letters,
                 .Ink = Shade(ink.Color),
                 .At = ink.At,
                 .Bold = ink.Bold,
                 .LeastSize = std::max(Least, letters * ink.Shrinks)});
}

float SleepPainter::WidthOf(std::string_view text, float size, bool bold) const {
  // Measured with the same rounded pixel size that Text draws with; otherwise the room kept for a
  // text would not fit it.
  return Gui.MeasureText(text, hud::StyleOf({.Size = PixelsOf(size), .Bold = bold})).x;
}

float SleepPainter::PixelsOf(float size) const {
  return std::max(Least, std::round(size * size_.y));
}

void SleepPainter::DrawFramedBox(Rect at) const {
  if (!Gui.Repainting()) return;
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
  // Asked before and apart from the repaint check, so that a press is noticed in an event that
  // draws nothing.
  const bool pressed = Gui.Hears(id, at) && Gui.Event().Kind == engine::GuiEventKind::Press;
  if (Gui.Repainting()) {
    DrawFramedBox(at);
    Text({at.x + Edge * at.width, at.y, at.width * (1 - 2 * Edge), at.height}, text, 0.022f,
         {ink, true});
  }
  return pressed;
}

void SleepPainter::Box(Rect at, const BoxLook& look) const {
  if (!Gui.Repainting()) return;
  if (Classic) {
    Gui.Fill(at, Color{0, 0, 0, look.PlainOpacity});
    if (look.Framed) DrawFramedBox(at);
    return;
  }
  Gui.Box(at, {.Fill = Color{0.027f, 0.020f, 0.016f, look.Opacity},
               .Line = night::Bronze,
               .LineWidth = 1,
               .Radius = 0.016f * size_.y});
}

void SleepPainter::DrawPanelBox(Rect at) const {
  if (Classic || !Gui.Repainting()) return;
  Gui.Box(at, {.Fill = Color::Rgb(0x070504),
               .Line = Shade(night::Line),
               .LineWidth = 1,
               .Radius = 0.014f * size_.y});
}

void SleepPainter::DrawSeparator(float x, float y, float width) const {
  constexpr Color Grey{0.33f, 0.33f, 0.33f, 1};
  if (!Gui.Repainting()) return;
  Rect at = ScreenRect(x, y, width, 0);
  // The height is set in pixels after ScreenRect, so that the line does not become too thin to see
  // on a small screen.
  at.height = Classic ? 1 : std::max(2.0f, 0.0025f * size_.y);
  Gui.Fill(at, Shade(Classic ? Grey : night::Rule));
}

void SleepPainter::DrawSectionHeader(float x, float y, float width, std::string_view title) const {
  const Rect at = ScreenRect(x, y, width, 0.045f);
  if (Classic) {
    Text(at, title, 0.029f, {night::Light, true, engine::Align::MiddleLeft});
    return DrawSeparator(x, y + 0.047f, width);
  }
  Text(at, title, 0.019f, {night::Title, true, engine::Align::MiddleLeft});
  Rect rule = ScreenRect(x, y + 0.046f, width, 0);
  rule.height = 1;
  if (Gui.Repainting()) Gui.Fill(rule, Shade(night::Rule));
}

void SleepPainter::DrawPairRow(float x, float y, float width, const Part& left,
                               const Part& right) const {
  constexpr float Height = 0.04f, MostRight = 0.62f, Gap = 0.5f;
  if (!Gui.Repainting()) return;
  Rect at = ScreenRect(x, y, width, Height);
  // The right text is measured first and gets its own width and one pixel more, but at most 62 %
  // of the row, so that a long value leaves room for the label.
  const float wide =
      std::min(WidthOf(right.Text, right.Size, right.Ink.Bold) + 1, MostRight * at.width);
  Text({at.Right() - wide, at.y, wide, at.height}, right.Text, right.Size,
       {right.Ink.Color, right.Ink.Bold, engine::Align::MiddleRight});
  // The left text gets what remains after a gap of half the right letters' size. In a row of 1000
  // pixels on a screen 1080 high, a right part 201 wide at size 0.025 leaves 1000 - 201 - 13.5 =
  // 785.5.
  at.width -= wide + Gap * right.Size * size_.y;
  Text(at, left.Text, left.Size, {left.Ink.Color, left.Ink.Bold, engine::Align::MiddleLeft});
}

void SleepPainter::DrawLabelValueRow(float x, float y, float width, std::string_view label,
                                     std::string_view value, Color ink) const {
  constexpr float Size = 0.025f;
  DrawPairRow(x, y, width, {label, Size, {night::Dim}}, {value, Size, {ink, true}});
}

void SleepPainter::DrawBar(Rect at, double share, Gauge kind, std::string_view text) const {
  struct Look {
    Color Plain, Dark, Light;
  };
  // In the order of Gauge, whose value is the index here: a new gauge needs its row at the same
  // place.
  constexpr Look Looks[] = {{{0.47f, 0.10f, 0.10f, 1}, Color::Rgb(0x5A1408), Color::Rgb(0xC0503A)},
                            {{0.13f, 0.17f, 0.50f, 1}, Color::Rgb(0x1B2A6E), Color::Rgb(0x5A7FE0)},
                            {{0.16f, 0.42f, 0.16f, 1}, Color::Rgb(0x2F5A14), Color::Rgb(0x9BE37A)}};
  if (!Gui.Repainting()) return;
  const Look& look = Looks[static_cast<std::size_t>(kind)];
  const auto filled = static_cast<float>(std::clamp(share, 0.0, 1.0));
  if (Classic) {
    constexpr Color Empty{0.06f, 0.06f, 0.06f, 1};
    Gui.Fill(at, Shade(night::Frame));
    // Grown by a negative amount, the bar shrinks to leave the frame visible around it, at least
    // one pixel wide.
    Rect inner = at.Grown(-std::max(1.0f, std::round(0.09f * at.height)));
    Gui.Fill(inner, Empty);
    // Narrowed only after the empty ground is filled, so that the ground keeps the full width.
    inner.width *= filled;
    Gui.Fill(inner, Shade(look.Plain));
  } else {
    const float radius = std::min(0.5f * at.height, 0.006f * size_.y);
    Gui.Box(at, {.Fill = Color::Rgb(0x0A0706),
                 .Line = Color::Rgb(0x2E2418),
                 .LineWidth = 1,
                 .Radius = radius});
    // A share of 0 draws no filling, but the smallest one above it still gets 2 pixels. At a width
    // of 102, a half fills 50.
    if (filled > 0)
      Gui.Box({at.x + 1, at.y + 1, std::max(2.0f, filled * (at.width - 2)), at.height - 2},
              {.Fill = Shade(look.Light),
               .FillBelow = Shade(look.Dark),
               .Gradient = true,
               .Radius = radius});
  }
  Text(at, text, 0.021f, {night::Button});
}

}  // namespace automation
