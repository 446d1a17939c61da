#include "engine/platform/file_writer.h"

#include <cerrno>
#include <fcntl.h>
#include <stdexcept>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>

namespace engine {
namespace {

[[noreturn]] void Fail(const char* what, const Path& path) {
  throw std::runtime_error(std::string(what) + " " + path.string() + ": " +
                           std::generic_category().message(errno));
}

}  // namespace

FileWriter::FileWriter(const Path& path)
    : file_(open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666)), path_(path) {
  if (file_ < 0) Fail("can't open", path);
}

FileWriter::~FileWriter() {
  close(file_);
}

std::uint64_t FileWriter::Size() const {
  struct stat about;
  if (fstat(file_, &about) != 0) Fail("can't read", path_);
  return static_cast<std::uint64_t>(about.st_size);
}

void FileWriter::Write(std::uint64_t position, ByteView contents) {
  while (!contents.empty()) {
    const ssize_t written =
        pwrite(file_, contents.data(), contents.size(), static_cast<off_t>(position));
    if (written < 0 && errno == EINTR) continue;
    if (written < 0) Fail("can't write", path_);
    contents = contents.subspan(static_cast<std::size_t>(written));
    position += static_cast<std::uint64_t>(written);
  }
}

void FileWriter::Resize(std::uint64_t size) {
  if (ftruncate(file_, static_cast<off_t>(size)) != 0) Fail("can't write", path_);
}

void FileWriter::Flush() {
  if (fsync(file_) != 0) Fail("can't write", path_);
}

}  // namespace engine
