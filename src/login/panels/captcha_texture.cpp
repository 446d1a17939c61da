/*
 * Turns the pixels of an image code into a texture and keeps it until another picture comes. Use
 * takes the picture and drops the old texture; Get builds the new one when first asked, and again
 * once it is no longer valid. MadeUpCaptcha draws a picture without a server.
 */
#include "login/panels/captcha_texture.h"

#include "engine/core/random.h"
#include "engine/graphics/picture.h"

namespace login {

std::unique_ptr<engine::Texture> CaptchaToTexture(const net::CaptchaImage& image) {
  const auto count = static_cast<std::size_t>(image.Width) * static_cast<std::size_t>(image.Height);
  // A negative side makes count huge, but the sign tests return before it is used.
  if (image.Width <= 0 || image.Height <= 0 || image.Pixels.size() < count) return nullptr;
  engine::Picture picture{
      .width = image.Width, .height = image.Height, .Rows = engine::PictureRows::TopFirst};
  picture.Rgba.reserve(count * 4);
  for (std::size_t i = 0; i < count; ++i) {
    const std::uint8_t light = image.Pixels[i] ? 0 : 255;
    picture.Rgba.insert(picture.Rgba.end(), {light, light, light, 255});
  }
  return engine::Texture::FromPicture(picture,
                                      {.Filter = engine::Filter::Point, .Name = "image code"});
}

bool CaptchaTexture::Use(std::shared_ptr<const net::CaptchaImage> image) {
  // Compares pointers, so equal pixels in a new object count as a new picture.
  if (image == image_) return false;
  image_ = std::move(image);
  texture_.reset();
  return true;
}

engine::Handle<engine::Texture> CaptchaTexture::Get() {
  if (image_ && (!texture_ || !texture_->StillValid())) texture_ = CaptchaToTexture(*image_);
  return texture_.get();
}

std::shared_ptr<const net::CaptchaImage> MadeUpCaptcha() {
  constexpr int Width = 200, Height = 64;
  net::CaptchaImage image{.Width = Width, .Height = Height};
  image.Pixels.resize(Width * Height);
  const auto set = [&](int x, int y) {
    if (x >= 0 && x < Width && y >= 0 && y < Height) image.Pixels[y * Width + x] = 1;
  };
  engine::Random dice(7);
  for (int i = 0; i < 160; ++i) {
    const int x = dice.Integer(0, Width);
    set(x, dice.Integer(0, Height));
  }
  // One line runs from row 10 down to 49, the other from 50 up to 31; both pass row 37 at x = 135.
  for (int x = 0; x < Width; ++x) {
    set(x, x * 40 / Width + 10);
    set(x, 50 - x * 20 / Width);
  }
  for (int x = 96; x <= 103; ++x)
    for (int y = 24; y <= 39; ++y) set(x, y);
  image.UnpackedSize = Width * Height / 8;
  return std::make_shared<const net::CaptchaImage>(std::move(image));
}

}  // namespace login
