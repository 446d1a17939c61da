/*
 * Runs GameFilesInstaller against a small game served by a local host and checks which archives
 * stand on the disk afterwards. A test sets the host's faults, lets the installer work through
 * Continue and Join, then reads its progress, the notes it logged and the requests the host
 * recorded. Taking that record also empties it, so the place of TakeServed decides which requests
 * a check sees. The last test starts this same program as a child process, kills it repeatedly and
 * expects the next child to carry on from what is on the disk.
 */
#include <spawn.h>
#include <sys/wait.h>
#include <thread>

#include "gamefiles/install/game_files_installer.h"
#include "small_game.h"

namespace gamefiles {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;

class Install : public testing::Test {
 protected:
  GameFilesInstaller::Order Order() const { return {Game.Root(), Game.Host.Address(), {}}; }
  // Continue goes past the question at which Start ends in WaitingForGo, and it also works on an
  // installer that has not asked yet. Join comes before the state is read, or the state could
  // still be that of a running step.
  JobState InstallAll(GameFilesInstaller& installer) {
    installer.Continue();
    installer.Join();
    return installer.Progress().State;
  }
  std::int64_t PackedSize(std::string_view name) const {
    return static_cast<std::int64_t>(
        file_size(Game.HostFolder() / (ArchiveFileName(name) + ".gz")));
  }

