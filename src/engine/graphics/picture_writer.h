#pragma once

#include <filesystem>
#include <future>

#include "engine/graphics/picture.h"
#include "engine/platform/thread_pool.h"

namespace engine {

// A picture on its way to its file. Can be copied, and may outlive the writer.
class WrittenPicture {
 public:
  WrittenPicture() = default;
  bool Done() const;  // written, or failed; for routines: `co_await Until(...)`
  void Wait() const;  // throws what went wrong
  explicit operator bool() const { return done_.valid(); }

 private:
  friend class PictureWriter;
  explicit WrittenPicture(std::shared_future<void> done) : done_(std::move(done)) {}
  std::shared_future<void> done_;
};

// Encodes pictures and writes their files on workers of its own. Its end waits for those begun.
class PictureWriter {
 public:
  enum class Format { Png, PngWithAlpha, Jpeg };

  // An existing file is replaced as a whole.
  WrittenPicture Write(std::filesystem::path path, Picture picture, Format format = Format::Png);

 private:
  ThreadPool workers_{"Pictures", 2};
};

}  // namespace engine
