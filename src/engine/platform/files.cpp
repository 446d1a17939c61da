#include "engine/platform/files.h"

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <fcntl.h>
#include <stdexcept>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>
#include <utility>

#include "engine/platform/patterns.h"

namespace engine {
namespace {

const std::string BesideEnding = ".arriving";

[[noreturn]] void Fail(const char* what, const Path& path, int reason) {
  throw std::runtime_error(std::string(what) + " " + path.string() + ": " +
                           std::generic_category().message(reason));
}

class OpenFile {
 public:
  OpenFile(const Path& path, int flags, mode_t rights = 0666)
      : path_(path), file_(open(path.c_str(), flags | O_CLOEXEC, rights)) {
    if (file_ < 0) Fail("can't open", path, errno);
  }
  OpenFile(const OpenFile&) = delete;
  OpenFile& operator=(const OpenFile&) = delete;
  ~OpenFile() {
    if (file_ >= 0) close(file_);
  }
  int Number() const { return file_; }

  void Write(ByteView contents) const {
    while (!contents.empty()) {
      const ssize_t written = write(file_, contents.data(), contents.size());
      if (written < 0 && errno == EINTR) continue;
      if (written < 0) Fail("can't write", path_, errno);
      contents = contents.subspan(static_cast<std::size_t>(written));
    }
  }
  void Flush() const {
    if (fsync(file_) != 0) Fail("can't write", path_, errno);
  }
  void Close() {
    if (close(std::exchange(file_, -1)) != 0) Fail("can't write", path_, errno);
  }

 private:
  const Path path_;  // a copy: the caller's may be gone when a write fails
  int file_;
};

template <class Buffer>
Buffer ReadAll(const Path& path) {
  const OpenFile file(path, O_RDONLY);
  struct stat about;
  if (fstat(file.Number(), &about) != 0) Fail("can't read", path, errno);
  // The size is a first guess: some files tell 0, others grow while they are read.
  Buffer contents;
  contents.resize(static_cast<std::size_t>(about.st_size) + 1);
  std::size_t filled = 0;
  while (true) {
    const ssize_t count = read(file.Number(), contents.data() + filled, contents.size() - filled);
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) Fail("can't read", path, errno);
    if (count == 0) break;
    filled += static_cast<std::size_t>(count);
    if (filled == contents.size()) contents.resize(contents.size() * 2 + 4096);
  }
  contents.resize(filled);
  return contents;
}

}  // namespace

Bytes ReadFile(const Path& path) {
  return ReadAll<Bytes>(path);
}

std::string ReadTextFile(const Path& path) {
  auto text = ReadAll<std::string>(path);
  if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
  return text;
}

std::optional<Bytes> ReadFileIfThere(const Path& path) {
  std::error_code ignored;
  if (!std::filesystem::is_regular_file(path, ignored)) return std::nullopt;
  return ReadFile(path);
}

void WriteFile(const Path& path, ByteView contents) {
  OpenFile file(path, O_WRONLY | O_CREAT | O_TRUNC);
  file.Write(contents);
  file.Close();
}

void AppendToFile(const Path& path, ByteView contents) {
  OpenFile file(path, O_WRONLY | O_CREAT | O_APPEND);
  file.Write(contents);
  file.Close();
}

void ReplaceFile(const Path& path, ByteView contents, FileRights rights) {
  // Two writers at once must not share the file beside it.
  std::string beside = path.string() + ".XXXXXX" + BesideEnding;
  const int made = mkostemps(beside.data(), static_cast<int>(BesideEnding.size()), O_CLOEXEC);
  if (made < 0) Fail("can't write", path, errno);
  close(made);
  try {
    OpenFile file(beside, O_WRONLY);
    if (rights == FileRights::Everyone && fchmod(file.Number(), 0644) != 0)
      Fail("can't write", path, errno);
    file.Write(contents);
    file.Flush();
    file.Close();
    MoveIntoPlace(beside, path);
  } catch (...) {
    unlink(beside.c_str());
    throw;
  }
}

void DeleteRests(const Path& folder) {
  constexpr std::chrono::hours Old{1};
  const auto now = std::filesystem::file_time_type::clock::now();
  std::error_code gone;
  for (const Path& rest : ListFiles(folder, "*.??????" + BesideEnding))
    if (const auto written = std::filesystem::last_write_time(rest, gone);
        !gone && now - written > Old)
      std::filesystem::remove(rest, gone);
}

void MoveIntoPlace(const Path& from, const Path& to) {
  if (rename(from.c_str(), to.c_str()) != 0) Fail("can't replace", to, errno);
  const Path folder = to.parent_path();
  const int file = open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (file < 0) return;
  fsync(file);
  close(file);
}

