/*
 * Checks that small pictures and letters are drawn together in one draw call, without mixing up
 * their pixels or showing stale ones. SheetTest::Frame runs the interface, renders it, notes in
 * draws_ how many draw calls that took, and returns the screen. The fixture keeps one GuiTester,
 * so parts added later in a test are drawn over the earlier ones.
 */
#include <gtest/gtest.h>

#include "engine/graphics/device.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/target_painter.h"
#include "gui_tester.h"
#include "support/screen_test.h"

namespace engine {
namespace {

using tests::Pixel;

constexpr Pixel Red{255, 0, 0, 255}, Green{0, 255, 0, 255}, Blue{0, 0, 255, 255};

// The upper half in one colour, the lower one in another.
std::unique_ptr<Texture> Halves(const Pixel& upper, const Pixel& lower, int side = 8,
                                int height = 0) {
  // A height of 0 means a square picture.
  if (height == 0) height = side;
  Picture picture{.width = side, .height = height, .Rows = PictureRows::TopFirst};
  // Rows run from the top, so the first half of the pixels is the upper half. The height should be
  // even: 3 by 3 gives 4 upper pixels, which splits the middle row.
  for (int i = 0; i < side * height; ++i)
    for (const int value : i < side * height / 2 ? upper : lower)
      picture.Rgba.push_back(static_cast<std::uint8_t>(value));
  return Texture::FromPicture(picture);
}

class SheetTest : public tests::ScreenTest {
 protected:
  SheetTest() : ScreenTest(400, 300) {}
  Picture Frame() {
    gui_.Frame();
    screen_.Clear({0, 0, 0, 1});
    // The counter runs on across frames, so only the difference belongs to this Render.
    const std::int64_t before = device.Counters.DrawCalls;
    gui_.System.Render();
    draws_ = device.Counters.DrawCalls - before;
    EXPECT_TRUE(gui_.Failures.empty());
    return screen_.Read();
  }
  GuiTester gui_;
  std::int64_t draws_ = 0;
};

TEST_F(SheetTest, SmallPicturesAreDrawnTogetherAndKeepTheirEdges) {
  const auto one = Halves(Red, Blue), other = Halves(Green, Red), large = Halves(Blue, Red, 600);
  gui_.Add([&](Gui& gui) {
    for (int i = 0; i < 4; ++i) {
      const float x = static_cast<float>(i) * 100;
      gui.Draw(i % 2 ? *other : *one, {x, 0, 100, 100});
    }
    // The lower half of the texture coordinates is all blue. Red at its edges would mean that the
    // neighbouring half leaks in.
    gui.Draw(*one, {0, 100, 100, 100}, {.Uv = {0, 0, 1, 0.5f}});
  });
  // The picture must look the same in both frames, while the draw call count checked below belongs
  // to the second.
  for (int frame = 0; frame < 2; ++frame) {
    const Picture seen = Frame();
    const struct {
      int x, y;
      Pixel Color;
    } cases[] = {{0, 0, Red},     {99, 99, Blue}, {100, 0, Green}, {199, 99, Red},
                 {399, 0, Green}, {0, 199, Blue}, {99, 140, Blue}};
    for (const auto& test : cases)
      EXPECT_EQ(tests::PixelAt(seen, test.x, test.y), test.Color) << test.x << ' ' << test.y;
  }
  EXPECT_EQ(draws_, 1);
  gui_.Add([&](Gui& gui) { gui.Text({0, 0, 100, 50}, "Words", GuiStyle()); });
  const Picture written = Frame();
  int letters = 0;
  // Walks the 100 by 50 pixels of the text, which lies on the red upper half of the first picture;
  // whatever isn't red counts as lettering. The bounds rule out both missing letters and filled
  // boxes.
  for (int i = 0; i < 5000; ++i) letters += tests::PixelAt(written, i % 100, i / 100) != Red;
  EXPECT_GT(letters, 50);
  EXPECT_LT(letters, 1500);
  EXPECT_EQ(draws_, 1);
  // A picture 600 pixels wide isn't drawn with the small ones and costs a second draw call.
  gui_.Add([&](Gui& gui) { gui.Draw(*large, {0, 200, 100, 100}); });
  EXPECT_EQ(tests::PixelAt(Frame(), 50, 210), Blue);
  EXPECT_EQ(draws_, 2);
}

TEST_F(SheetTest, PicturesOfAllSizesFindRoomWithoutCoveringOthers) {
  constexpr int Count = 90;
  std::vector<std::unique_ptr<Texture>> pictures;
  // Widths run from 20 to 149 and heights from 10 to 148, even ones throughout. The colours depend
  // on i, so a pixel taken from another picture is noticed.
  for (int i = 0; i < Count; ++i)
    pictures.push_back(
        Halves({i * 2, 0, 0, 255}, {0, i * 2, 0, 255}, 20 + i * 37 % 130, 10 + i * 2 % 140));
  gui_.Add([&](Gui& gui) {
    // Ten columns of 40 and nine rows of 30 fit on the screen without overlapping.
    for (int i = 0; i < Count; ++i)
      gui.Draw(*pictures[static_cast<std::size_t>(i)],
               {static_cast<float>(i % 10) * 40, static_cast<float>(i / 10) * 30, 40, 30});
  });
  Frame();  // copies them
  const Picture seen = Frame();
  EXPECT_EQ(draws_, 1);
  for (int i = 0; i < Count; ++i) {
    const int x = i % 10 * 40, y = i / 10 * 30;
    // Looks at the four outermost corners of each picture, where a neighbour that covers it or
    // leaks in would show first.
    for (const int right : {x, x + 39}) {
      EXPECT_EQ(tests::PixelAt(seen, right, y), (Pixel{i * 2, 0, 0, 255})) << i;
      EXPECT_EQ(tests::PixelAt(seen, right, y + 29), (Pixel{0, i * 2, 0, 255})) << i;
    }
  }
}

TEST_F(SheetTest, WhatIsDrawnAnewEachFrameIsSeenAnew) {
  const auto target = RenderTarget::Make(16, 16);
  gui_.Add([&](Gui& gui) { gui.Draw(*target, {0, 0, 100, 100}); });
  // Painted before the frame that draws it. After the second painting, a copy kept from the first
  // frame would still show red.
  TargetPainter(target.get()).Clear({1, 0, 0, 1});
  EXPECT_EQ(tests::PixelAt(Frame(), 50, 50), Red);
  TargetPainter(target.get()).Clear({0, 0, 1, 1});
  EXPECT_EQ(tests::PixelAt(Frame(), 50, 50), Blue);
}

}  // namespace
}  // namespace engine
