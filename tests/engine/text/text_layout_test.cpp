/*
 * Checks where a finished layout puts its lines, clusters, carets, spans and links. Each test lets
 * a TextEngine make the layout and then asks the layout itself. Offsets are bytes of the UTF-8
 * text, not letters, which explains most of the numbers expected here.
 */
#include "engine/text/text_layout.h"

#include <gmock/gmock.h>

#include "engine/text/text_engine.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::Gt;
using testing::SizeIs;

// Cuts the text at the byte ranges of the lines, so spaces that stay at the end of a line are
// seen, while line breaks that belong to no line are not.
std::vector<std::string> LinesOf(std::string_view text, const TextLayout& layout) {
  std::vector<std::string> lines;
  for (const TextLayout::Line& line : layout.Lines)
    lines.emplace_back(text.substr(line.Begin, line.End - line.Begin));
  return lines;
}

TEST(TextLayout, BreaksLinesAsEachScriptDoes) {
  TextEngine texts;
  TextStyle style;
  style.Size = 20;
  // Lays the text out just wide enough for firstLine. That is measured with wrapping off, and 2
  // more are added so that rounding does not push its last letter out.
  const auto broken = [&](std::string_view text, std::string_view firstLine) {
    style.Wrap = false;
    const float width = texts.Measure(firstLine, style).x + 2;
    style.Wrap = true;
    const TextLayout& layout = texts.Layout(text, style, width);
    EXPECT_LE(layout.Size.x, width) << text;
    return LinesOf(text, layout);
  };
  // The trailing spaces stay on the first line but do not count towards its width.
  EXPECT_THAT(broken("one two  three", "one two"), ElementsAre("one two  ", "three"));
  EXPECT_THAT(broken("well-known word", "well-kno"), ElementsAre("well-", "known ", "word"));
  // With no place to break, the word is split where the width ends.
  EXPECT_THAT(broken("unbreakable", "unbrea"), ElementsAre("unbrea", "kable"));
  // The full stop may not begin a line, so the letter before it moves down as well, although it
  // would fit.
  EXPECT_THAT(broken("你好世界。再见", "你好世界"), ElementsAre("你好世", "界。再见"));
  // Thai has no spaces between words; the break falls between two words and not after the last
  // letter that fits.
  EXPECT_THAT(broken("สวัสดีครับ", "สวัสดีค"), ElementsAre("สวัสดี", "ครับ"));
  // A carriage return with its line feed is one break, and the empty line between two breaks is
  // kept.
  EXPECT_THAT(broken("a\nb\r\n\nc", "wide enough"), ElementsAre("a", "b", "", "c"));
  EXPECT_THAT(broken("", "x"), ElementsAre(""));
}

TEST(TextLayout, OrdersMixedDirections) {
  TextEngine texts;
  // Memory order; on the screen the Hebrew letters run leftwards, the digits in them rightwards.
  const TextLayout& layout = texts.Layout("ab אב12גד cd", {});
  std::vector<std::pair<float, std::uint32_t>> seen;
  for (const TextLayout::Cluster& cluster : layout.Clusters)
    seen.emplace_back(cluster.x, cluster.Begin);
  std::sort(seen.begin(), seen.end());
  std::vector<std::uint32_t> order;
  for (const auto& [x, begin] : seen) order.push_back(begin);
  // Hebrew letters take two bytes, so they begin at 3, 5, 9 and 11. From the left come 11 and 9,
  // then the digits 7 and 8, then 5 and 3.
  EXPECT_THAT(order, ElementsAre(0, 1, 2, 11, 9, 7, 8, 5, 3, 13, 14, 15));
}

TEST(TextLayout, CaretStepsOverWholeClusters) {
  TextEngine texts;
  const std::string text = "ae\u0301fi👍🏽ש\nz";
  const TextLayout& layout = texts.Layout(text, {});
  std::vector<std::uint32_t> starts;
  for (const TextLayout::Cluster& cluster : layout.Clusters) {
    starts.push_back(cluster.Begin);
    const Rect caret = layout.CaretAt(cluster.Begin);
    // A point near the side where the cluster begins, which is the right one for right-to-left
    // letters; nearer the other side the answer could be the next offset.
    const Vec2 inside(cluster.x + cluster.width * (cluster.RightToLeft ? 0.9f : 0.1f), caret.y + 1);
    EXPECT_EQ(layout.OffsetAt(inside), cluster.Begin);
    // An offset within a cluster gives the caret of its beginning. Clusters of one byte have no
    // such offset and are asked about their beginning again.
    EXPECT_EQ(layout.CaretAt(cluster.Begin + 1 < cluster.End ? cluster.Begin + 1 : cluster.Begin),
              caret);
  }
  // The accent belongs to the e at 1 and the skin tone to the hand at 6. The line break at 16 has
  // no cluster.
  EXPECT_THAT(starts, ElementsAre(0, 1, 4, 5, 6, 14, 17));
  EXPECT_EQ(layout.OffsetAt({1000, 1000}), text.size());
  EXPECT_EQ(layout.OffsetAt({-5, -5}), 0u);
  EXPECT_EQ(layout.CaretAt(18).y, layout.Lines[1].Top);
  EXPECT_THAT(layout.CaretAt(18).x, Gt(0));
}

TEST(TextLayout, SpansHaveLooksAndLinks) {
  TextEngine texts;
  const std::string text = "take [Blade] now";
  const TextSpan item{.Begin = 5, .End = 12, .Bold = true, .SizeFactor = 2, .Link = 77};
  const std::span spans(&item, 1);
  const TextLayout& plain = texts.Layout(text, {});
  const TextLayout& layout = texts.Layout(text, {}, 0, spans);
  EXPECT_GT(layout.Size.y, plain.Size.y * 1.8f);

  ASSERT_THAT(layout.RangeRects(5, 12), SizeIs(1));
  const Rect place = layout.RangeRects(5, 12)[0];
  // Below 2 because glyph widths need not double exactly at twice the size.
  EXPECT_GT(place.width, plain.RangeRects(5, 12)[0].width * 1.8f);
  EXPECT_EQ(layout.LinkAt(place.Center(), spans), 77);
  EXPECT_EQ(layout.LinkAt({place.x - 1, place.Center().y}, spans), 0);
  EXPECT_EQ(layout.LinkAt({place.Right() + 1, place.Center().y}, spans), 0);
}

TEST(TextLayout, AlignsLinesToEachOtherAndInARectangle) {
  TextEngine texts;
  TextStyle style;
  style.Align = Align::LowerRight;
  const TextLayout& layout = texts.Layout("wider line\nw", style);
  EXPECT_EQ(layout.Lines[0].Left, 0);
  // The widest line begins at 0 and the shorter one is moved right by the difference.
  EXPECT_EQ(layout.Lines[1].Left, layout.Size.x - layout.Lines[1].width);
  // The right edge is 10.5 + 200 and the lower one 20 + 100; x is then rounded down to a whole
  // pixel.
  EXPECT_EQ(layout.Corner({10.5f, 20, 200, 100}, Align::LowerRight),
            Vec2(std::floor(210.5f - layout.Size.x), 120 - layout.Size.y));
  EXPECT_EQ(layout.Corner({10, 20, 200, 100}, Align::UpperLeft), Vec2(10, 20));
}

}  // namespace
}  // namespace engine
