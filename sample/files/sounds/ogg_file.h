#pragma once

#include <vector>

#include "engine/platform/bytes.h"

namespace sample {

struct StereoSound {
  int Rate = 0;
  std::vector<float> Left, Right;
};

// The sound as the game's music is stored: Ogg Vorbis, the same bytes every time.
engine::Bytes OggFile(const StereoSound& sound);

}  // namespace sample
