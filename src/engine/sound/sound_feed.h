#pragma once

#include <cstddef>
#include <memory>
#include <mutex>
#include <span>

#include "engine/sound/sound_stream.h"

namespace engine {

// Sound that is made while it is heard, such as a voice: one thread puts samples in, another takes
// them. Too many drop the oldest. Any thread.
class SoundFeed {
 public:
  SoundFeed(int channels, int rate, double longestSeconds = 0.5);

  int Channels() const { return channels_; }
  int Rate() const { return rate_; }
  void Push(std::span<const float> samples);
  std::size_t Take(std::span<float> samples);  // how many there were
  std::size_t Waiting() const;                 // samples
  void Clear();

 private:
  const int channels_, rate_;
  mutable std::mutex mutex_;
  const std::size_t size_;  // samples
  // Written before it is read: a long feed that hears little costs little.
  const std::unique_ptr<float[]> ring_;
  std::size_t first_ = 0, count_ = 0;
};

}  // namespace engine
