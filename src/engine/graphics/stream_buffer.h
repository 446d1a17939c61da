#pragma once

#include <cstddef>
#include <cstdint>

namespace engine {

// A buffer of the device that is refilled often, many times a frame if need be. Each filling gets
// storage of its own, so that draws still under way keep theirs. Main thread only.
class StreamBuffer {
 public:
  // `kind`: GL_ARRAY_BUFFER, GL_ELEMENT_ARRAY_BUFFER or GL_UNIFORM_BUFFER. The last but one belongs
  // to the vertex array that is bound at the first filling.
  explicit StreamBuffer(std::uint32_t kind) : kind_(kind) {}
  ~StreamBuffer();
  StreamBuffer(const StreamBuffer&) = delete;
  StreamBuffer& operator=(const StreamBuffer&) = delete;

  void Fill(const void* bytes, std::size_t size);
  void Bind();
  std::uint32_t DeviceName();

 private:
  std::uint32_t kind_;
  std::uint32_t buffer_ = 0;
  std::uint32_t deviceNumber_ = 0;
};

}  // namespace engine
