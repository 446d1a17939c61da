/*
 * Checks that textures look right on a target or the screen: upright, prepared for the device,
 * scaled down or blended through a material, and that handles notice their end. The tests draw
 * known colours and read single pixels back. Picture rows run from the bottom unless marked
 * TopFirst, while draw rectangles and PixelAt count from the top.
 */
#include "engine/graphics/texture.h"

#include "engine/graphics/device_picture.h"
#include "engine/graphics/material.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/target_painter.h"
#include "support/screen_test.h"

namespace engine {
namespace {

using tests::Pixel;
using tests::PixelAt;

constexpr Pixel Red{255, 0, 0, 255}, Blue{0, 0, 255, 255}, Green{0, 255, 0, 255};

Picture Plain(int width, int height, Pixel color) {
  Picture picture{.width = width, .height = height};
  for (int i = 0; i < width * height; ++i)
    for (int channel : color) picture.Rgba.push_back(static_cast<std::uint8_t>(channel));
  return picture;
}

class TextureTest : public tests::ScreenTest {
 protected:
  TextureTest() : ScreenTest(60, 40) {}
  // Red above blue.
  std::unique_ptr<Texture> TwoColors(int width, int height) {
    auto texture = Texture::FromPicture(Plain(width, height, Red), {.Filter = Filter::Point});
    // Row 0 is the lowest, so an update at (0, 0) covers the lower half.
    texture->Update(0, 0, Plain(width, height / 2, Blue));
    return texture;
  }
};

TEST_F(TextureTest, PicturesStandUprightWhereverTheyAreDrawn) {
  const auto picture = TwoColors(4, 4);
  const auto target = RenderTarget::Make(20, 20);
  {
    TargetPainter painter(target.get());
    painter.Clear({0, 1, 0, 1});
    painter.Draw(*picture, {2, 4, 8, 10});
    // The source part is measured from the bottom too: the lowest quarter of the picture is a blue
    // row.
    painter.Draw(*picture, {12, 4, 4, 4}, {0, 0, 1, 0.25f});
  }
  const Picture drawn = target->Read();
  EXPECT_EQ(PixelAt(drawn, 2, 4), Red);
  EXPECT_EQ(PixelAt(drawn, 9, 13), Blue);
  EXPECT_EQ(PixelAt(drawn, 2, 3), Green);
  EXPECT_EQ(PixelAt(drawn, 12, 4), Blue);

  CopyPicture(*target, nullptr);
  const Picture screen = screen_.Read();
  // The copy stretches 20 by 20 to 60 by 40, so target pixel (2, 4) covers columns 6 to 8 and rows
  // 8 to 9, and (7, 9) lies within it.
  EXPECT_EQ(PixelAt(screen, 3 * 2 + 1, 2 * 4 + 1), Red);
  EXPECT_EQ(PixelAt(screen, 3 * 9, 2 * 13), Blue);
}

TEST_F(TextureTest, WhatIsPreparedForTheDeviceLooksTheSame) {
  Picture picture{.width = 4, .height = 4, .Rows = PictureRows::TopFirst};
  for (int i = 0; i < 16; ++i) {
    const int grey = i < 8 ? 200 : 40;  // the upper half is brighter
    for (const int value : {grey, grey, grey, 255})
      picture.Rgba.push_back(static_cast<std::uint8_t>(value));
  }
  using enum DevicePicture::Kind;
  const auto target = RenderTarget::Make(8, 8);
  for (const auto kind : {Colors, Grey})
    for (const bool mipmaps : {false, true}) {
      const auto texture = Texture::FromDevicePicture(DevicePicture::Of(picture, mipmaps, kind),
                                                      {.Mipmaps = mipmaps});
      {
        TargetPainter painter(target.get());
        painter.Clear({0, 1, 0, 1});
        painter.Draw(*texture, {0, 0, 4, 4});
        painter.Draw(*texture, {6, 6, 1, 1});
      }
      const Picture seen = target->Read();
      EXPECT_EQ(PixelAt(seen, 1, 0), (Pixel{200, 200, 200, 255}));
      EXPECT_EQ(PixelAt(seen, 1, 3), (Pixel{40, 40, 40, 255}));
      // Squeezed into one pixel, the picture comes from its smallest mipmap: (200 + 40) / 2 = 120.
      // Without mipmaps the result hangs on the filter, so it is not checked.
      if (mipmaps) EXPECT_EQ(PixelAt(seen, 6, 6), (Pixel{120, 120, 120, 255}));
    }
}

TEST_F(TextureTest, WhiteOnesKeepTheirAlphaOnly) {
  const auto texture = Texture::FromDevicePicture(
      DevicePicture::Of(Plain(2, 2, {9, 9, 9, 51}), false, DevicePicture::Kind::White), {});
  const auto target = RenderTarget::Make(2, 2);
  {
    TargetPainter painter(target.get());
    painter.Clear({0, 0, 0, 1});
    painter.Draw(*texture, {0, 0, 2, 2});
  }
  // White at alpha 51 over black gives 51; the stored 9s would have given about 2.
  EXPECT_EQ(PixelAt(target->Read(), 0, 0), (Pixel{51, 51, 51, 255}));
}

TEST_F(TextureTest, ScalingDownCountsEveryPixel) {
  const auto whole = Texture::FromPicture(Plain(6, 6, {0, 0, 0, 255}));
  // The lone pixel is at the top right. 252 and 36 divide evenly by 4 and by 9, giving 63 and 9,
  // then 28 and 4, so rounding plays no part.
  whole->Update(5, 5, Plain(1, 1, {252, 36, 0, 255}));
  for (int by : {2, 3}) {
    const auto target = RenderTarget::Make(6 / by, 6 / by);
    CopyScaledDown(*whole, target.get(), by);
    EXPECT_EQ(PixelAt(target->Read(), 6 / by - 1, 0), (Pixel{252 / by / by, 36 / by / by, 0, 255}));
    EXPECT_EQ(PixelAt(target->Read(), 0, 0), (Pixel{0, 0, 0, 255}));
  }
}

TEST_F(TextureTest, AMaterialChangesACopy) {
  const auto material = Material::Make("Tornvale/UIMask");
  const auto mask = Texture::FromPicture(Plain(1, 1, {255, 255, 255, 128}));
  material->Set("_MaskTex", Handle<Texture>(*mask));
  material->Set("_Alpha", 0.5f);
  screen_.Clear({0, 1, 0, 1});
  CopyPicture(*TwoColors(2, 2), nullptr, material.get());
  // The mask's 128 / 255 times 0.5 makes an alpha of about 0.251: red reaches 64, and 191 of the
  // green remains.
  EXPECT_EQ(PixelAt(screen_.Read(), 1, 1), (Pixel{64, 191, 0, 255}));
}

TEST_F(TextureTest, HandlesAndCountsEndWithTheTexture) {
  const std::size_t before = Texture::LiveCount();
  auto texture = TwoColors(8, 8);
  const Handle<Texture> handle(*texture);
  EXPECT_EQ(Texture::LiveCount(), before + 1);
  // Five pixels from column 4 would end in column 8, but the last is 7.
  EXPECT_THROW(texture->Update(4, 4, Plain(5, 1, Red)), std::out_of_range);
  texture.reset();
  EXPECT_FALSE(handle);
  EXPECT_EQ(Texture::LiveCount(), before);
}

}  // namespace
}  // namespace engine
