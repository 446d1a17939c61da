/*
 * Exercises the text engine as a whole: which layouts it keeps, which font serves a letter, how it
 * treats broken text, how it shortens, loads fonts and reuses its letter sheets. Most checks
 * compare two answers of the same engine, by address where a kept result must be returned again
 * and by size or picture where the look matters. Time passes for the engine only through EndFrame,
 * which lets it drop what was not used lately.
 */
#include "engine/text/text_engine.h"

#include <gmock/gmock.h>

#include "painter.h"

namespace engine {
namespace {

TEST(TextEngine, KeepsLayoutsWhateverTheirColour) {
  TextEngine texts;
  const TextSpan red{.Begin = 0, .End = 2, .Color = {1, 0, 0}, .OwnColor = true};
  const TextSpan blue{.Begin = 0, .End = 2, .Color = {0, 0, 1}, .OwnColor = true, .Link = 5};
  const TextLayout* first = &texts.Layout("label", {}, 0, {&red, 1});
  EXPECT_EQ(first, &texts.Layout(std::string("label"), {}, 0, {&blue, 1}));
  EXPECT_NE(first, &texts.Layout("label", {}));
  EXPECT_EQ(&texts.Layout("label", {}, 10), &texts.Layout("label", {}, 20)) << "not wrapped";
  TextStyle bold;
  bold.Bold = true;
  EXPECT_GT(texts.Layout("label", bold).Size.x, first->Size.x);
  // The three are the one with a span, the plain one and the bold one. Widths 10 and 20 add none,
  // because without wrapping the width makes no difference.
  EXPECT_EQ(texts.KeptLayouts(), 3u);

  // Only the plain label is asked for in each frame, so the other two grow old and go. The pointer
  // in first must not be used after this.
  for (int frame = 0; frame < 1000; ++frame) {
    texts.Layout("label", {});
    texts.EndFrame();
  }
  EXPECT_EQ(texts.KeptLayouts(), 1u);
}

TEST(TextEngine, FindsEachLetterInSomeFont) {
  TextEngine texts;
  // The place on the letter sheet stands for the picture: a letter that no font has gets the same
  // place as the missing one. Joined emoji and flags must also come out as a single glyph.
  const auto picture = [&](std::string_view letter) {
    const TextLayout& layout = texts.Layout(letter, {});
    EXPECT_EQ(layout.Glyphs.size(), 1u) << letter;
    return layout.Glyphs.empty() ? Rect{} : layout.Glyphs[0].Uv;
  };
  const Rect missing = picture("\u0378");  // no font has it
  for (const char* letter :
       {"k", "Ж", "ữ", "ع", "ก", "好", "の", "한", "→", "★", "😀", "👩‍🚀", "🇻🇳"})
    EXPECT_NE(picture(letter), missing) << letter;
  // The same character twice; the invisible variation selector after it asks for the emoji or for
  // the plain form.
  EXPECT_TRUE(texts.Layout("☺️", {}).Glyphs[0].Colored);
  EXPECT_FALSE(texts.Layout("☺︎", {}).Glyphs[0].Colored);

  const auto latin = texts.BuiltIn("Fonts/LiberationSans-Regular");
  EXPECT_TRUE(latin->Has('k'));
  EXPECT_FALSE(latin->Has(U'好'));
  EXPECT_FALSE(texts.BuiltIn("Fonts/Unknown"));
}

TEST(TextEngine, TakesAnyBytesAsText) {
  TextEngine texts;
  // Each of the two stray bytes becomes a cluster of its own, so nothing after them is lost.
  EXPECT_EQ(texts.Layout("a\xFFz\xC3", {}).Clusters.size(), 4u);
  EXPECT_EQ(texts.Measure("a\tb\x01", {}), texts.Measure("a b ", {}));
  EXPECT_EQ(texts.Measure("<b>x</b>", {}).y, texts.Measure("x", {}).y);
  EXPECT_GT(texts.Measure("<b>x</b>", {}).x, texts.Measure("bxb", {}).x) << "no mark-up";
}

TEST(TextEngine, ShortensOnlyWhatDoesNotFit) {
  TextEngine texts;
  const float width = texts.Measure("Name of", {}).x;
  EXPECT_EQ(texts.Shorten("Name of", {}, width), "Name of");
  const std::string cut = texts.Shorten("Name of somebody", {}, width);
  // The space before the cut goes too, so the dots follow the word directly.
  EXPECT_EQ(cut, "Name…");
  EXPECT_EQ(texts.Shorten("Name of somebody", {}, 3), "…");
  // Equal addresses show that the shortened text is kept and not made anew for each call.
  EXPECT_EQ(&texts.Shorten("Name of somebody", {}, 3), &texts.Shorten("Name of somebody", {}, 3));
}

TEST(TextEngine, LoadsFontsFromBytesAndRefusesOthers) {
  const std::filesystem::path file = "/usr/share/fonts/truetype/liberation/LiberationSans-Bold.ttf";
  std::vector<std::byte> bytes(std::filesystem::file_size(file));
  FILE* from = std::fopen(file.c_str(), "rb");
  ASSERT_EQ(std::fread(bytes.data(), 1, bytes.size(), from), bytes.size());
  std::fclose(from);

  std::unique_ptr<Font> font = TextEngine::Load(bytes, "own");
  TextEngine texts;
  TextStyle style;
  style.Font = font.get();
  const float width = texts.Measure("Wide", style).x;
  EXPECT_GT(width, texts.Measure("Wide", {}).x);
  font.reset();
  // The style still holds the old address and the same text was measured with it before, so
  // neither the font nor its kept layout may be used again.
  EXPECT_EQ(texts.Measure("Wide", style), texts.Measure("Wide", {})) << "a font that is gone";

  bytes.resize(200);
  // A file cut off after 200 bytes, an empty one and 5000 zero bytes.
  for (const auto& broken : {bytes, std::vector<std::byte>(), std::vector<std::byte>(5000)})
    EXPECT_THROW(TextEngine::Load(broken, "broken"), std::runtime_error);
  EXPECT_THROW(TextEngine::LoadFile("/nowhere.ttf", "missing"), std::runtime_error);
}

TEST(TextEngine, ReusesLetterSheets) {
  TextEngine texts;
  TextStyle style;
  style.Size = 200;
  // Adds up the alpha of a glyph's texels, a cheap fingerprint of its picture on the sheet.
  const auto ink = [&](const TextLayout::Glyph& glyph) {
    const DevicePicture& page = texts.PagePicture(glyph.Page);
    int sum = 0;
    for (int y = 0; y < glyph.At.height; ++y)
      for (int x = 0; x < glyph.At.width; ++x)
        sum += TexelAt(page, static_cast<int>(std::lround(glyph.Uv.x * page.width)) + x,
                       static_cast<int>(std::lround((1 - glyph.Uv.Bottom()) * page.height)) + y)[3];
    return sum;
  };
  const int before = ink(texts.Layout("好", style).Glyphs[0]);
  for (int letter = 0; letter < 400; ++letter) {
    const char32_t code = 0x4E00 + letter;
    // Writes the code as three bytes of UTF-8: 0x4E00 becomes E4 B8 80.
    const std::string text{static_cast<char>(0xE0 | code >> 12),
                           static_cast<char>(0x80 | (code >> 6 & 63)),
                           static_cast<char>(0x80 | (code & 63))};
    texts.Layout(text, style);
    for (int frame = 0; frame < 20; ++frame) texts.EndFrame();
  }
  EXPECT_LE(texts.Pages(), 9);
  EXPECT_GE(texts.Pages(), 8);
  // This letter is not among the 400, so its sheet may have been reused since. Remains of other
  // letters in its place would change the sum.
  EXPECT_EQ(ink(texts.Layout("好", style).Glyphs[0]), before);
}

}  // namespace
}  // namespace engine
