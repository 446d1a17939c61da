#pragma once

#include <sndfile.h>

#include "engine/platform/bytes.h"

namespace engine {

// A sound file in memory, read by libsndfile. The bytes must outlive it.
class SoundFile {
 public:
  explicit SoundFile(ByteView file);  // throws when it can't be read
  ~SoundFile() { sf_close(file_); }
  SoundFile(const SoundFile&) = delete;
  SoundFile& operator=(const SoundFile&) = delete;

  const SF_INFO& Info() const { return info_; }
  std::size_t Read(float* samples, std::size_t frames);
  void Rewind() { sf_seek(file_, 0, SEEK_SET); }

 private:
  ByteView bytes_;
  sf_count_t at_ = 0;
  SF_INFO info_{};
  SNDFILE* file_ = nullptr;
};

}  // namespace engine
