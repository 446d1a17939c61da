/*
 * Lays out and paints the lines of a tip one below the other. Measuring and drawing share LookOf
 * and the HeightOf for one line, so a box sized by the public HeightOf fits what DrawInfoLines
 * paints at the same width. Rules and pairs have fixed heights, the other kinds wrap and are
 * measured.
 */
#include "hud/kit/info_lines.h"

#include "hud/kit/texts.h"

namespace hud {

using engine::Align;
using engine::Rect;

namespace {

constexpr float RuleHeight = 13, PairHeight = 22, ChangeGap = 8;

TextLook LookOf(const InfoLine& line) {
  using enum InfoLine::Kind;
  switch (line.Is) {
    case Name:
      return {.Size = text_size::Title, .Ink = line.Ink, .Bold = true, .Wrap = true};
    case Strong:
      return {.Size = text_size::List, .Ink = line.Ink, .Bold = true, .Wrap = true};
    // Only the word on the left looks like this. It doesn't wrap, because a pair's height is
    // fixed.
    case Pair:
      return {.Size = text_size::Note, .Ink = ink::Second};
    default:
      return {.Size = text_size::Note, .Ink = line.Ink, .Wrap = true};
  }
}

float HeightOf(const engine::Gui& gui, const InfoLine& line, float width) {
  if (line.Is == InfoLine::Kind::Rule) return RuleHeight;
  if (line.Is == InfoLine::Kind::Pair) return PairHeight;
  return gui.MeasureText(line.Text, StyleOf(LookOf(line)), width).y + 3;
}

// Works from right to left: change, value, word. What is drawn takes its measured width and 8
// units off the rest. In 200 units, a change 20 wide lets the value end at 172, and a value 40
// wide lets the word end at 124.
void DrawPair(engine::Gui& gui, Rect at, const InfoLine& line) {
  TextLook value{.Size = text_size::Note, .Ink = line.Ink, .At = Align::MiddleRight, .Bold = true};
  Rect left = at;
  if (!line.Change.empty()) {
    const TextLook change{.Size = text_size::Count,
                          .Ink = line.Better ? ink::Good : ink::Bad,
                          .At = Align::MiddleRight,
                          .Bold = true};
    DrawText(gui, at, line.Change, change);
    left.width -= gui.MeasureText(line.Change, StyleOf(change)).x + ChangeGap;
  }
  DrawText(gui, left, line.Value, value);
  left.width -= gui.MeasureText(line.Value, StyleOf(value)).x + ChangeGap;
  DrawText(gui, left, line.Text, LookOf(line));
}

}  // namespace

float HeightOf(const engine::Gui& gui, std::span<const InfoLine> lines, float width) {
  float height = 0;
  for (const InfoLine& line : lines) height += HeightOf(gui, line, width);
  return height;
}

void DrawInfoLines(engine::Gui& gui, Rect at, std::span<const InfoLine> lines) {
  if (!gui.Repainting()) return;
  for (const InfoLine& line : lines) {
    at.height = HeightOf(gui, line, at.width);
    if (line.Is == InfoLine::Kind::Rule)
      gui.Fill({at.x, at.Center().y - 0.5f, at.width, 1},
               engine::Color::Rgb(0xC9A15A).WithAlpha(0.45f));
    else if (line.Is == InfoLine::Kind::Pair)
      DrawPair(gui, at, line);
    else
      DrawText(gui, at, line.Text, LookOf(line));
    at.y += at.height;
  }
}

}  // namespace hud
