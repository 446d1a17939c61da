#pragma once

#include <cstdint>

#include "engine/platform/files.h"

namespace engine {

// Writes anywhere in one file, which it makes when there is none; what the file holds stays. What
// fails throws, as everything in files.h. One thread at a time.
class FileWriter {
 public:
  explicit FileWriter(const Path& path);
  FileWriter(const FileWriter&) = delete;
  FileWriter& operator=(const FileWriter&) = delete;
  ~FileWriter();

  std::uint64_t Size() const;
  void Write(std::uint64_t position, ByteView contents);
  void Resize(std::uint64_t size);
  void Flush();  // returns when the disk has it

 private:
  int file_;
  Path path_;
};

}  // namespace engine
