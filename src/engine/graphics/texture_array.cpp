/*
 * Makes a texture of several equal layers and fills them one at a time. `Make` reserves storage
 * for every level of all layers but leaves the pixels undefined, so a layer has to be filled
 * before it is drawn. Counting, validity and deletion come from `Texture`.
 */
#include "engine/graphics/texture_array.h"

#include <algorithm>
#include <bit>
#include <stdexcept>

#include "engine/graphics/device.h"
#include "engine/graphics/device_picture.h"
#include "engine/graphics/display.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/texture_upload.h"

namespace engine {
namespace {

// Halving the longer side down to one pixel takes as many levels as its number has binary digits:
// 300 x 100 gives 9, with longer sides 300, 150, 75, 37, 18, 9, 4, 2 and 1.
int LevelsOf(const Texture& texture) {
  if (!texture.Settings().Mipmaps) return 1;
  return std::bit_width(static_cast<unsigned>(std::max(texture.Width(), texture.Height())));
}

}  // namespace

std::unique_ptr<TextureArray> TextureArray::Make(int width, int height, int layers,
                                                 const TextureSettings& settings) {
  if (width <= 0 || height <= 0 || layers <= 0)
    throw std::invalid_argument("Bad size of a texture array");
  GLuint name = 0;
  const bool hasDevice = Display::Current()->HasDevice();
  if (hasDevice) gl.GenTextures(1, &name);
  // Owns the name from here on, and `LevelsOf` needs it for its size and settings.
  std::unique_ptr<TextureArray> made(new TextureArray(width, height, layers, settings, name));
  if (!hasDevice) return made;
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

void TextureArray::Fill(int layer, const DevicePicture& picture) {
  const int levels = LevelsOf(*this);
  // Checked before the device is, so a picture that doesn't fit throws even when there is nothing
  // to upload to. Levels beyond those of the array are allowed and ignored.
  if (layer < 0 || layer >= layers_ || picture.width != Width() || picture.height != Height() ||
      picture.Pixels != DevicePicture::Kind::Colors ||
      picture.Levels.size() < static_cast<std::size_t>(levels))
    throw std::invalid_argument("A picture doesn't fit its texture array");
  if (!StillValid()) return;
  device.EditTexture(DeviceName(), true);
  for (int level = 0; level < levels; ++level)
    gl.TexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, 0, layer, std::max(1, Width() >> level),
                     std::max(1, Height() >> level), 1, GL_RGBA, GL_UNSIGNED_BYTE,
                     picture.Levels[static_cast<std::size_t>(level)].data());
  ++device.Counters.TextureUploads;
}

}  // namespace engine