  SmallGame Game;
  JobNotes Notes;
};

TEST_F(Install, AsksThenInstallsAndLaterFindsAllInPlace) {
  GameFilesInstaller installer(Order(), Notes.Settings());
  ASSERT_EQ(RunToEnd(installer), JobState::WaitingForGo);
  const auto asked = installer.Progress();
  const auto all = PackedSize("Data") + PackedSize("Map") + PackedSize("Media");
  EXPECT_EQ(asked.BytesTotal, all);
  EXPECT_GT(asked.BytesNeeded, all);
  // Asking alone must not mark the folder as pending, since the player may still say no.
  EXPECT_FALSE(GameFilesInstaller::IsPending(Game.Root()));

  ASSERT_EQ(InstallAll(installer), JobState::Done) << Notes.Text();
  EXPECT_TRUE(Game.IsInstalled());
  EXPECT_TRUE(installer.ReplacedFiles());
  EXPECT_FALSE(GameFilesInstaller::IsPending(Game.Root()));
  EXPECT_EQ(installer.Progress().BytesDone, all);
  EXPECT_THAT(engine::ListFiles(Game.Root(), "*.part*", true), ElementsAre());

  // Drops the record of the first installation, so that the check below sees just what the second
  // installer asks for: the list, and no archive.
  Game.Host.TakeServed();
  GameFilesInstaller again(Order(), Notes.Settings());
  EXPECT_EQ(RunToEnd(again), JobState::Done);
  EXPECT_THAT(Game.Host.TakeServed().Requests, ElementsAre("gamefiles.txt"));
}

TEST_F(Install, GoesOnWhereEachConnectionBroke) {
  // An archive holds 80,000 bytes of noise, so a connection that ends after 30,000 bytes can't
  // bring one whole. The next request has to start at offset 30000.
  Game.Host.SetFaults({.DropAfter = 30'000});
  GameFilesInstaller installer(Order(), Notes.Settings());
  ASSERT_EQ(InstallAll(installer), JobState::Done) << Notes.Text();
  EXPECT_TRUE(Game.IsInstalled());
  const auto served = Game.Host.TakeServed();
  EXPECT_THAT(served.Requests, Contains("Data.pk2.gz from 30000"));
  EXPECT_LT(served.Bytes, 3 * PackedSize("Data") + 10'000);  // nothing twice
}

TEST_F(Install, PaysForADamagedChunkWithOneChunk) {
  // Byte 20,000 lies in chunk 2, counted from 0, because 2 * 8192 = 16384 and 3 * 8192 = 24576.
  // The installer therefore asks again from 16384 and keeps chunks 0 and 1. The empty list of
  // waits shows that a damaged chunk is fetched again without a pause.
  Game.Host.SetFaults({.SpoilAt = 20'000});
  GameFilesInstaller installer(Order(), Notes.Settings());
  ASSERT_EQ(InstallAll(installer), JobState::Done) << Notes.Text();
  EXPECT_TRUE(Game.IsInstalled());
  EXPECT_THAT(Game.Host.TakeServed().Requests, Contains("Data.pk2.gz from 16384"));
  EXPECT_THAT(Notes.Text(), HasSubstr("chunk 2 of Data (bytes 16384..24575) came wrong"));
  EXPECT_THAT(Notes.Waits, ElementsAre());
}

TEST_F(Install, MendsAChunkThatWasDamagedOnTheDisk) {
  // With ranges ignored, a new connection starts at byte 0 again and breaks at 70,000, short of
  // the archive's end. The tries run out and leave a part file of exactly 70,000 bytes for the
  // second installer.
  Game.Host.SetFaults({.DropAfter = 70'000, .IgnoresRanges = true});
  GameFilesInstaller first(Order(), Notes.Settings());
  ASSERT_EQ(InstallAll(first), JobState::Failed);  // without ranges it never gets further
  const auto part = Game.Root() / "download/Data.pk2.gz.part";
  auto bytes = engine::ReadFile(part);
  ASSERT_EQ(bytes.size(), 70'000u);
  // Byte 10,000 lies in chunk 1, bytes 8192 to 16383. The length stays the same, so only the
  // chunk's contents give the damage away.
  bytes[10'000] ^= std::byte{1};
  engine::WriteFile(part, bytes);

  Game.Host.SetFaults({});
  Game.Host.TakeServed();
  GameFilesInstaller second(Order(), Notes.Settings());
  ASSERT_EQ(InstallAll(second), JobState::Done) << Notes.Text();
  EXPECT_TRUE(Game.IsInstalled());
  EXPECT_THAT(Notes.Text(), HasSubstr("chunk 1 of 10 differ (8192 bytes), fetching only that one"));
  // The bound is the missing end of Data, one chunk of 8192 bytes and the other two archives, with
  // 10,000 bytes left for the list. Fetching Data from the start again would exceed it.
  EXPECT_LT(Game.Host.TakeServed().Bytes,
            PackedSize("Data") - 70'000 + 8'192 + PackedSize("Map") + PackedSize("Media") + 10'000);
}

TEST_F(Install, InstallsFromAHostWithoutRangesOrChunks) {
  // Writes the host's tree again with a chunk size of 0, so the list gives no chunks to check a
  // part file against.
  sample::WriteHostTree(Game.Original(), Game.HostFolder(), {.ChunkSize = 0});
  Game.Host.SetFaults({.LoseAt = 40'000, .IgnoresRanges = true});
  GameFilesInstaller installer(Order(), Notes.Settings());
  ASSERT_EQ(InstallAll(installer), JobState::Done) << Notes.Text();
  EXPECT_TRUE(Game.IsInstalled());
  EXPECT_THAT(Notes.Text(), HasSubstr("Data: the server refused offset 40000, writing from 0"));
}

TEST_F(Install, GivesUpAfterEightTriesAndKeepsWhatCame) {
  GameFilesInstaller installer(Order(), Notes.Settings());
  ASSERT_EQ(RunToEnd(installer), JobState::WaitingForGo);
  std::filesystem::rename(Game.HostFolder() / "Map.pk2.gz", Game.HostFolder() / "away");
  Game.Host.SetFaults({.DropAfter = 0});
  engine::WriteFile(Game.Root() / "gamefiles.txt", {});
  Game.Host.SetFaults({.Status = 503});
  EXPECT_EQ(InstallAll(installer), JobState::Failed);
  EXPECT_TRUE(installer.Progress().HostUnreachable);
  EXPECT_THAT(installer.Progress().Error, EndsWith("gamefiles.txt: the host answered 503"));

  // The list comes, one archive doesn't: the others stand.
  Game.Host.SetFaults({});
  EXPECT_EQ(InstallAll(installer), JobState::Failed);
  EXPECT_FALSE(installer.Progress().HostUnreachable);
  EXPECT_EQ(installer.Progress().Error, "Map is not on the host");
  EXPECT_TRUE(exists(Game.Root() / "Data.pk2"));
  EXPECT_TRUE(GameFilesInstaller::IsPending(Game.Root()));

  // A file of the wrong contents now stands under the archive's name, so the host answers but no
  // try can succeed.
  engine::WriteFile(Game.HostFolder() / "Map.pk2.gz", engine::Bytes(PackedSize("Data") - 1));
  // Removes the waits of the earlier runs, so that the list below belongs to this run alone. Eight
  // tries have seven waits between them, 90 seconds in all for a player, while JobNotes makes them
  // a millisecond each.
  Notes.Waits.clear();
  EXPECT_EQ(InstallAll(installer), JobState::Failed);
  EXPECT_THAT(Notes.Waits, ElementsAre(1, 2, 4, 8, 15, 30, 30));
  EXPECT_THAT(Notes.Text(), HasSubstr("(try 8 of 8)"));
}

TEST_F(Install, NeedsRoomOnTheDisk) {
  auto order = Order();
  std::int64_t free = 0;
  // The lambda holds free by reference, so a change to it counts in the installer's next run
  // without a new order.
  order.FreeSpace = [&](const engine::Path&) { return free; };
  GameFilesInstaller installer(order, Notes.Settings());
  ASSERT_EQ(InstallAll(installer), JobState::NoSpace);
  const auto needed = installer.Progress().BytesNeeded;
  // One byte below the limit must still be refused. The increment below reaches needed +
  // SpareDiskSpace exactly, and that is enough.
  free = needed + SpareDiskSpace - 1;
  EXPECT_EQ(InstallAll(installer), JobState::NoSpace);
  ++free;
  EXPECT_EQ(InstallAll(installer), JobState::Done);
}

TEST_F(Install, CanBeCancelledAndStartedAgain) {
  // At this speed the 80,000 bytes of noise in one archive take more than a second, so the cancel
  // after 10,000 bytes lands in the middle of a download.
  Game.Host.SetFaults({.BytesPerSecond = 50'000});
  GameFilesInstaller installer(Order(), Notes.Settings());
  installer.Continue();
  while (installer.Progress().BytesDone < 10'000) std::this_thread::yield();
  installer.Cancel();
  installer.Join();
  EXPECT_EQ(installer.Progress().State, JobState::Cancelled);
  Game.Host.SetFaults({});
  EXPECT_EQ(InstallAll(installer), JobState::Done);
  EXPECT_TRUE(Game.IsInstalled());
}

// What the killed process does: the same program, called by the test below.
TEST(KilledInstall, DISABLED_Child) {
  // Both variables have to be set, as the parent does through the child's environment. The
  // DISABLED_ prefix keeps this test out of ordinary runs.
  GameFilesInstaller installer({getenv("INSTALL_INTO"), getenv("INSTALL_FROM"), {}}, {});
  installer.Continue();
  installer.Join();
  ASSERT_EQ(installer.Progress().State, JobState::Done) << installer.Progress().Error;
}

TEST_F(Install, ResumesWhereverTheProcessIsKilled) {
  Game.Host.SetFaults({.BytesPerSecond = 400'000});
  const std::string into = "INSTALL_INTO=" + Game.Root().string();
  const std::string from = "INSTALL_FROM=" + Game.Host.Address();
  std::string filter = "--gtest_filter=KilledInstall.*", also = "--gtest_also_run_disabled_tests";
  std::string program = "/proc/self/exe", brief = "--gtest_brief=1";
  // posix_spawn wants both arrays to end with a null pointer and their strings to live until the
  // call. The child gets the two variables and nothing else of the parent's environment.
  char* arguments[] = {program.data(), filter.data(), also.data(), brief.data(), nullptr};
  char* surroundings[] = {const_cast<char*>(into.c_str()), const_cast<char*>(from.c_str()),
                          nullptr};
  // The fixed seed gives the same row of delays in each run of the test.
  std::minstd_rand random(7);
  int status = -1, kills = 0;
  while (status != 0) {
    ASSERT_LT(kills, 60);
    Game.Host.TakeServed();
    pid_t child = 0;
    ASSERT_EQ(posix_spawn(&child, program.c_str(), nullptr, nullptr, arguments, surroundings), 0);
    while (Game.Host.TakeServed().Requests.empty()) std::this_thread::yield();
    std::this_thread::sleep_for(std::chrono::milliseconds(random() % 150));
    // The first 15 children are killed, later ones may finish. A child that has already ended
    // keeps its process id until waitpid, so the signal can't reach a stranger, and its status of
    // 0 ends the loop.
    if (kills < 15) kill(child, SIGKILL);
    ASSERT_EQ(waitpid(child, &status, 0), child);
    // An ordinary exit with another code means that the child's own check failed, which no restart
    // should hide.
    ASSERT_TRUE(status == 0 || WIFSIGNALED(status));
    ++kills;
  }
  EXPECT_TRUE(Game.IsInstalled());
  // At 400,000 bytes a second a delay of at most 149 ms lets about 60,000 bytes through, and the
  // three archives hold 240,000 bytes of noise. Fewer runs would mean that the kills did not
  // interrupt the download.
  EXPECT_GT(kills, 3);
  EXPECT_FALSE(GameFilesInstaller::IsPending(Game.Root()));
  EXPECT_THAT(engine::ListFiles(Game.Root(), "*.part*", true), ElementsAre());
}

}  // namespace
}  // namespace gamefiles
