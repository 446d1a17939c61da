#include "engine/sound/sound_feed.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

SoundFeed::SoundFeed(int channels, int rate, double longestSeconds)
    : channels_(channels), rate_(rate) {
  if (channels < 1 || channels > 2 || rate < 1)
    throw std::invalid_argument("A feed has one or two channels and a rate");
  ring_.resize(std::max<std::size_t>(1, static_cast<std::size_t>(longestSeconds * rate)) *
               static_cast<std::size_t>(channels));
}

void SoundFeed::Push(std::span<const float> samples) {
  std::lock_guard lock(mutex_);
  if (samples.size() > ring_.size()) samples = samples.last(ring_.size());
  if (count_ + samples.size() > ring_.size()) {
    const std::size_t dropped = count_ + samples.size() - ring_.size();
    first_ = (first_ + dropped) % ring_.size();
    count_ -= dropped;
  }
  for (const float sample : samples) ring_[(first_ + count_++) % ring_.size()] = sample;
}

std::size_t SoundFeed::Take(std::span<float> samples) {
  std::lock_guard lock(mutex_);
  const std::size_t taken = std::min(samples.size(), count_);
  for (std::size_t i = 0; i < taken; ++i) samples[i] = ring_[(first_ + i) % ring_.size()];
  first_ = (first_ + taken) % ring_.size();
  count_ -= taken;
  return taken;
}

std::size_t SoundFeed::Waiting() const {
  std::lock_guard lock(mutex_);
  return count_;
}

}  // namespace engine
