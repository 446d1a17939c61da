/*
 * Holds what the texture classes share when they upload: sampling settings, pixel formats,
 * replacing rows and turning pictures upside down. The slope setting is kept for the whole program
 * and read whenever sampling is set, so textures made earlier need their sampling set again after
 * a change.
 */
#include "engine/graphics/texture_upload.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>
#include <utility>

#include "engine/graphics/device.h"
#include "engine/graphics/device_picture.h"
#include "engine/graphics/display.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/picture.h"

namespace engine {

namespace {

float slopeSamples = 4;  // at most, for one point

}  // namespace

bool ChooseSlopeFilter(bool closely) {
  const float samples = closely ? 4 : 1;
  // Stores the new number and tells whether it differs from the old one, so callers can skip work
  // when it doesn't.
  return std::exchange(slopeSamples, samples) != samples;
}

void SetTextureSampling(const TextureSettings& settings, bool isArray) {
  const GLenum kind = isArray ? GL_TEXTURE_2D_ARRAY : GL_TEXTURE_2D;
  const bool point = settings.Filter == Filter::Point;
  const GLint wrap = settings.Wrap == Wrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  gl.TexParameteri(kind, GL_TEXTURE_MAG_FILTER, point ? GL_NEAREST : GL_LINEAR);
  gl.TexParameteri(kind, GL_TEXTURE_MIN_FILTER,
                   settings.Mipmaps ? (point ? GL_NEAREST_MIPMAP_NEAREST : GL_LINEAR_MIPMAP_LINEAR)
                                    : (point ? GL_NEAREST : GL_LINEAR));
  gl.TexParameteri(kind, GL_TEXTURE_WRAP_S, wrap);
  gl.TexParameteri(kind, GL_TEXTURE_WRAP_T, wrap);
  const DeviceAbilities& abilities = Display::Current()->Abilities();
  // Drawn by the processor, a frame would take six times as long.
  if (settings.Mipmaps && abilities.Anisotropy && !abilities.Software) {
    constexpr GLenum GreatestAnisotropy = 0x84FE;
    // Also set when it is 1, since a texture set up earlier may still hold the greater number.
    gl.TexParameterf(kind, GreatestAnisotropy, slopeSamples);
  }
}

std::uint32_t FormatOf(const DevicePicture& picture) {
  using enum DevicePicture::Kind;
  return picture.Pixels == White ? GL_RED : picture.Pixels == Grey ? GL_RG : GL_RGBA;
}

void UpdateRows(const Texture& texture, const DevicePicture& picture, int first, int count) {
  if (!texture.StillValid()) return;
  const std::vector<std::byte>& pixels = picture.Levels[0];
  // Taken from the bytes, so it suits one, two or four bytes a pixel: 8192 bytes in 64 rows make
  // 128 a row. It relies on rows without gaps and a height above 0.
  const std::size_t row = pixels.size() / static_cast<std::size_t>(picture.height);
  device.EditTexture(texture.DeviceName());
  gl.TexSubImage2D(GL_TEXTURE_2D, 0, 0, first, picture.width, count, FormatOf(picture),
                   GL_UNSIGNED_BYTE, pixels.data() + static_cast<std::size_t>(first) * row);
  ++device.Counters.TextureUploads;
}

void CheckPixels(const Picture& picture) {
  // Four bytes a pixel, so 2 x 2 needs 16; more than that is accepted.
  if (picture.Rgba.size() < static_cast<std::size_t>(picture.width) * picture.height * 4)
    throw std::invalid_argument("A picture has fewer pixels than its size says");
}

// Starts as a view of the picture's own bytes. When the rows already begin at the bottom it stays
// so, and the picture must then outlive this object.
RowsFromBottom::RowsFromBottom(const Picture& picture) : bytes_(picture.Rgba) {
  CheckPixels(picture);
  const std::size_t row = static_cast<std::size_t>(picture.width) * 4;
  const std::size_t height = static_cast<std::size_t>(picture.height);
  if (picture.Rows == PictureRows::BottomFirst) return;
  turned_.resize(row * height);
  // The last row goes first: of four rows, row 0 is copied from row 3.
  for (std::size_t y = 0; y < height; ++y)
    std::memcpy(&turned_[y * row], &picture.Rgba[(height - 1 - y) * row], row);
  bytes_ = turned_;
}

}  // namespace engine
