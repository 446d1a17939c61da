/*
 * Checks file helpers in a folder made for each test: whole replacement, cleaning up, reads at a
 * position, listing by pattern, and names and paths that come from outside. A recurring rule is
 * that a failed replacement leaves the old content and no stray files.
 */
#include "engine/platform/files.h"

#include <csignal>
#include <gmock/gmock.h>
#include <sys/resource.h>
#include <unistd.h>

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class Files : public testing::Test {
 protected:
  Files() {
    std::string name = (std::filesystem::temp_directory_path() / "files.XXXXXX").string();
    // mkdtemp puts the chosen name into the buffer itself, so it can't be given a constant text.
    home_ = mkdtemp(name.data());
  }
  ~Files() override { std::filesystem::remove_all(home_); }
  Path home_;
};

TEST_F(Files, ReplacingKeepsNoRestsAndGivesRights) {
  const Path path = home_ / "settings";
  ReplaceFile(path, AsBytes("a long first text"), FileRights::OwnerOnly);
  EXPECT_EQ(std::filesystem::status(path).permissions(), std::filesystem::perms(0600));
  // The new text is shorter than the old one, so anything kept of the old would show at its end.
  ReplaceFile(path, AsBytes("second"));
  AppendToFile(path, AsBytes(" and more"));
  EXPECT_EQ(ReadTextFile(path), "second and more");
  EXPECT_THAT(ListFiles(home_), ElementsAre(path));

  EXPECT_THROW(ReplaceFile(home_ / "none" / "x", {}), std::runtime_error);
  std::filesystem::create_directory(home_ / "taken");
  // A folder is in the way, so the last step fails. The list below shows that the half-done file
  // is gone too; folders aren't listed.
  EXPECT_THROW(ReplaceFile(home_ / "taken", {}), std::runtime_error);
  EXPECT_THAT(ListFiles(home_), ElementsAre(path));
}

// Files that may not grow stand for a full disk.
class FullDisk {
 public:
  FullDisk() {
    getrlimit(RLIMIT_FSIZE, &before_);
    // Only the soft limit is lowered. A process without special rights couldn't raise the hard one
    // again.
    const rlimit none{0, before_.rlim_max};
    setrlimit(RLIMIT_FSIZE, &none);
  }
  ~FullDisk() {
    // The limit goes first, while the signal is still ignored.
    setrlimit(RLIMIT_FSIZE, &before_);
    std::signal(SIGXFSZ, signal_);
  }

 private:
  rlimit before_{};
  // A write beyond the limit also raises SIGXFSZ, which would end the process. Members are set
  // before the constructor's body runs, so it is ignored by the time the limit drops.
  void (*signal_)(int) = std::signal(SIGXFSZ, SIG_IGN);
};

TEST_F(Files, AFailedReplacementNamesTheFileAndLeavesTheOldOne) {
  const Path path = home_ / "settings";
  ReplaceFile(path, AsBytes("old"));
  std::string error;
  {
    // The limit holds for the whole process, so it must end with this block, before a failed check
    // might want to write a report file.
    const FullDisk disk;
    try {
      ReplaceFile(path, AsBytes("new"));
    } catch (const std::runtime_error& failure) {
      error = failure.what();
    }
  }
  EXPECT_THAT(error, testing::StartsWith("can't write " + path.string()));
  EXPECT_EQ(ReadTextFile(path), "old");
  EXPECT_THAT(ListFiles(home_), ElementsAre(path));
}

// Both the ending and the age count: fresh may belong to a replacement still going on, and other
// is old but has another ending.
TEST_F(Files, WhatAKillHasLeftGoesOnceItIsOld) {
  const Path old = home_ / "settings.aB3xYz.arriving", fresh = home_ / "settings.cD4xYz.arriving",
             other = home_ / "settings.backup";
  for (const Path& file : {old, fresh, other}) WriteFile(file, {});
  for (const Path& file : {old, other})
    std::filesystem::last_write_time(
        file, std::filesystem::file_time_type::clock::now() - std::chrono::hours(2));
  DeleteRests(home_);
  EXPECT_THAT(ListFiles(home_), ElementsAre(other, fresh));
}

TEST_F(Files, PositionedReadsRefuseWhatTheFileLacks) {
  WriteFile(home_ / "data", AsBytes("0123456789"));
  const PositionedFile file(home_ / "data");
  // 7 + 3 is just the size of ten bytes, while 8 + 3 is one too many.
  EXPECT_EQ(AsText(file.Read(7, 3)), "789");
  EXPECT_THROW(file.Read(8, 3), std::runtime_error);
  // Added up in 64 bits, 2 + SIZE_MAX and UINT64_MAX + 2 both wrap round to 1, so a plain
  // comparison of the sum would let them pass.
  EXPECT_THROW(file.Read(2, SIZE_MAX), std::runtime_error);
  EXPECT_THROW(file.Read(UINT64_MAX, 2), std::runtime_error);
}

TEST_F(Files, ListsAndDeletesByPattern) {
  MakeFolders(home_ / "deep" / "er");
  for (const char* name : {"b.LOG", "a.log", "a.txt", "deep/er/c.log"}) WriteFile(home_ / name, {});
  // Patterns ignore case, and the result is sorted.
  EXPECT_THAT(ListFiles(home_, "*.log"), ElementsAre(home_ / "a.log", home_ / "b.LOG"));
  EXPECT_EQ(ListFiles(home_, "*.log", true).size(), 3u);
  // A question mark stands for one character, and the number of deleted files comes back.
  EXPECT_EQ(DeleteFiles(home_, "?.log"), 2u);
  EXPECT_THAT(ListFiles(home_), ElementsAre(home_ / "a.txt"));
  EXPECT_TRUE(ListFiles(home_ / "missing").empty());
}

TEST_F(Files, JoinStaysInside) {
  MakeFolders(home_ / "in");
  // "link/etc/passwd" looks harmless as text and leaves the folder only through this link, so the
  // real path must be looked at as well.
  std::filesystem::create_directory_symlink("/", home_ / "in" / "link");
  const Path in = home_ / "in";
  EXPECT_EQ(JoinInside(in, "a\\b/../c.txt"), in / "a" / "c.txt");
  EXPECT_EQ(JoinInside(in, "..name"), in / "..name");
  // Backslashes count as separators, and a path that ends at the folder itself, like "a/..", is
  // refused too.
  for (const char* bad : {"", ".", "..", "../in2/x", "a/../../x", "/etc/passwd", "\\x", "c:\\x",
                          "link/etc/passwd", "a/.."})
    EXPECT_EQ(JoinInside(in, bad), std::nullopt) << bad;
}

TEST(FileNames, FromOutside) {
  EXPECT_TRUE(IsSafeFileName("Voice-01_a.ogg"));
  // Refused are an empty name, a leading dot, separators, blanks, letters beyond ASCII and a
  // length of 65.
  for (const std::string& bad : {std::string(), std::string(".x"), std::string("a/b"),
                                 std::string("a b"), std::string("\xC3\xA4"), std::string(65, 'a')})
    EXPECT_FALSE(IsSafeFileName(bad)) << bad;
}

}  // namespace
}  // namespace engine
