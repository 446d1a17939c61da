/*
 * Follows an update from the gateway's demand to the installed patch folder. The first tests check
 * the rules for where a file may go and the packed form it comes in. The others start a practice
 * server, receive its demand over a real session and hand it to UpdateDownloader, which collects
 * files in a work folder and then commits them to their places. Downloads and commits are broken
 * off on purpose, and a later run or FinishCommit has to complete them from what the work folder
 * holds.
 */
#include <gmock/gmock.h>
#include <thread>

#include "gamedata/format_keys.h"
#include "gamefiles/update/patch_file.h"
#include "gamefiles/update/patch_target.h"
#include "gamefiles/update/update_downloader.h"
#include "net/session/game_session.h"
#include "sample/server/practice_server.h"
#include "small_game.h"

namespace gamefiles {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

TEST(PatchTarget, LiesInsideAnArchiveOrNowhere) {
  struct Case {
    net::PatchFile File;
    std::string Path, Refusal;
  };
  // The archive's name gets its own spelling and the rest becomes lower case with forward slashes,
  // so "media\Interface" and "Bar.DDJ" give "Media/interface/bar.ddj". The last value of a file
  // says whether it lies in an archive: with false, even the folder "Media" is refused. The name
  // with a line break matters because the commit list has one "number path" pair to a line, and
  // this name would add a second pair.
  const Case cases[] = {
      {{1, "Bar.DDJ", "media\\Interface", 1, true}, "Media/interface/bar.ddj", ""},
      {{1, "SV.T", "Media.pk2\\", 1, true}, "Media/sv.t", ""},
      {{1, "a.txt", "", 1, true}, "", "not inside a pk2"},
      {{1, "a.txt", "Media", 1, false}, "", "not inside a pk2"},
      {{1, "a.txt", "Sounds\\x", 1, true}, "", "no pk2 at the start of the path"},
      {{1, "a.txt", "Media\\..\\..\\x", 1, true}, "", "an unsafe path"},
      {{1, "../a.txt", "Media", 1, true}, "", "an unsafe path"},
      {{1, "Media.pk2", "", 1, false}, "", "a whole pk2 is never written"},
      {{1, "a\n7 Media/b", "Media", 1, true}, "", "control characters in its name"},
  };
  for (const auto& [file, path, refusal] : cases) {
    const auto target = TargetOf(file);
    EXPECT_EQ(target.Path, path) << file.Name;
    EXPECT_EQ(target.Refusal, refusal) << file.Name;
  }
  // The game's program is not refused but marked as not for this client, whatever the case of its
  // letters.
  EXPECT_TRUE(TargetOf({1, "viz_client.EXE", "", 1, false}).ForOthers);
}

TEST(PatchFile, SaysWhatIsWrong) {
  const tests::TemporaryFolder folder;
  const auto text = engine::AsBytes("twelve bytes");
  const auto whole = PackPatchFile(text);
  // Returns the unpacked text or the message of the BadPatchFile, so a check below compares one
  // string either way. Another exception would escape and fail the test.
  const auto fault = [&](engine::Bytes packed) -> std::string {
    engine::WriteFile(folder / "packed", packed);
    try {
      UnpackPatchFile(folder / "packed", folder / "plain");
      return engine::ReadTextFile(folder / "plain");
    } catch (const BadPatchFile& error) {
      return error.what();
    }
  };
  // Changes one byte in a copy, so that the cases don't build on each other.
  const auto with = [&](std::size_t place, int value) {
    auto changed = whole;
    changed[place] = static_cast<std::byte>(value);
    return changed;
  };
  EXPECT_EQ(fault(whole), "twelve bytes");
  // The length takes 4 bytes, the zlib header 2 and the Adler-32 another 4, so 9 bytes can't hold
  // even an empty file.
  EXPECT_EQ(fault({whole.begin(), whole.begin() + 9}), "patch file: too short (9 bytes)");
  EXPECT_EQ(fault(with(4, 0x79)), "patch file: not a zlib stream (79 9C)");
  // Byte 0 is the low byte of the unpacked length, here 12. With 11 the stream holds more than
  // announced, and with 13 it ends one byte early.
  EXPECT_EQ(fault(with(0, 11)), "patch file: more than 11 bytes inside");
  EXPECT_EQ(fault(with(0, 13)), "patch file: 12 of 13 bytes unpacked");
  EXPECT_EQ(fault(with(whole.size() - 1, 0)), "patch file: Adler-32 does not match");
  // Byte 6 is the first after the zlib header. The low bits of 0xFF ask for block type 3, which
  // deflate reserves, so unpacking stops there.
  EXPECT_THAT(fault(with(6, 0xFF)), HasSubstr("patch file: packed data is damaged"));
}

class Update : public testing::Test {
 protected:
  Update() {
    // Port 0 lets the system choose a free port, which Demand then asks the server for.
    Scenario.Port = 0;
    Scenario.Crowd = 0;
    Scenario.Version = 236;
    Scenario.Update = (Folder / "update").string();
    // The names differ in length, so Noise gives each its own contents, and mixed-up files would
    // be noticed. They are written here because the servers start later, in the tests.
    for (const char* name : {"Media/Interface/A.ddj", "Media/b.txt", "Data/c.bsr"}) {
      const engine::Path file = engine::Path(Scenario.Update) / name;
      engine::MakeFolders(file.parent_path());
      engine::WriteFile(file, SmallGame::Noise(name, 1));
    }
  }
  // As the gateway tells it to a client that is too old.
  static net::PatchInfo Demand(const sample::PracticeServer& server) {
    net::GameSession session;
    std::optional<net::PatchInfo> demand;
    const auto heard = session.On<net::PatchInfo>([&](const auto& patch) { demand = patch; });
    session.ConnectGateway("127.0.0.1", server.Port());
    // Pumps the session until the demand has come, for 20,000 rounds of at least a millisecond. If
    // none comes, the result is an empty PatchInfo.
    for (int i = 0; i < 20'000 && !demand; ++i) {
      session.Pump();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return demand.value_or(net::PatchInfo());
  }
  // A new PatchFolder for each call, so the checks see what is on the disk and not what a
  // downloader remembers.
  PatchFolder Patch() const { return {Folder / "patch", {}}; }
  void ExpectInstalled() const {
    for (const char* name : {"Media/Interface/A.ddj", "Media/b.txt", "Data/c.bsr"})
      EXPECT_EQ(engine::ReadFileIfThere(Folder / ("patch/" + InstalledPath(name))),
                SmallGame::Noise(name, 1));
    EXPECT_EQ(Patch().LayersVersion(), 236u);
    EXPECT_FALSE(exists(Folder / "patch/.work"));
  }
  // Spells out what TargetOf does to these three names: just one has capitals below its archive's
  // folder.
  static std::string InstalledPath(const std::string& name) {
    return name == "Media/Interface/A.ddj" ? "Media/interface/a.ddj" : name;
  }

  tests::TemporaryFolder Folder;
  sample::Scenario Scenario;
  JobNotes Notes;
};

TEST_F(Update, FetchesWhatTheGatewayAsksFor) {
  const sample::PracticeServer server(Scenario);
  auto demand = Demand(server);
  ASSERT_EQ(demand.Files.size(), 4u);
  // A file that is not for this client. It is left out and not counted, so FilesDone stays at the
  // server's 4.
  demand.Files.push_back({9, "viz_client.exe", "", 10, false});
  UpdateDownloader downloader(Patch(), demand, "nowhere", Notes.Settings());
  ASSERT_EQ(RunToEnd(downloader), JobState::Done) << downloader.Progress().Error;
  EXPECT_EQ(downloader.Progress().FilesDone, 4);
  EXPECT_THAT(Notes.Text(), HasSubstr(", 1 left out"));
  ExpectInstalled();
}

TEST_F(Update, KeepsWhatCameForTheNextTry) {
  auto failing = Scenario;
  failing.Cut = {0xA004};
  net::PatchInfo demand;
  {
    const sample::PracticeServer server(failing);
    demand = Demand(server);
    UpdateDownloader downloader(Patch(), demand, "", Notes.Settings());
    EXPECT_EQ(RunToEnd(downloader), JobState::Failed);
    EXPECT_THAT(downloader.Progress().Error,
                testing::StartsWith("the download server closed the connection"));
    EXPECT_THAT(Notes.Text(), HasSubstr("patch FAILED: the download server closed"));
    // Seven waits lie between eight tries, as with the installer.
    EXPECT_EQ(Notes.Waits.size(), 7u);
  }
  const sample::PracticeServer server(Scenario);
  demand = Demand(server);
  auto refused = demand;
  refused.Files[2].Id = 77;  // unknown there: two files come, the third doesn't
  UpdateDownloader first(Patch(), refused, "", Notes.Settings());
  EXPECT_EQ(RunToEnd(first), JobState::Failed);
  EXPECT_THAT(first.Progress().Error, HasSubstr("refused file 77 (1)"));
  // Uses the true demand in the same patch folder. The files that came before the refusal are
  // taken from there, as the note about bytes already here shows.
  UpdateDownloader second(Patch(), demand, "", Notes.Settings());
  ASSERT_EQ(RunToEnd(second), JobState::Done) << second.Progress().Error;
  EXPECT_THAT(Notes.Text(), HasSubstr("bytes already here"));
  ExpectInstalled();
}

TEST_F(Update, FinishesACommitThatWasCutOff) {
  const sample::PracticeServer server(Scenario);
  const auto demand = Demand(server);
  // Another file stands where a folder has to be: the commit ends in its middle.
  engine::MakeFolders(Folder / "patch/Media");
  // The file blocks the folder that "Media/interface/a.ddj" needs. The download itself succeeds,
  // the commit fails, and commit.txt stays behind as the record of what is still to be moved.
  engine::WriteFile(Folder / "patch/Media/interface", {});
  UpdateDownloader downloader(Patch(), demand, "", Notes.Settings());
  ASSERT_EQ(RunToEnd(downloader), JobState::Failed);
  ASSERT_TRUE(exists(Folder / "patch/.work/commit.txt"));
  std::filesystem::remove(Folder / "patch/Media/interface");

  EXPECT_TRUE(Patch().FinishCommit());  // as the next start does
  ExpectInstalled();
  // The finished commit has removed its record, so a second call finds nothing to do.
  EXPECT_FALSE(Patch().FinishCommit());
  // The layers carry version 236. They stay when compared with 235 and go with 236, and the patch
  // folder goes with them.
  EXPECT_FALSE(Patch().RemoveIfStale(235));
  EXPECT_TRUE(Patch().RemoveIfStale(236));
  EXPECT_FALSE(exists(Folder / "patch"));
}

TEST_F(Update, TestsTheTargetsOfACommitAgain) {
  engine::MakeFolders(Folder / "patch/.work");
  engine::WriteFile(Folder / "patch/.work/1.file", {});
  // The paths climb out at once, climb out from inside an archive's folder, point into the work
  // folder, and start at the root. An absolute path matters because joining it to a folder with
  // "/" drops the folder.
  for (const char* path : {"../outside", "Media/../../outside", ".work/list.txt", "/tmp/outside"}) {
    engine::WriteFile(Folder / "patch/.work/commit.txt",
                      engine::AsBytes("version 236\n1 " + std::string(path) + "\n"));
    EXPECT_THROW(Patch().FinishCommit(), std::runtime_error) << path;
  }
  // The downloaded file is still in its place, so the refusal came before anything was moved.
  EXPECT_TRUE(exists(Folder / "patch/.work/1.file"));
}

}  // namespace
}  // namespace gamefiles
