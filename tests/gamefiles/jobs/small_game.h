/*
 * Gives the job tests a game to install, repair or patch, and a record of what a job did.
 * SmallGame builds its archives in a temporary folder and derives their contents from a name and a
 * number, so a test can compute what it expects. JobNotes supplies the settings that collect log
 * lines and shorten waits, and RunToEnd drives a job from Start to its final state.
 */
#pragma once

#include <chrono>
#include <gmock/gmock.h>
#include <mutex>
#include <random>
#include <string>
#include <vector>

#include "engine/platform/files.h"
#include "gamefiles/jobs/file_job.h"
#include "gamefiles/lists/archive_names.h"
#include "gamefiles/local/local_game_files_server.h"
#include "sample/files/archive_writer.h"
#include "sample/host/host_tree.h"
#include "support/temporary_folder.h"

namespace gamefiles {

// Three small archives of noise, which no packing makes smaller, a host that serves them, and an
// empty folder to install into.
class SmallGame {
 public:
  static constexpr std::string_view Names[] = {"Data", "Map", "Media"};
  // Four files of 20,000 bytes make 80,000 bytes of noise, so an archive spans 10 chunks: 80,000 /
  // 8192 is about 9.8.
  static constexpr std::size_t FileSize = 20'000, Files = 4;
  static constexpr std::int64_t ChunkSize = 8'192;

  explicit SmallGame(const sample::HostTree& tree = {.ChunkSize = ChunkSize}) {
    for (std::string_view name : Names) {
      sample::ArchiveWriter writer;
      for (std::size_t i = 0; i < Files; ++i) writer.Add("Folder/" + FileName(i), Noise(name, i));
      engine::MakeFolders(Original());
      writer.Write(Original() / ArchiveFileName(name));
    }
    sample::WriteHostTree(Original(), folder_ / "host", tree);
    engine::MakeFolders(Root());
  }

  static std::string FileName(std::size_t i) { return "file " + std::to_string(i) + ".ddj"; }
  // The same arguments give the same bytes. The seed takes the length of the name, not its
  // letters: "Media" with 2 gives 5 * 100 + 2 + 1 = 503. Names of equal length would therefore
  // share their noise.
  static engine::Bytes Noise(std::string_view name, std::size_t i) {
    std::minstd_rand random(static_cast<unsigned>(name.size() * 100 + i + 1));
    engine::Bytes bytes(FileSize);
    for (auto& byte : bytes) byte = static_cast<std::byte>(random() >> 8);
    return bytes;
  }

  engine::Path Original() const { return folder_ / "original"; }
  engine::Path HostFolder() const { return folder_ / "host"; }
  engine::Path Root() const { return folder_ / "installed"; }
  engine::Path RepairRoot() const { return folder_ / "repair"; }
  engine::Path PatchRoot() const { return folder_ / "patch"; }

  // Root must not hold these archives yet, because copy_file fails on a file that exists.
  void CopyOriginal() const {
    for (std::string_view name : Names)
      std::filesystem::copy_file(Original() / ArchiveFileName(name),
                                 Root() / ArchiveFileName(name));
  }
  bool IsInstalled() const {
    for (std::string_view name : Names)
      if (engine::ReadFileIfThere(Root() / ArchiveFileName(name)) !=
          engine::ReadFile(Original() / ArchiveFileName(name)))
        return false;
    return true;
  }
  // Changes a byte in the middle of a file that lies in an archive, as a bad disk does.
  void Damage(std::string_view name, std::size_t file) const {
    const auto path = Root() / ArchiveFileName(name);
    // The write time is put back at the end and the size stays, so the damage shows only to a
    // reader of the contents.
    const auto written = last_write_time(path);
    auto bytes = engine::ReadFile(path);
    const auto noise = Noise(name, file);
    // Finds the file by its noise, which therefore has to lie in the archive unpacked and in one
    // piece. A file can be damaged once, since after that its noise is no longer found.
    const auto place = std::search(bytes.begin(), bytes.end(), noise.begin(), noise.end());
    place[noise.size() / 2] ^= std::byte{1};
    engine::WriteFile(path, bytes);
    last_write_time(path, written);
  }

 private:
  tests::TemporaryFolder folder_;

 public:
  // Has to stand below folder_: members are built in this order, and HostFolder needs the folder.
  // The server also goes first at the end, before the folder is removed. The constructor's body
  // fills the host folder after the server exists.
  LocalGameFilesServer Host{HostFolder()};
};

// Keeps what a job logs, and its waits short.
class JobNotes {
 public:
  // The callbacks point to this object, so it must outlive the job. Log lines are guarded by the
  // mutex, while Waits is not and is meant to be read after Join.
  JobSettings Settings() {
    return {[this](const std::string& line) {
              const std::lock_guard lock(mutex_);
              lines_.push_back(line);
            },
            [this](int tries) {
              // Records the wait the job would really make, then lets it go on after a
              // millisecond.
              Waits.push_back(WaitBeforeNextTry(tries).count());
              return std::chrono::milliseconds(1);
            }};
  }
  std::string Text() const {
    const std::lock_guard lock(mutex_);
    std::string text;
    for (const auto& line : lines_) text += line + "\n";
    return text;
  }
  std::vector<long> Waits;  // seconds that a player would wait

 private:
  mutable std::mutex mutex_;
  std::vector<std::string> lines_;
};

inline JobState RunToEnd(FileJob& job) {
  job.Start();
  job.Join();
  return job.Progress().State;
}

}  // namespace gamefiles
