#pragma once

#include <vector>

#include "engine/platform/bytes.h"

namespace sample {

// A short sound of one channel as the game stores it: plain WAV.
engine::Bytes WavFile(int rate, const std::vector<float>& samples);

}  // namespace sample
