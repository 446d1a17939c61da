#pragma once

#include <cstddef>

namespace engine {

// A sound on its way to the mixer, which alone reads it.
class SoundStream {
 public:
  virtual ~SoundStream() = default;
  virtual int Rate() const = 0;
  // Fills in frames of left and right. With `loop` it begins anew in between; fewer than asked for:
  // it has ended.
  virtual std::size_t Read(float* stereo, std::size_t frames, bool loop) = 0;
};

}  // namespace engine
