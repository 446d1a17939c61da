/*
 * Unpacks the picture of an image code into one byte per pixel, after telling from its first bytes
 * how it was packed.
 */
#include "net/session/captcha_image.h"

#include <fmt/format.h>
#include <stdexcept>

#include "engine/platform/compression.h"
#include "net/records/login.h"

namespace net {
namespace {

// Method 8 in the low bits, and a check value that makes both bytes a multiple of 31.
bool HasZlibHeader(engine::ByteView packed) {
  if (packed.size() < 2) return false;
  auto first = std::to_integer<int>(packed[0]), second = std::to_integer<int>(packed[1]);
  // The bytes 0x78 0x9C pass: 0x78 & 15 is 8, and 120 * 256 + 156 = 30876 = 31 * 996.
  return (first & 15) == 8 && (first * 256 + second) % 31 == 0;
}

}  // namespace

CaptchaImage UnpackCaptcha(const ImageCodeReceived& received) {
  CaptchaImage image{received.Width, received.Height, 0, {}};
  std::size_t pixels = std::size_t{received.Width} * received.Height;
  auto packing = HasZlibHeader(received.Packed) ? engine::Packing::Zlib : engine::Packing::Deflate;
  auto bits = engine::Unpack(received.Packed, packing, received.UnpackedSize);
  // The loop below reads bits[i / 8] unchecked, so enough bits must be there: 200x64 needs 1600
  // bytes.
  if (pixels == 0 || bits.size() * 8 < pixels)
    throw std::runtime_error(fmt::format("Bad captcha size {}x{}", image.Width, image.Height));
  image.UnpackedSize = bits.size();
  image.Pixels.resize(pixels);
  // Lowest bit first: pixel 10 is bit 2 of byte 1.
  for (std::size_t i = 0; i < pixels; ++i)
    image.Pixels[i] = std::to_integer<int>(bits[i / 8]) >> (i % 8) & 1;
  return image;
}

}  // namespace net
