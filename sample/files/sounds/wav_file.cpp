/*
 * Builds a whole mono 16-bit WAV in memory: the 44 bytes of header first, then the samples, with
 * the sizes worked out beforehand so nothing is patched later.
 */
#include "sample/files/sounds/wav_file.h"

#include <algorithm>
#include <cmath>
#include <string_view>

namespace sample {
namespace {

// Low byte first, as WAV numbers stand: 0x1234 in 2 bytes becomes 34 12.
void Append(engine::Bytes& bytes, std::uint32_t value, int size) {
  for (int i = 0; i < size; ++i) bytes.push_back(std::byte(value >> (8 * i)));
}

void Append(engine::Bytes& bytes, std::string_view text) {
  for (const char letter : text) bytes.push_back(std::byte(letter));
}

}  // namespace

engine::Bytes WavFile(int rate, const std::vector<float>& samples) {
  const auto size = static_cast<std::uint32_t>(samples.size() * 2);
  engine::Bytes bytes;
  Append(bytes, "RIFF");
  // What follows this field: 44 bytes of header less the first 8, plus the samples.
  Append(bytes, 36 + size, 4);
  Append(bytes, "WAVEfmt ");
  Append(bytes, 16, 4);
  Append(bytes, 1, 2);  // plain PCM
  Append(bytes, 1, 2);  // one channel
  Append(bytes, static_cast<std::uint32_t>(rate), 4);
  Append(bytes, static_cast<std::uint32_t>(rate) * 2, 4);
  Append(bytes, 2, 2);
  Append(bytes, 16, 2);
  Append(bytes, "data");
  Append(bytes, size, 4);
  // Clamped before scaling, so 1.5 becomes 32767 and doesn't wrap round to a negative value.
  for (const float sample : samples)
    Append(bytes, static_cast<std::uint16_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767)),
           2);
  return bytes;
}

}  // namespace sample
