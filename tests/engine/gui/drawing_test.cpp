/*
 * Draws small scenes through the interface onto a 400 by 300 screen and compares single pixels of
 * the result. A test hands its drawing lambda to DrawingTest::Draw, which runs one frame of a
 * fresh GuiTester, renders it and returns the screen as a Picture. The screen is cleared to opaque
 * black first, so a pixel equal to Nothing means that nothing visible was drawn there.
 */
#include <gmock/gmock.h>

#include "engine/graphics/material.h"
#include "engine/graphics/texture.h"
#include "gui_tester.h"
#include "support/screen_test.h"

namespace engine {
namespace {

using tests::Pixel;

constexpr Pixel Red{255, 0, 0, 255}, Blue{0, 0, 255, 255}, Nothing{0, 0, 0, 255};

// Red above, blue below; the right half is transparent.
Picture TwoColors() {
  Picture picture{.width = 4, .height = 4, .Rows = PictureRows::TopFirst};
  // The values are red, green, blue and alpha in turn: x = 0, y = 0 gives 255, 0, 0, 255, while x
  // = 3, y = 3 gives 0, 0, 255, 0.
  for (int y = 0; y < 4; ++y)
    for (int x = 0; x < 4; ++x)
      for (int value : {y < 2 ? 255 : 0, 0, y < 2 ? 0 : 255, x < 2 ? 255 : 0})
        picture.Rgba.push_back(static_cast<std::uint8_t>(value));
  return picture;
}

class DrawingTest : public tests::ScreenTest {
 protected:
  DrawingTest() : ScreenTest(400, 300) {}
  // The frame must run before Render, since it records what Render draws. The check on Failures
  // matters because an error thrown in the lambda is caught by the tester and would otherwise show
  // up merely as missing pixels.
  Picture Draw(GuiTester::Draw draw) {
    GuiTester gui;
    gui.Add(std::move(draw));
    gui.Frame();
    screen_.Clear({0, 0, 0, 1});
    gui.System.Render();
    EXPECT_TRUE(gui.Failures.empty());
    return screen_.Read();
  }
  // Point filtering keeps the colours exact right up to their borders, and Repeat is what lets
  // texture coordinates beyond 1 tile the picture.
  std::unique_ptr<Texture> sheet_ =
      Texture::FromPicture(TwoColors(), {.Filter = Filter::Point, .Wrap = Wrap::Repeat});
};

TEST_F(DrawingTest, PicturesStandUprightAndAreCutNotSqueezed) {
  const Picture picture = Draw([&](Gui& gui) {
    gui.Draw(*sheet_, {0, 0, 100, 100});
    {
      // The clip is 60 high but the picture stays 100 high, so its colours still meet at y = 50.
      // Were it squeezed into the clip, they would meet at 30 and the pixel at y = 45 would be
      // blue.
      const auto cut = gui.Clip({100, 0, 100, 60});
      gui.Draw(*sheet_, {100, 0, 100, 100});
    }
    // Texture coordinates count from the lower left, so this quarter is the opaque blue one, and
    // it fills the whole rectangle up to x = 290.
    gui.Draw(*sheet_, {200, 0, 100, 100}, {.Uv = {0, 0, 0.5f, 0.5f}});
    // Two tiles in 100 pixels are 50 high each: y = 135 lies 35 into the first, which is blue, and
    // y = 160 lies 10 into the second, which is red.
    gui.Draw(*sheet_, {0, 100, 100, 100}, {.Uv = {0, 0, 2, 2}});
  });
  const struct {
    int x, y;
    Pixel Color;
    const char* What;
  } cases[] = {{10, 10, Red, "upper half"},      {10, 90, Blue, "lower half"},
               {90, 10, Nothing, "see-through"}, {110, 45, Red, "clipped, above the middle"},
               {110, 55, Blue, "below it"},      {110, 65, Nothing, "outside the clip"},
               {290, 10, Blue, "a part"},        {10, 135, Blue, "tiled"},
               {10, 160, Red, "its second row"}};
  for (const auto& test : cases)
    EXPECT_EQ(tests::PixelAt(picture, test.x, test.y), test.Color) << test.What;
}

TEST_F(DrawingTest, ScopesColourAndOrderEverything) {
  const Picture picture = Draw([&](Gui& gui) {
    {
      // The smaller depth ends up in front although it is filled first; in plain call order the
      // blue below would cover it at 25, 25.
      const auto front = gui.Depth(-1);
      gui.Fill({0, 0, 50, 50}, {1, 0, 0, 1});
    }
    gui.Fill({0, 0, 100, 50}, {0, 0, 1, 1});
    // White times the red tint at half opacity over black leaves about 128 of red and no green.
    const auto faint = gui.Opacity(0.5f);
    const auto tinted = gui.Tint({1, 0, 0, 1});
    gui.Fill({100, 0, 50, 50}, {1, 1, 1, 1});
  });
  EXPECT_EQ(tests::PixelAt(picture, 25, 25), Red);
  EXPECT_EQ(tests::PixelAt(picture, 75, 25), Blue);
  EXPECT_NEAR(tests::PixelAt(picture, 125, 25)[0], 128, 1);
  EXPECT_EQ(tests::PixelAt(picture, 125, 25)[1], 0);
}

TEST_F(DrawingTest, WhatIsSwitchedOffIsGrey) {
  const Picture picture = Draw([&](Gui& gui) {
    gui.Draw(*sheet_, {0, 0, 100, 100});
    // The scope leaves the first picture in colour. Pure red turns into its share of brightness,
    // about 0.21 * 255 = 54, alike in red and blue.
    const auto off = gui.Enabled(false);
    gui.Draw(*sheet_, {100, 0, 100, 100});
  });
  EXPECT_EQ(tests::PixelAt(picture, 10, 10), Red);
  const Pixel grey = tests::PixelAt(picture, 110, 10);
  EXPECT_EQ(grey[0], grey[2]);
  EXPECT_NEAR(grey[0], 54, 2);
  EXPECT_EQ(tests::PixelAt(picture, 190, 10), Nothing) << "still see-through";
}

TEST_F(DrawingTest, PicturesGoThroughMaterials) {
  const auto material = Material::Make("Tornvale/UIMask");
  ASSERT_TRUE(material);
  // The alpha of the sheet masks the white picture: its left half shows at x = 60, its right half
  // hides x = 140.
  material->Set("_MaskTex", Handle<Texture>(*sheet_));
  const auto white = Texture::FromPicture({.width = 1, .height = 1, .Rgba = {255, 255, 255, 255}});
  const Picture picture = Draw([&](Gui& gui) {
    // Plain fills before and after the material show that switching to it and back disturbs
    // neither.
    gui.Fill({0, 0, 10, 10}, {1, 0, 0, 1});
    gui.Draw(*white, {50, 100, 100, 100}, {.Color = {0, 0, 1, 1}, .Material = material.get()});
    gui.Fill({20, 0, 10, 10}, {1, 0, 0, 1});
  });
  EXPECT_EQ(tests::PixelAt(picture, 60, 110), Blue);
  EXPECT_EQ(tests::PixelAt(picture, 140, 110), Nothing);
  EXPECT_EQ(tests::PixelAt(picture, 45, 110), Nothing);
  EXPECT_EQ(tests::PixelAt(picture, 5, 5), Red);
  EXPECT_EQ(tests::PixelAt(picture, 25, 5), Red);
}

}  // namespace
}  // namespace engine
