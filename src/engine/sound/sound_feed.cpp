/*
 * Hands samples from one thread to another through a ring of fixed size, with a lock around each
 * step. `Push` drops the oldest when there is no room, and `Take` gives what is there, so neither
 * waits for the other side. `first_` is the place of the oldest sample and `count_` how many wait,
 * both in single samples, not frames.
 */
#include "engine/sound/sound_feed.h"

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

std::size_t SamplesFor(int channels, int rate, double seconds) {
  if (channels < 1 || channels > 2 || rate < 1)
    throw std::invalid_argument("A feed has one or two channels and a rate");
  // Never 0, as places are taken modulo this size. 0.1 seconds at 48000 in two channels are 9600
  // samples.
  return std::max<std::size_t>(1, static_cast<std::size_t>(seconds * rate)) *
         static_cast<std::size_t>(channels);
}

}  // namespace

SoundFeed::SoundFeed(int channels, int rate, double longestSeconds)
    : channels_(channels),
      rate_(rate),
      size_(SamplesFor(channels, rate, longestSeconds)),
      ring_(std::make_unique_for_overwrite<float[]>(size_)) {}

void SoundFeed::Push(std::span<const float> samples) {
  std::lock_guard lock(mutex_);
  if (samples.size() > size_) samples = samples.last(size_);
  if (count_ + samples.size() > size_) {
    // With room for 10, 8 waiting and 5 coming, the oldest 3 go.
    const std::size_t dropped = count_ + samples.size() - size_;
    first_ = (first_ + dropped) % size_;
    count_ -= dropped;
  }
  const std::size_t at = (first_ + count_) % size_;
  // What doesn't fit before the end of the ring goes on at its start.
  const std::span<const float> tillEnd = samples.first(std::min(samples.size(), size_ - at));
  std::ranges::copy(tillEnd, ring_.get() + at);
  std::ranges::copy(samples.subspan(tillEnd.size()), ring_.get());
  count_ += samples.size();
}

std::size_t SoundFeed::Take(std::span<float> samples) {
  std::lock_guard lock(mutex_);
  const std::size_t taken = std::min(samples.size(), count_);
  const std::size_t tillEnd = std::min(taken, size_ - first_);
  std::copy_n(ring_.get() + first_, tillEnd, samples.begin());
  std::copy_n(ring_.get(), taken - tillEnd, samples.begin() + static_cast<std::ptrdiff_t>(tillEnd));
  first_ = (first_ + taken) % size_;
  count_ -= taken;
  return taken;
}

void SoundFeed::Clear() {
  std::lock_guard lock(mutex_);
  // `first_` can stay: an empty ring may begin anywhere.
  count_ = 0;
}

std::size_t SoundFeed::Waiting() const {
  std::lock_guard lock(mutex_);
  return count_;
}

}  // namespace engine
