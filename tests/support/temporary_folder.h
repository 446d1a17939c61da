/*
 * Creates a folder of its own under the system's temporary directory, and deletes it with all it
 * holds when the object ends.
 */
#pragma once

#include <filesystem>
#include <stdlib.h>
#include <string>

namespace tests {

// A new empty folder, gone with this object.
class TemporaryFolder {
 public:
  TemporaryFolder() {
    std::string name = (std::filesystem::temp_directory_path() / "tornvale.XXXXXX").string();
    // mkdtemp replaces the X's in `name` itself, so two folders never share a name.
    path_ = mkdtemp(name.data());
  }
  // With a copy, the first of the two to end would delete the folder under the other.
  TemporaryFolder(const TemporaryFolder&) = delete;
  TemporaryFolder& operator=(const TemporaryFolder&) = delete;
  ~TemporaryFolder() { std::filesystem::remove_all(path_); }

  const std::filesystem::path& Path() const { return path_; }
  std::filesystem::path operator/(std::string_view name) const { return path_ / name; }

 private:
  std::filesystem::path path_;
};

}  // namespace tests
