#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <stop_token>
#include <string>
#include <string_view>

#include "engine/platform/http.h"
#include "gamefiles/jobs/file_job.h"

namespace gamefiles {

// The host doesn't have the file: another try won't help.
struct NotOnHost : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// The addresses of one game-files host, and what it answers. What fails throws a TransferError, or
// NotOnHost. Any thread.
class GameFilesHost {
 public:
  explicit GameFilesHost(std::string base);  // throws when it is empty

  std::string ListAddress() const { return base_ + "gamefiles.txt"; }
  std::string ManifestAddress() const { return base_ + "manifest.txt"; }
  std::string ArchiveAddress(std::string_view name) const;  // packed
  std::string FileAddress(std::string_view archive, std::string_view path) const;

  // The lists: small enough for the memory.
  static std::string FetchText(const std::string& address, std::size_t atMost,
                               const std::stop_token& stop);

  struct Range {
    std::int64_t First = 0;
    std::optional<std::int64_t> Last;
  };
  // Hands over the bytes of a file, from the first one asked for on. A host that knows no ranges
  // sends the whole file: `began` hears where the bytes really begin. When `whole` is given, a file
  // of another size is refused.
  static void Fetch(const std::string& address, Range range, std::optional<std::int64_t> whole,
                    const std::stop_token& stop, const std::function<void(std::int64_t)>& began,
                    const std::function<void(engine::ByteView)>& take);

 private:
  std::string base_;
};

}  // namespace gamefiles
