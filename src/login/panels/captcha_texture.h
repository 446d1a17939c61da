#pragma once

#include <memory>

#include "engine/graphics/texture.h"
#include "net/session/captcha_image.h"

namespace login {

// The texture of the image code shown now; a new picture makes a new one. Owned by the
// `StartScreens`; main thread only.
class CaptchaTexture {
 public:
  // True when the picture is another one than before: what was typed no longer counts.
  bool Use(std::shared_ptr<const net::CaptchaImage> image);
  engine::Handle<engine::Texture> Get();  // none while there is no picture

 private:
  std::shared_ptr<const net::CaptchaImage> image_;
  std::unique_ptr<engine::Texture> texture_;
};

// Black on white, row by row. Null for a picture of no size.
std::unique_ptr<engine::Texture> CaptchaToTexture(const net::CaptchaImage& image);

// Stands in for the server's: two lines that cross, a block and some dots, always the same.
std::shared_ptr<const net::CaptchaImage> MadeUpCaptcha();

}  // namespace login
