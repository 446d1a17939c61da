/*
 * Draws into a screen of 40 by 30 pixels and reads pixels back, to check clipping, resizing,
 * targets with samples and what outlives the loss of the graphics device. The fixture supplies
 * screen_ and device. Tests that restore the device end by drawing and reading again, as objects
 * of the old device must not disturb the new one.
 */
#include "engine/graphics/display.h"

#include "engine/graphics/device.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/render_target.h"
#include "support/screen_test.h"

namespace engine {
namespace {

using tests::PixelAt;

class DisplayTest : public tests::ScreenTest {
 protected:
  DisplayTest() : ScreenTest(40, 30) {}
};

TEST_F(DisplayTest, ReadsWhatWasDrawnFromTheBottom) {
  screen_.Clear({1, 0, 0, 1});
  device.Scissor(0, 0, 10, 5);
  device.Clear({0, 0, 1, 1});
  device.ScissorOff();
  const Picture picture = screen_.Read();
  EXPECT_EQ(PixelAt(picture, 0, 29), (tests::Pixel{0, 0, 255, 255}));
  EXPECT_EQ(PixelAt(picture, 0, 0), (tests::Pixel{255, 0, 0, 255}));
  // Starts 3 rows above the bottom, and the height of 400 is cut to 30 - 3 = 27. Its lowest row
  // still lies in the blue strip of 5; columns 8 + 1 = 9 and 8 + 2 = 10 fall on either side of the
  // strip's edge.
  const Picture part = screen_.Read({8, 3, 4, 400});
  EXPECT_EQ(part.width, 4);
  EXPECT_EQ(part.height, 27);
  EXPECT_EQ(PixelAt(part, 1, 26), (tests::Pixel{0, 0, 255, 255}));
  EXPECT_EQ(PixelAt(part, 2, 26), (tests::Pixel{255, 0, 0, 255}));
}

TEST_F(DisplayTest, TakesAnotherSize) {
  screen_.Resize(64, 20);
  screen_.Clear({0, 1, 0, 1});
  screen_.Present();
  EXPECT_EQ(screen_.Read().width, 64);
  EXPECT_EQ(PixelAt(screen_.Read(), 63, 19), (tests::Pixel{0, 255, 0, 255}));
}

TEST_F(DisplayTest, TargetsOfALostDeviceAreNoLongerValid) {
  auto target = RenderTarget::Make(8, 8);
  int told = 0;
  const auto subscription = screen_.DeviceRestored.Subscribe([&] { ++told; });
  screen_.RestoreDevice();
  EXPECT_EQ(told, 1);
  EXPECT_FALSE(target->StillValid());
  // Freed when the new device is already there, which this must not harm.
  target.reset();
  target = RenderTarget::Make(8, 8);
  EXPECT_TRUE(target->StillValid());
  screen_.Clear({0, 0, 1, 1});
  EXPECT_EQ(PixelAt(screen_.Read(), 5, 5), (tests::Pixel{0, 0, 255, 255}));
}

// As on a phone that shows another app.
TEST_F(DisplayTest, WithoutADeviceDrawingFailsAndPicturesWaitForTheNextOne) {
  const Picture red{.width = 1, .height = 1, .Rgba = {255, 0, 0, 255}};
  auto before = Texture::FromPicture(red);
  auto mesh = std::make_unique<Mesh>();
  screen_.LoseDevice();
  EXPECT_THROW(screen_.Clear({0, 0, 1, 1}), std::logic_error);
  // Textures can be made, updated and freed meanwhile; they know their size but aren't valid.
  const auto meanwhile = Texture::FromPicture(red);
  EXPECT_EQ(meanwhile->Width(), 1);
  EXPECT_FALSE(meanwhile->StillValid());
  meanwhile->Update(0, 0, red);
  before.reset();
  mesh.reset();
  screen_.Resize(20, 20);
  screen_.RestoreDevice();
  EXPECT_TRUE(Texture::FromPicture(red)->StillValid());
  screen_.Clear({0, 1, 0, 1});
  EXPECT_EQ(PixelAt(screen_.Read(), 19, 19), (tests::Pixel{0, 255, 0, 255}));
}

TEST_F(DisplayTest, TargetsWithSamplesAreFoldedBeforeAnybodyReadsThem) {
  auto target = RenderTarget::Make(8, 8, {.Samples = 4});
  EXPECT_GT(target->Samples(), 1);
  {
    TargetScope scope(target.get());
    device.Clear({0, 1, 1, 1});
  }
  // The scope has ended, so drawing goes to the screen again.
  EXPECT_EQ(device.Target(), screen_.OwnTarget());
  EXPECT_EQ(PixelAt(target->Read(), 4, 4), (tests::Pixel{0, 255, 255, 255}));
  EXPECT_THROW(RenderTarget::Make(0, 8), std::invalid_argument);
}

}  // namespace
}  // namespace engine
