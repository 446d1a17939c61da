#pragma once

#include "engine/platform/bytes.h"
#include "sample/files/paint/canvas.h"

namespace sample {

// The picture as the game's archives hold it: a DDS file without mipmaps, first row on top.
enum class PictureCode : std::uint8_t {
  Plain,   // 32 bits a pixel
  Blocks,  // a quarter of that or less, for large pictures: DXT5, without clear parts DXT1
};
engine::Bytes PictureFile(const Canvas& canvas, PictureCode code = PictureCode::Plain);

}  // namespace sample
