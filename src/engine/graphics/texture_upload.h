#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/graphics/texture.h"

namespace engine {

// For the texture that is bound to unit 0.
void SetTextureSampling(const TextureSettings& settings, bool isArray = false);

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
