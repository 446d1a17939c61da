#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/graphics/texture.h"

namespace engine {

struct DevicePicture;

// For the texture that is bound to unit 0.
void SetTextureSampling(const TextureSettings& settings, bool isArray = false);

// How that treats slopes from now on; false: as before.
bool ChooseSlopeFilter(bool closely);

std::uint32_t FormatOf(const DevicePicture& picture);  // of its pixels, unless it has blocks
// Some rows of the picture that the texture was made of have changed; `first` is the lowest.
// Without mipmaps.
void UpdateRows(const Texture& texture, const DevicePicture& picture, int first, int count);

void CheckPixels(const Picture& picture);  // throws when some are missing

// The picture's bytes as the device wants them; copied only when its rows start at the top. Any
// thread.
class RowsFromBottom {
 public:
  explicit RowsFromBottom(const Picture& picture);
  const std::uint8_t* data() const { return bytes_.data(); }

 private:
  std::vector<std::uint8_t> turned_;
  std::span<const std::uint8_t> bytes_;
};

}  // namespace engine
