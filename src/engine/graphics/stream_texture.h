#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "engine/core/geometry.h"

namespace engine {

// Many vectors that vertex shaders look up by their number, refilled in each frame: a picture of
// numbers, `WaysInRow` in a row. Main thread only.
class StreamTexture {
 public:
  StreamTexture() = default;
  ~StreamTexture();
  StreamTexture(const StreamTexture&) = delete;
  StreamTexture& operator=(const StreamTexture&) = delete;

  // The first `count` of them; the last row is filled up.
  void Fill(std::vector<Vec4>& vectors, std::size_t count);
  std::uint32_t DeviceName() const { return texture_; }

 private:
  std::uint32_t texture_ = 0, deviceNumber_ = 0;
};

}  // namespace engine
