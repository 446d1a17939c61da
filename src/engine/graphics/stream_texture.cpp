/*
 * Uploads an array of vectors as a float texture, whole rows at a time, and makes the texture anew
 * when the device's number has changed.
 */
#include "engine/graphics/stream_texture.h"

#include <algorithm>

#include "engine/graphics/device.h"
#include "engine/graphics/display.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/shaders/common.h"

namespace engine {

StreamTexture::~StreamTexture() {
  const Display* display = Display::Current();
  if (!texture_ || !display || display->DeviceNumber() != deviceNumber_) return;
  device.ForgetTexture(texture_);
  gl.DeleteTextures(1, &texture_);
}

void StreamTexture::Fill(std::vector<Vec4>& vectors, std::size_t count) {
  const std::size_t rows = (count + WaysInRow - 1) / WaysInRow;
  // The upload reads whole rows, so the vector has to reach the last one's end; it grows here but
  // never shrinks.
  vectors.resize(std::max(vectors.size(), rows * WaysInRow));
  const std::uint32_t now = Display::Current()->DeviceNumber();
  const bool isNew = deviceNumber_ != now;
  if (isNew) gl.GenTextures(1, &texture_);
  deviceNumber_ = now;
  device.EditTexture(texture_);
  // Filters belong to the texture, so once is enough; nearest keeps neighbouring vectors from
  // blending.
  if (isNew) {
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
  }
  gl.TexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, WaysInRow, static_cast<GLsizei>(rows), 0, GL_RGBA,
                GL_FLOAT, vectors.data());
}

}  // namespace engine
