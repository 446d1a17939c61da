/*
 * Draws sample texts with Painter and saves the pictures, so that shaping, fonts, wrapping, spans
 * and outlines can be looked at. Each test stacks its layouts downwards, moving y on by the height
 * of the layout just drawn.
 */
#include <gmock/gmock.h>

#include "engine/text/text_engine.h"
#include "painter.h"
#include "support/screen_test.h"

namespace engine {
namespace {

constexpr const char* AllScripts =
    "Vale Привет Đường ngọc مرحبا 123 بالعالم สวัสดี 你好世界 こんにちは 안녕하세요 ←↑→↓ 😀👍🏽";

TEST(TextPictures, EveryScriptAtEverySize) {
  TextEngine texts;
  Painter painter(texts, 1960, 340, Color::Rgb(0x1D1812));
  float y = 8;
  for (const float size : {8.0f, 13.0f, 17.0f, 24.0f, 32.0f, 48.0f}) {
    TextStyle style;
    style.Size = size;
    const TextLayout& layout = texts.Layout(AllScripts, style);
    painter.Draw(layout, {8, y}, Color::Rgb(0xF0E6D2));
    y += layout.Size.y + 4;
    style.Bold = true;
    // Sizes 8, 13, 17 and 24 appear plain and bold, 32 and 48 only plain, which makes ten rows.
    if (size < 32) {
      const TextLayout& bold = texts.Layout(AllScripts, style);
      painter.Draw(bold, {8, y}, Color::Rgb(0xF0E6D2));
      y += bold.Size.y + 4;
    }
  }
  tests::SavePicture("text-scripts", painter.Result());
}

TEST(TextPictures, WrappedTextWithSpansAndOutline) {
  TextEngine texts;
  Painter painter(texts, 760, 230, Color::Rgb(0x4A5A3C));
  const std::string text =
      "Xin chào, wanderer! Bring [Tide Blade] to the smith in the old harbour, "
      "before the moon rises. 带上[潮汐之刃]去找老港口的铁匠。 أحضر 12 زجاجة إلى الميناء القديم "
      "قبل الليل. "
      "นำดาบไปให้ช่างตีเหล็กที่ท่าเรือเก่าก่อนพระจันทร์ขึ้น 😀";
  // Spans count bytes. The bracketed name has 12 of them, all ASCII; the greeting in the second
  // span has 10, because its accented letter takes two.
  const std::uint32_t begin = static_cast<std::uint32_t>(text.find('['));
  const TextSpan spans[] = {{.Begin = begin,
                             .End = begin + 12,
                             .Color = Color::Rgb(0xFFC850),
                             .OwnColor = true,
                             .Bold = true,
                             .Link = 1},
                            {.Begin = 0, .End = 10, .SizeFactor = 1.5f}};
  TextStyle style;
  style.Wrap = true;
  Vec2 at(12, 12);
  for (const Align align : {Align::UpperLeft, Align::UpperCenter}) {
    style.Size = align == Align::UpperLeft ? 17 : 23;
    style.Align = align;
    const TextLayout& layout = texts.Layout(text, style, 730, spans);
    // There is one rectangle for each piece of the range, as a line break may split it. They are
    // relative to the layout and are moved to where it is drawn.
    for (const Rect& rect : layout.RangeRects(begin, begin + 12)) {
      Rect moved = rect;
      moved.x += at.x;
      moved.y += at.y;
      painter.Fill(moved, {0, 0, 0, 0.35f});
    }
    // The outline is eight dark copies, each one pixel off, drawn before the text so that the text
    // covers their middle. They are given no spans, or the name would be outlined in its own
    // colour.
    for (int dy = -1; dy <= 1; ++dy)
      for (int dx = -1; dx <= 1; ++dx)
        if (dx || dy) painter.Draw(layout, at + Vec2(dx, dy), {0, 0, 0, 0.85f});
    painter.Draw(layout, at, {1, 1, 1, 1}, spans);
    at.y += layout.Size.y + 12;
  }
  tests::SavePicture("text-wrapped", painter.Result());
}

}  // namespace
}  // namespace engine
