/*
 * Makes, changes and destroys single textures and keeps count of how many live and how many bytes
 * they take. Both factories check the size, make a device name, set the sampling, upload, and hand
 * the name to a `Texture` that owns it from then on. Each texture remembers the number of its
 * device, and code that touches the device compares that first, so names from a lost device are
 * left alone. Textures with mipmaps are also listed, so that a new slope filter can reach them.
 */
#include "engine/graphics/texture.h"

#include <algorithm>
#include <set>
#include <stdexcept>
#include <utility>

#include "engine/graphics/device.h"
#include "engine/graphics/device_picture.h"
#include "engine/graphics/display.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/texture_upload.h"

namespace engine {
namespace {

// Constructor and destructor keep these in step; whoever changes `bytes_` in between must correct
// `liveBytes` by the same amount.
std::size_t liveCount = 0, liveBytes = 0;

// Those with mipmaps.
std::set<const Texture*>& SeenAslant() {
  static std::set<const Texture*> all;
  return all;
}

void CheckSize(int width, int height) {
  const int greatest = Display::Current()->Abilities().GreatestTexture;
  if (width <= 0 || height <= 0 || width > greatest || height > greatest)
    throw std::invalid_argument("Bad size of a texture: " + std::to_string(width) + " x " +
                                std::to_string(height));
}

}  // namespace

// Four bytes a pixel, and a third more for mipmaps: 256 x 256 comes to 262144 bytes without them
// and 349525 with them. A name of 0 means there is no device, and then the device number stays 0
// too.
Texture::Texture(int width, int height, TextureSettings settings, std::uint32_t name, int layers)
    : width_(width),
      height_(height),
      settings_(std::move(settings)),
      device_(name),
      deviceNumber_(name ? Display::Current()->DeviceNumber() : 0),
      bytes_(static_cast<std::size_t>(width) * height * std::max(1, layers) *
             (settings_.Mipmaps ? 16 : 12) / 3),
      isArray_(layers > 0) {
  if (settings_.Mipmaps) SeenAslant().insert(this);
  ++liveCount;
  liveBytes += bytes_;
}

Texture::~Texture() {
  SeenAslant().erase(this);
  --liveCount;
  liveBytes -= bytes_;
  // The counts above go down in any case, but a name from a lost device must not be deleted on the
  // new one.
  if (!StillValid()) return;
  device.ForgetTexture(device_);
  gl.DeleteTextures(1, &device_);
}

bool Texture::StillValid() const {
  const Display* display = Display::Current();
  return display && display->DeviceNumber() == deviceNumber_;
}

// Swapping leaves the old name, device number and byte count in `made`, whose destructor then
// cleans them up by the usual rules. This object keeps its address, so handles to it stay good.
void Texture::Become(std::unique_ptr<Texture> made) {
  std::swap(width_, made->width_);
  std::swap(height_, made->height_);
  std::swap(settings_, made->settings_);
  std::swap(device_, made->device_);
  std::swap(deviceNumber_, made->deviceNumber_);
  std::swap(bytes_, made->bytes_);
}

// Pictures that are made later ask for it themselves, also after a lost device.
void Texture::FilterSlopes(bool closely) {
  // Nothing changed, so no texture needs to be touched.
  if (!ChooseSlopeFilter(closely)) return;
  for (const Texture* texture : SeenAslant()) {
    if (!texture->StillValid() || texture->device_ == 0) continue;
    device.EditTexture(texture->device_, texture->isArray_);
    SetTextureSampling(texture->settings_, texture->isArray_);
  }
}

std::size_t Texture::LiveCount() {
  return liveCount;
}
std::size_t Texture::LiveBytes() {
  return liveBytes;
}

std::unique_ptr<Texture> Texture::FromPicture(const Picture& picture,
                                              const TextureSettings& settings) {
  // Checked before a name is made, so a bad size leaves nothing behind on the device.
  CheckSize(picture.width, picture.height);
  GLuint name = 0;
  // Without a device the texture still has its size and settings, but no name.
  if (!Display::Current()->HasDevice())
    return std::unique_ptr<Texture>(new Texture(picture.width, picture.height, settings, name));
  gl.GenTextures(1, &name);
  device.EditTexture(name);
  SetTextureSampling(settings);
  gl.TexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, picture.width, picture.height, 0, GL_RGBA,
                GL_UNSIGNED_BYTE, RowsFromBottom(picture).data());
  if (settings.Mipmaps) gl.GenerateMipmap(GL_TEXTURE_2D);
  ++device.Counters.TextureUploads;
  return std::unique_ptr<Texture>(new Texture(picture.width, picture.height, settings, name));
}

