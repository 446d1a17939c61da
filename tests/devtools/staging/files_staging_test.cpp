/*
 * Runs the whole client on a small game archive and lets it install or update from plain folders,
 * with faults staged on the way. The constructor writes the archive before each test, and each
 * test then starts its own client on a folder of that tree. Results are read from the files
 * written, the log, the error line and the session's state.
 */
#include "devtools/staging/files_staging.h"

#include <gmock/gmock.h>

#include "devtools/dev_tools.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/version_file.h"
#include "gamefiles/keeper/game_files_keeper.h"
#include "login/error_line.h"
#include "sample/host/host_tree.h"
#include "support/app_tester.h"
#include "support/smallest_game.h"

namespace devtools {
namespace {

using testing::Contains;
using testing::HasSubstr;

// The whole client, with nothing but folders of this machine.
class FilesStagingTest : public testing::Test {
 protected:
  // The version written here is 235, and the update test rests on it: one update on top makes the
  // 236 that it expects in the message and in the session's settings.
  FilesStagingTest() {
    auto media = tests::SmallestMedia(300'000);
    media.Add(gamedata::VersionFilePath, gamedata::EncodeVersionFile(235, {}));
    engine::MakeFolders(Folder / "game");
    media.Write(Folder / "game/Media.pk2");
  }
  // All three must hold in the same step: a keeper that lets the client connect, no reload under
  // way, and a store that is Ready.
  static bool AllRead(tests::AppTester& tester) {
    return tester.Until([&] {
      const auto& data = tester.Get<gamedata::GameDataContext>();
      return tester.Get<gamefiles::GameFilesKeeper>().MayConnect() && !data.IsReloading() &&
             data.State() == gamedata::StoreState::Ready;
    });
  }
  tests::TemporaryFolder Folder;
};

TEST_F(FilesStagingTest, InstallsFromAFolderInSpiteOfEveryFault) {
  sample::WriteHostTree(Folder / "game", Folder / "host", {.ChunkSize = 65'536});
  tests::AppTester tester({"-fakeinstall", Folder / "host", "-fakeinstallspoil", "150000",
                           "-fakeinstalllose", "20000", "-fakeinstallspeed", "soon"},
                          JoinDevTools, engine::ScreenKind::WhenRead);
  tester.Start();
  auto& files = tester.Get<gamefiles::GameFilesKeeper>();
  // Download can be pressed only once the keeper's screen shows buttons, so the test waits for
  // them first.
  ASSERT_TRUE(tester.Until([&] { return !files.Screen().Buttons.empty(); }));
  files.Press(gamefiles::FilesAction::Download);
  ASSERT_TRUE(AllRead(tester));
  // Equal bytes show that neither the spoiled chunk nor the lost connection left a trace in what
  // was installed.
  EXPECT_EQ(engine::ReadFile(tester.Folder() / "fakeinstall/Media.pk2"),
            engine::ReadFile(Folder / "game/Media.pk2"));
  // Byte 150000 lies in chunk 150000 / 65536 = 2, counted from zero, which spans 2 * 65536 =
  // 131072 to 196607. Another ChunkSize above would change this line.
  EXPECT_THAT(tester.Log(),
              Contains(HasSubstr("chunk 2 of Media (bytes 131072..196607) came wrong")));
  EXPECT_THAT(tester.Log(), Contains(HasSubstr("Media: the connection ended at 20000")));
}

TEST_F(FilesStagingTest, UpdatesFromAFolderInPlaceOfTheVersionCheck) {
  engine::MakeFolders(Folder / "update/Media/config");
  engine::WriteFile(Folder / "update/Media/config/new.txt", engine::AsBytes("new"));
  tests::AppTester tester(
      {"-pk2dir", Folder / "game", "-fakepatch", Folder / "update", "-startcheck"}, JoinDevTools,
      engine::ScreenKind::WhenRead);
  tester.Start();
  auto& errors = tester.Get<login::ErrorLine>();
  // The error line carries good news as well as bad, so the test waits for whatever text comes
  // first and then compares it whole.
  ASSERT_TRUE(tester.Until([&] { return !errors.ErrorText.empty(); }));
  EXPECT_EQ(errors.ErrorText,
            "Updated to version 236 (offline -fakepatch; -clearpatch undoes it).");
  EXPECT_EQ(tester.Get<gamedata::GameDataContext>().Media()->TryReadFile("config/new.txt"),
            engine::Bytes({std::byte{'n'}, std::byte{'e'}, std::byte{'w'}}));
  // Still disconnected in spite of -startcheck: the folder stood in for the server that would have
  // been asked.
  EXPECT_EQ(tester.Session().State(), net::SessionState::Disconnected);
  EXPECT_EQ(tester.Session().Settings.ClientVersion, 236u);
}

TEST_F(FilesStagingTest, SaysWhichFolderOfAnUpdateIsMissing) {
  tests::AppTester tester({"-pk2dir", Folder / "game", "-fakepatch", "/nowhere"}, JoinDevTools,
                          engine::ScreenKind::WhenRead);
  tester.Start();
  auto& errors = tester.Get<login::ErrorLine>();
  ASSERT_TRUE(tester.Until([&] { return !errors.ErrorText.empty(); }));
  EXPECT_EQ(errors.ErrorText, "-fakepatch: no folder /nowhere");
}

}  // namespace
}  // namespace devtools
