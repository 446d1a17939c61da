#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/platform/bytes.h"

namespace engine {

class SoundStream;

// A sound as data, which never changes. Any thread.
class SoundClip {
 public:
  // `samples` holds a value for each channel of a frame, then the next frame.
  static std::shared_ptr<const SoundClip> FromSamples(std::string name, int channels, int rate,
                                                      std::span<const float> samples);
  // An Ogg Vorbis file stays packed and is unpacked while it plays; WAV files are read here and
  // now. Throws when it is neither.
  static std::shared_ptr<const SoundClip> FromFile(std::string name, Bytes file);

  const std::string& Name() const { return name_; }
  std::size_t Frames() const { return frames_; }
  int Channels() const { return channels_; }
  int Rate() const { return rate_; }
  double Seconds() const { return static_cast<double>(frames_) / rate_; }

  // `used`, of a sound that has ended, serves once more where it fits: steps come by the dozen.
  static std::unique_ptr<SoundStream> Open(std::shared_ptr<const SoundClip> clip,
                                           std::unique_ptr<SoundStream> used = nullptr);

 private:
  SoundClip() = default;
  static std::shared_ptr<const SoundClip> Make(std::string name, int channels, int rate,
                                               std::vector<std::int16_t> samples);

  std::string name_;
  std::size_t frames_ = 0;
  int channels_ = 1, rate_ = 0;
  std::vector<std::int16_t> samples_;
  Bytes packed_;  // or this
};

}  // namespace engine