std::unique_ptr<Texture> Texture::FromDevicePicture(const DevicePicture& picture,
                                                    const TextureSettings& settings) {
  using enum DevicePicture::Kind;
  CheckSize(picture.width, picture.height);
  GLuint name = 0;
  if (!Display::Current()->HasDevice())
    return std::unique_ptr<Texture>(new Texture(picture.width, picture.height, settings, name));
  gl.GenTextures(1, &name);
  device.EditTexture(name);
  SetTextureSampling(settings);
  // Grey pictures keep two channels, read as red, red, red, green; white ones keep a single
  // channel, read as alpha with the colours fixed at one. Shaders see four channels either way.
  const bool grey = picture.Pixels == Grey, white = picture.Pixels == White;
  if (grey || white) {
    for (const GLenum color : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B})
      gl.TexParameteri(GL_TEXTURE_2D, color, grey ? GL_RED : GL_ONE);
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_A, grey ? GL_GREEN : GL_RED);
  }
  const GLint kept = grey ? GL_RG8 : white ? GL_R8 : GL_RGBA8;
  const std::size_t levels = settings.Mipmaps ? picture.Levels.size() : 1;
  std::size_t bytes = 0;
  for (std::size_t i = 0; i < levels; ++i) {
    const std::vector<std::byte>& pixels = picture.Levels[i];
    const auto level = static_cast<GLint>(i);
    // The shorter side reaches one pixel first and stays there: level 7 of 256 x 64 is 2 x 1, not
    // 2 x 0.
    const int width = std::max(1, picture.width >> level),
              height = std::max(1, picture.height >> level);
    if (picture.Pixels == Blocks)
      gl.CompressedTexImage2D(GL_TEXTURE_2D, level, picture.BlockFormat, width, height, 0,
                              static_cast<GLsizei>(pixels.size()), pixels.data());
    else
      gl.TexImage2D(GL_TEXTURE_2D, level, kept, width, height, 0, FormatOf(picture),
                    GL_UNSIGNED_BYTE, pixels.data());
    bytes += pixels.size();
  }
  ++device.Counters.TextureUploads;
  std::unique_ptr<Texture> made(new Texture(picture.width, picture.height, settings, name));
  // Replaces the constructor's estimate by the bytes handed over. For 64 x 64 grey pixels without
  // mipmaps, 16384 becomes 8192 and the total falls by 8192.
  liveBytes -= std::exchange(made->bytes_, bytes) - bytes;  // half of single pixels, or less
  return made;
}

void Texture::Update(int x, int y, const Picture& part) {
  // Subtracting from the size can't overflow, as adding `x` and the part's width could. At `x` 200
  // in a width of 256, a part 56 wide fits and one of 57 throws.
  if (x < 0 || y < 0 || part.width < 0 || part.height < 0 || part.width > width_ - x ||
      part.height > height_ - y)
    throw std::out_of_range("A part reaches beyond its texture");
  if (part.width == 0 || part.height == 0 || !StillValid()) return;
  device.EditTexture(device_);
  gl.TexSubImage2D(GL_TEXTURE_2D, 0, x, y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE,
                   RowsFromBottom(part).data());
  // The smaller levels still show the old pixels until they are made again from the first.
  if (settings_.Mipmaps) gl.GenerateMipmap(GL_TEXTURE_2D);
  ++device.Counters.TextureUploads;
}

}  // namespace engine
