/*
 * Wraps one buffer object whose name is made lazily, at first use and again once the device's
 * number has changed.
 */
#include "engine/graphics/stream_buffer.h"

#include "engine/graphics/display.h"
#include "engine/graphics/gl.h"

namespace engine {

StreamBuffer::~StreamBuffer() {
  const Display* display = Display::Current();
  // A name from an earlier device may stand for something else by now, so only the same device
  // deletes it.
  if (buffer_ && display && display->DeviceNumber() == deviceNumber_) gl.DeleteBuffers(1, &buffer_);
}

std::uint32_t StreamBuffer::DeviceName() {
  const std::uint32_t now = Display::Current()->DeviceNumber();
  if (deviceNumber_ != now) {
    gl.GenBuffers(1, &buffer_);
    deviceNumber_ = now;
  }
  return buffer_;
}

void StreamBuffer::Bind() {
  gl.BindBuffer(kind_, DeviceName());
}

void StreamBuffer::Fill(const void* bytes, std::size_t size) {
  Bind();
  gl.BufferData(kind_, static_cast<GLsizeiptr>(size), bytes, GL_STREAM_DRAW);
}

}  // namespace engine
