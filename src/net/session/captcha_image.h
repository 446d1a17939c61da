#pragma once

#include <cstdint>
#include <vector>

namespace net {

struct ImageCodeReceived;

// The picture of an image code, one byte for each pixel, 0 or 1, top row first.
struct CaptchaImage {
  int Width = 0, Height = 0;
  std::size_t UnpackedSize = 0;
  std::vector<std::uint8_t> Pixels;
};

// Throws when the picture is damaged or does not fit its size.
CaptchaImage UnpackCaptcha(const ImageCodeReceived& received);

}  // namespace net