PositionedFile::PositionedFile(const Path& path)
    : file_(open(path.c_str(), O_RDONLY | O_CLOEXEC)), name_(path.string()) {
  if (file_ < 0) Fail("can't open", path, errno);
}

PositionedFile::PositionedFile(PositionedFile&& other) noexcept
    : file_(std::exchange(other.file_, -1)), name_(std::move(other.name_)) {}

PositionedFile& PositionedFile::operator=(PositionedFile&& other) noexcept {
  std::swap(file_, other.file_);
  std::swap(name_, other.name_);
  return *this;
}

PositionedFile::~PositionedFile() {
  if (file_ >= 0) close(file_);
}

std::uint64_t PositionedFile::Size() const {
  struct stat about;
  if (fstat(file_, &about) != 0) Fail("can't read", name_, errno);
  return static_cast<std::uint64_t>(about.st_size);
}

Bytes PositionedFile::Read(std::uint64_t position, std::size_t size) const {
  // A size from a damaged file must fail here, not as a want of memory.
  const auto whole = Size();
  if (position > whole || size > whole - position)
    throw std::runtime_error("can't read " + name_ + ": it is too short");
  Bytes contents(size);
  Read(position, contents);
  return contents;
}

void PositionedFile::Read(std::uint64_t position, std::span<std::byte> into) const {
  while (!into.empty()) {
    const ssize_t count = pread(file_, into.data(), into.size(), static_cast<off_t>(position));
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) Fail("can't read", name_, errno);
    if (count == 0) throw std::runtime_error("can't read " + name_ + ": it is too short");
    into = into.subspan(static_cast<std::size_t>(count));
    position += static_cast<std::uint64_t>(count);
  }
}

void MakeFolders(const Path& folder) {
  std::error_code reason;
  std::filesystem::create_directories(folder, reason);
  if (reason) Fail("can't make folder", folder, reason.value());
}

std::vector<Path> ListFiles(const Path& folder, std::string_view pattern, bool below) {
  std::vector<Path> found;
  const auto take = [&](const std::filesystem::directory_entry& entry) {
    std::error_code ignored;
    if (entry.is_regular_file(ignored) && FitsWildcard(entry.path().filename().string(), pattern))
      found.push_back(entry.path());
  };
  std::error_code reason;
  if (below) {
    using Walk = std::filesystem::recursive_directory_iterator;
    for (Walk entry(folder, reason), end; !reason && entry != end; entry.increment(reason))
      take(*entry);
  } else {
    using Walk = std::filesystem::directory_iterator;
    for (Walk entry(folder, reason), end; !reason && entry != end; entry.increment(reason))
      take(*entry);
  }
  if (reason && reason != std::errc::no_such_file_or_directory)
    Fail("can't list", folder, reason.value());
  std::sort(found.begin(), found.end());
  return found;
}

std::size_t DeleteFiles(const Path& folder, std::string_view pattern) {
  const auto files = ListFiles(folder, pattern);
  for (const Path& file : files) {
    std::error_code reason;
    std::filesystem::remove(file, reason);
    if (reason) Fail("can't delete", file, reason.value());
  }
  return files.size();
}

std::optional<std::uint64_t> FreeSpace(const Path& folder) {
  std::error_code reason;
  const auto space = std::filesystem::space(folder, reason);
  if (reason) return std::nullopt;
  return space.available;
}

std::optional<Path> JoinInside(const Path& folder, std::string_view relative) {
  if (relative.empty() || relative.find('\0') != relative.npos) return std::nullopt;
  std::string parts(relative);
  std::replace(parts.begin(), parts.end(), '\\', '/');
  if (parts.size() > 1 && parts[1] == ':') return std::nullopt;  // a drive
  const Path inner = Path(parts).lexically_normal();
  if (inner.is_absolute() || inner.filename().empty() || inner == "." || *inner.begin() == "..")
    return std::nullopt;

  std::error_code reason;
  const Path home = std::filesystem::weakly_canonical(std::filesystem::absolute(folder), reason);
  if (reason) return std::nullopt;
  const Path whole = std::filesystem::weakly_canonical(home / inner, reason);
  if (reason) return std::nullopt;
  const auto [rest, unused] = std::mismatch(home.begin(), home.end(), whole.begin(), whole.end());
  if (rest != home.end()) return std::nullopt;
  return folder / inner;
}

bool IsSafeFileName(std::string_view name) {
  const auto allowed = [](char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' ||
           c == '-' || c == '.';
  };
  return !name.empty() && name.size() <= 64 && name[0] != '.' &&
         std::all_of(name.begin(), name.end(), allowed);
}

}  // namespace engine
