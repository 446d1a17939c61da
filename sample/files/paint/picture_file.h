#pragma once

#include "engine/platform/bytes.h"
#include "sample/files/paint/canvas.h"

namespace sample {

// The picture as the game's archives hold it: a DDS file without mipmaps, first row on top.
enum class PictureCode : std::uint8_t {
  Plain,   // 32 bits a pixel
  Blocks,  // DXT1, for large pictures without clear parts
};
engine::Bytes PictureFile(const Canvas& canvas, PictureCode code = PictureCode::Plain);

}  // namespace sample
