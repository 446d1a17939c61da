/*
 * Stores preferences in a real file and reads them back through a second object, so what is
 * checked is what reached the disk. Besides odd keys and damaged lines, it covers a folder that
 * can't be made and a process killed while saving. Each test starts and ends without the folder.
 */
#include "engine/preferences/preferences.h"

#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <string>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/log/app_log.h"
#include "engine/platform/files.h"

namespace engine {
namespace {

class PreferencesTest : public testing::Test {
 protected:
  PreferencesTest() { std::filesystem::remove_all(folder_); }
  ~PreferencesTest() override { std::filesystem::remove_all(folder_); }
  // The process number keeps test runs going on side by side out of each other's folder. file_ is
  // built from folder_ and so has to be declared after it.
  const Path folder_ = Path(testing::TempDir()) / ("preferences-" + std::to_string(getpid()));
  const Path file_ = folder_ / "preferences";
};

TEST_F(PreferencesTest, KeepAnyKeysAndTextsForTheirOwnerOnly) {
  // Keys and texts hold the very characters that structure the file: line breaks, equals signs,
  // backslashes and the word number. The explicit length of 10 keeps the zero byte, where a plain
  // literal would end.
  const std::string odd[] = {"",     "../../x", "tornvale.volume", "Ünï=code\nline\\n",
                             "a\\e", "=",       "number 5=5",      std::string("zero\0 byte", 10)};
  {
    Preferences saved(file_);
    for (const std::string& text : odd) saved.SetText(text, text);
    saved.SetNumber("least", INT32_MIN);
    saved.SetNumber("gone", 1);
    saved.Delete("gone");
    saved.Save();
  }
  const Preferences read(file_);
  for (const std::string& text : odd) EXPECT_EQ(read.Text(text, "missing"), text);
  EXPECT_EQ(read.Number("least"), INT32_MIN);
  EXPECT_FALSE(read.Has("gone"));
  EXPECT_EQ(read.Number("gone", 8), 8);
  EXPECT_EQ(read.Number("=", 8), 8);  // a text
  struct stat about {};
  ASSERT_EQ(stat(file_.c_str(), &about), 0);
  // The mask leaves the permission bits: reading and writing for the owner, nothing for others.
  EXPECT_EQ(about.st_mode & 0777, 0600u);
}

TEST_F(PreferencesTest, LeaveOutBrokenLines) {
  MakeFolders(folder_);
  // One bad line costs just itself. The number of c doesn't fit into 32 bits, and the last line
  // counts although no line break ends it.
  WriteFile(file_, AsBytes("number a=1\nnumber b=one\nrubbish\nnumber c=99999999999\ntext d=ok"));
  const Preferences read(file_);
  EXPECT_EQ(read.Number("a"), 1);
  EXPECT_FALSE(read.Has("b"));
  EXPECT_FALSE(read.Has("c"));
  EXPECT_EQ(read.Text("d"), "ok");
}

TEST_F(PreferencesTest, KeepWhatCantBeStoredAndSayItOnce) {
  WriteFile(folder_, {});  // a file where the folder belongs
  ShownLog().LogLines.clear();
  Preferences stored(file_);
  for (int i = 0; i < 3; ++i) {
    stored.SetNumber("volume", i);
    stored.Save();
  }
  EXPECT_EQ(ShownLog().LogLines.size(), 1u);
  std::filesystem::remove(folder_);
  // Nothing was set since the failed saves, yet this one must write: a failure leaves the change
  // marked as unsaved.
  stored.Save();
  EXPECT_EQ(Preferences(file_).Number("volume"), 2);
}

// The child sets the same number before and after a long text and saves again and again until it
// is killed. If the file ever held a half-written save, the two numbers or the length of the text
// would disagree.
TEST_F(PreferencesTest, SurviveAProcessKilledInTheMiddleOfASave) {
  const std::string filler(200'000, 'x');
  int newest = 0;
  for (int round = 0; round < 12; ++round) {
    const pid_t child = fork();
    ASSERT_GE(child, 0);
    if (child == 0) {
      Preferences saving(file_);
      for (int i = saving.Number("first") + 1;; ++i) {
        saving.SetNumber("first", i);
        saving.SetText("middle", filler);
        saving.SetNumber("second", i);
        saving.Save();
      }
    }
    while (Preferences(file_).Number("second") <= newest) usleep(100);
    // The delay grows from 0 to 3.3 milliseconds over the rounds, so the kill strikes at different
    // points of a save.
    usleep(static_cast<useconds_t>(300 * round));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    const Preferences read(file_);
    EXPECT_EQ(read.Number("first"), read.Number("second"));
    EXPECT_EQ(read.Text("middle").size(), filler.size());
    newest = read.Number("first");
  }
  // Each round waited for a number above the last newest, so twelve rounds raise it by at least
  // twelve.
  EXPECT_GE(newest, 12);
}

}  // namespace
}  // namespace engine
