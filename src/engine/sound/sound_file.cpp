/*
 * Opens a sound held in memory by giving libsndfile callbacks that treat the bytes as a file. Each
 * callback gets the object itself as `user`, so it must stay at its address while `file_` is open.
 * `at_` is the place the callbacks share, and seek and read keep it between 0 and the size. Read
 * then goes on from where the last Read or Rewind left off.
 */
#include "engine/sound/sound_file.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>

namespace engine {
namespace {

constexpr int MostChannels = 8, LeastRate = 1000, GreatestRate = 384000;

}  // namespace

SoundFile::SoundFile(ByteView file) : bytes_(file) {
  SF_VIRTUAL_IO memory{};
  memory.get_filelen = [](void* user) {
    return static_cast<sf_count_t>(static_cast<SoundFile*>(user)->bytes_.size());
  };
  memory.seek = [](sf_count_t offset, int from, void* user) {
    auto& self = *static_cast<SoundFile*>(user);
    const auto size = static_cast<sf_count_t>(self.bytes_.size());
    const sf_count_t base = from == SEEK_CUR ? self.at_ : from == SEEK_END ? size : 0;
    // With 100 bytes, -10 from the end gives 90, and 50 on from there stops at 100.
    return self.at_ = std::clamp<sf_count_t>(base + offset, 0, size);
  };
  memory.read = [](void* into, sf_count_t count, void* user) {
    auto& self = *static_cast<SoundFile*>(user);
    count = std::min(count, static_cast<sf_count_t>(self.bytes_.size()) - self.at_);
    if (count <= 0) return sf_count_t{0};
    std::memcpy(into, self.bytes_.data() + self.at_, static_cast<std::size_t>(count));
    self.at_ += count;
    return count;
  };
  memory.write = [](const void*, sf_count_t, void*) { return sf_count_t{0}; };
  memory.tell = [](void* user) { return static_cast<SoundFile*>(user)->at_; };
  file_ = sf_open_virtual(&memory, SFM_READ, &info_, this);
  if (!file_) throw std::runtime_error(sf_strerror(nullptr));
  if (info_.channels < 1 || info_.channels > MostChannels || info_.samplerate < LeastRate ||
      info_.samplerate > GreatestRate || info_.frames < 0) {
    // The destructor does not run when the constructor throws, so the handle is closed here.
    sf_close(file_);
    throw std::runtime_error("The sound file has impossible values");
  }
}

// `samples` needs room for `frames` times the channels of Info; a negative result counts as
// nothing read.
std::size_t SoundFile::Read(float* samples, std::size_t frames) {
  return static_cast<std::size_t>(
      std::max<sf_count_t>(0, sf_readf_float(file_, samples, static_cast<sf_count_t>(frames))));
}

}  // namespace engine
