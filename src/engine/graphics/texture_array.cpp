#include "engine/graphics/texture_array.h"

#include <algorithm>
#include <bit>
#include <stdexcept>

#include "engine/graphics/device.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/texture_upload.h"

namespace engine {
namespace {

int LevelsOf(const Texture& texture) {
  if (!texture.Settings().Mipmaps) return 1;
  return std::bit_width(static_cast<unsigned>(std::max(texture.Width(), texture.Height())));
}

// The next smaller mipmap: each pixel the mean of up to four.
std::vector<std::uint8_t> Halved(const std::vector<std::uint8_t>& from, int width, int height) {
  const int toWidth = std::max(1, width / 2), toHeight = std::max(1, height / 2);
  const int right = width > 1 ? 4 : 0, up = height > 1 ? width * 4 : 0;
  std::vector<std::uint8_t> to(static_cast<std::size_t>(toWidth) * toHeight * 4);
  std::uint8_t* pixel = to.data();
  for (int y = 0; y < toHeight; ++y) {
    const std::uint8_t* source = from.data() + static_cast<std::size_t>(y) * 2 * up;
    for (int x = 0; x < toWidth; ++x, source += 2 * right, pixel += 4)
      for (int i = 0; i < 4; ++i)
        pixel[i] = static_cast<std::uint8_t>(
            (source[i] + source[i + right] + source[i + up] + source[i + right + up] + 2) / 4);
  }
  return to;
}

}  // namespace

std::unique_ptr<TextureArray> TextureArray::Make(int width, int height, int layers,
                                                 const TextureSettings& settings) {
  if (width <= 0 || height <= 0 || layers <= 0)
    throw std::invalid_argument("Bad size of a texture array");
  GLuint name = 0;
  gl.GenTextures(1, &name);
  std::unique_ptr<TextureArray> made(new TextureArray(width, height, layers, settings, name));
  device.EditTexture(name, true);
  SetTextureSampling(settings, true);
  for (int level = 0; level < LevelsOf(*made); ++level)
    gl.TexImage3D(GL_TEXTURE_2D_ARRAY, level, GL_RGBA8, std::max(1, width >> level),
                  std::max(1, height >> level), layers, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  return made;
}

TextureArray::TextureArray(int width, int height, int layers, const TextureSettings& settings,
                           std::uint32_t name)
    : Texture(width, height, settings, name, layers), layers_(layers) {}

void TextureArray::Fill(int layer, const Picture& picture) {
  if (layer < 0 || layer >= layers_ || picture.width != Width() || picture.height != Height())
    throw std::invalid_argument("A picture doesn't fit its texture array");
  device.EditTexture(DeviceName(), true);
  const RowsFromBottom rows(picture);
  std::vector<std::uint8_t> pixels(rows.data(),
                                   rows.data() + static_cast<std::size_t>(Width()) * Height() * 4);
  int width = Width(), height = Height();
  for (int level = 0, levels = LevelsOf(*this); level < levels; ++level) {
    gl.TexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, 0, layer, width, height, 1, GL_RGBA,
                     GL_UNSIGNED_BYTE, pixels.data());
    if (level + 1 < levels) pixels = Halved(pixels, width, height);
    width = std::max(1, width / 2);
    height = std::max(1, height / 2);
  }
  ++device.Counters.TextureUploads;
}

}  // namespace engine
