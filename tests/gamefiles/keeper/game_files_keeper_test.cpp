/*
 * Plays the install, repair and update of game files from end to end against a local host. The
 * fixture packs a tiny game, lets the host serve it and steps session, store and keeper together,
 * because a press only starts work that later frames finish. A test therefore presses an action,
 * waits for a screen or for the idle state, and then looks at the store or at the files on disk.
 * The folder in use is shared: the keeper sets it through a callback, and the store gets it back
 * through its places.
 */
#include "gamefiles/keeper/game_files_keeper.h"

#include <gmock/gmock.h>

#include "engine/phone/scripted_phone.h"
#include "engine/text/text_engine.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/version_file.h"
#include "gamefiles/lists/archive_names.h"
#include "gamefiles/local/local_game_files_server.h"
#include "net/session/game_session.h"
#include "sample/files/archive_writer.h"
#include "sample/files/paint/canvas.h"
#include "sample/files/paint/picture_file.h"
#include "sample/host/host_tree.h"
#include "sample/server/practice_server.h"
#include "support/screen_test.h"
#include "support/smallest_game.h"
#include "support/temporary_folder.h"
#include "support/until.h"

namespace gamefiles {
namespace {

using gamedata::StoreState;

constexpr const char* Icon = "icon/sword.ddj";

// The same colour gives the same bytes each time. The tests lean on that when they compare a file
// read back with a fresh picture, and when they look for the picture inside the archive.
engine::Bytes PictureOf(sample::Colour colour) {
  sample::Canvas canvas(32, 32, 1);
  canvas.Fill(sample::Outline::Box(0, 0, 32, 32), colour);
  return sample::PictureFile(canvas);
}

// The whole way: host, practice server, store and session, with frames that tick them.
class KeeperTest : public tests::ScreenTest {
 protected:
  using Path = engine::Path;

  // The host tree is made from the game folder, so both archives must be written before
  // WriteHostTree runs. Media carries version 235, one less than the practice server's 236 in the
  // update test.
  KeeperTest() : tests::ScreenTest(64, 64) {
    engine::MakeFolders(Folder / "game");
    auto media = tests::SmallestMedia();
    media.Add(gamedata::VersionFilePath, gamedata::EncodeVersionFile(235, {}));
    media.Add(Icon, PictureOf(sample::Rgb(0xff0000)));
    media.Write(Folder / "game/Media.pk2");
    sample::ArchiveWriter().Write(Folder / "game/Data.pk2");
    sample::WriteHostTree(Folder / "game", Folder / "host");
    Keeper.HostAddress = Host.Address();
    Keeper.OnSession(Session);
  }

  // One frame pumps the session, then ticks the store, then the keeper, whose clock moves on by
  // 0.1 each time. The fixture steps them nowhere else, so a check straight after a press sees
  // what the press itself did.
  bool Until(const std::function<bool()>& come) {
    return tests::Until(come, [this] {
      Session.Pump();
      Store.Tick();
      Keeper.Tick(Now += 0.1);
    });
  }
  // Being allowed to connect isn't enough: the store may still be loading, or be Ready with the
  // old files while it reloads, so all three are asked for.
  bool UntilIdle() {
    return Until([&] {
      return Keeper.MayConnect() && Store.State() == StoreState::Ready && !Store.IsReloading();
    });
  }
  // The first button to appear stands for the question before the download. The comma drops
  // whatever Press gives back, so the result is that of UntilIdle.
  bool InstallAll() {
    return Keeper.StartGameFilesInstall() &&
           Until([&] { return !Keeper.Screen().Buttons.empty(); }) &&
           (Keeper.Press(FilesAction::Download), UntilIdle());
  }
  Path Persistent() const { return Folder / "persistent"; }
  // Worked out anew at each call, so a folder that the keeper sets through UseFolder counts from
  // the next call on.
  gamedata::GamePlaces Places() const {
    return {.Candidates = {Used, Persistent()},
            .Patch = Persistent() / "patch",
            .Repair = Persistent() / "repair"};
  }

  // Declared first because members below build their paths from it; it is also destroyed last,
  // after the host and the store.
  tests::TemporaryFolder Folder;
  Path Used = "/nowhere";
  double Now = 0;
  LocalGameFilesServer Host{Folder / "host"};
  engine::ScriptedPhone Phone{
      engine::PhoneFolders{Persistent(), Folder / "cache", Folder / "app", Folder / "temporary"}};
  engine::TextEngine Texts;
  gamedata::GameDataContext Store{
      {.Places = [this] { return Places(); },
       .CheckLayers = [](const auto& places, const auto& folder,
                         auto version) { CheckLayers(places, folder, version, {}); }},
      Texts};
  net::GameSession Session;
  GameFilesKeeper Keeper{{.Store = Store,
                          .Phone = Phone,
                          .Places = [this] { return Places(); },
                          .UseFolder = [this](const Path& folder) { Used = folder; }}};
};

TEST_F(KeeperTest, InstallsOnceThePlayerAgrees) {
  ASSERT_TRUE(Keeper.StartGameFilesInstall());
  ASSERT_TRUE(Until([&] { return Keeper.Screen().Shows == FilesScreen::Look::Question; }));
  EXPECT_FALSE(Keeper.MayConnect());
  Keeper.Press(FilesAction::Cancel);
  EXPECT_EQ(Keeper.Screen().Shows, FilesScreen::Look::Nothing);

  ASSERT_TRUE(Keeper.StartGameFilesInstall()) << "he may have thought better of it";
  ASSERT_TRUE(Until([&] { return Keeper.Screen().Shows == FilesScreen::Look::Question; }));
  Keeper.Press(FilesAction::Download);
  ASSERT_TRUE(UntilIdle());
  EXPECT_EQ(Keeper.Screen().Shows, FilesScreen::Look::Nothing);
  EXPECT_TRUE(Store.Textures().InterfaceTexture(Icon));
  EXPECT_FALSE(Keeper.StartGameFilesInstall());
}

TEST_F(KeeperTest, GoesOnByItselfWhenTheNetworkIsBack) {
  Host.SetFaults({.Status = 503});
  Phone.Answers.Network = engine::NetworkKind::None;
  ASSERT_TRUE(Keeper.StartGameFilesInstall());
  ASSERT_TRUE(Until([&] { return !Keeper.Screen().Buttons.empty(); }));
  ASSERT_EQ(Keeper.Screen().Buttons[0].Action, FilesAction::TryAgain);
  // True at its fourth call: a few frames pass with host and network still down before both come
  // back.
  Until([frames = 0]() mutable { return ++frames > 3; });
  Host.SetFaults({});
  Phone.Answers.Network = engine::NetworkKind::Local;
  // Still a question to the player: he hasn't agreed to the download yet.
  EXPECT_TRUE(Until([&] {
    const auto screen = Keeper.Screen();
    return !screen.Buttons.empty() && screen.Buttons[0].Action == FilesAction::Download;
  }));
}

TEST_F(KeeperTest, BringsADamagedPictureBackWithoutARestart) {
  ASSERT_TRUE(InstallAll());
  // The picture's head, where it lies in the archive.
  const auto file = Persistent() / "Media.pk2";
  // Kept to be put back after the write: size and date are then as before, and only the content
  // tells of the damage.
  const auto written = last_write_time(file);
  auto bytes = engine::ReadFile(file);
  const auto picture = PictureOf(sample::Rgb(0xff0000));
  std::fill_n(std::search(bytes.begin(), bytes.end(), picture.begin(), picture.end()), 64,
              std::byte{0});
  engine::WriteFile(file, bytes);
  last_write_time(file, written);
  Store.ReloadAfterPatch(Store.Language());
  ASSERT_TRUE(UntilIdle());
  ASSERT_FALSE(Store.Textures().InterfaceTexture(Icon));

  // Empties the record of the install's requests, so the list checked below holds the repair's
  // alone.
  Host.TakeServed();
  Keeper.AskForRepair();
  Keeper.Press(FilesAction::Repair);
  EXPECT_FALSE(Keeper.MayConnect());
  ASSERT_TRUE(UntilIdle());
  // The manifest is enough to find the one file that differs, and just that one is fetched, not
  // the archive.
  EXPECT_THAT(Host.TakeServed().Requests,
              testing::ElementsAre("manifest.txt", "files/Media/icon/sword.ddj"));
  EXPECT_TRUE(Store.Textures().InterfaceTexture(Icon));

  // Without single files the archive is fetched whole, under the same store.
  std::filesystem::remove(Folder / "host/manifest.txt");
  Keeper.AskForRepair();
  Keeper.Press(FilesAction::Repair);
  ASSERT_TRUE(UntilIdle());
  EXPECT_FALSE(exists(Persistent() / "repair/Media"));
  EXPECT_EQ(engine::ReadFile(file), engine::ReadFile(Folder / "game/Media.pk2"));
  EXPECT_TRUE(Store.Textures().InterfaceTexture(Icon));
}

TEST_F(KeeperTest, ARepairThatIsCalledOffKeepsNobodyOut) {
  ASSERT_TRUE(InstallAll());
  std::filesystem::remove(Folder / "host/manifest.txt");
  auto bytes = engine::ReadFile(Persistent() / "Media.pk2");
  bytes.push_back(std::byte{0});  // another one than the host's, and as good
  engine::WriteFile(Persistent() / "Media.pk2", bytes);
  // At 100 bytes a second the download lasts long enough to be met halfway and called off.
  Host.SetFaults({.BytesPerSecond = 100});
  Keeper.AskForRepair();
  Keeper.Press(FilesAction::Repair);
  ASSERT_TRUE(Until([&] { return Keeper.Screen().At == FilesScreen::Step::Download; }));
  Keeper.Press(FilesAction::Cancel);
  EXPECT_FALSE(Keeper.StartGameFilesInstall()) << "as the next start does";
  EXPECT_TRUE(UntilIdle());
}

TEST_F(KeeperTest, AnInstallThatStoppedBehindMediaGoesOnWithTheNextTry) {
  sample::ArchiveWriter().Write(Folder / "game/Music.pk2");
  // Written again because the constructor's tree knows no Music. The packed file is then moved
  // away, so the host lists an archive that it can't hand out.
  sample::WriteHostTree(Folder / "game", Folder / "host");
  std::filesystem::rename(Folder / "host/Music.pk2.gz", Folder / "host/away");
  ASSERT_TRUE(Keeper.StartGameFilesInstall());
  const auto asks = [&](FilesAction action) {
    return Until([&] {
      const auto screen = Keeper.Screen();
      return !screen.Buttons.empty() && screen.Buttons[0].Action == action;
    });
  };
  ASSERT_TRUE(asks(FilesAction::Download));
  Keeper.Press(FilesAction::Download);
  ASSERT_TRUE(asks(FilesAction::TryAgain));
  ASSERT_TRUE(exists(Persistent() / "Media.pk2"));
  Keeper.Press(FilesAction::Cancel);
  EXPECT_EQ(Store.State(), StoreState::NotLoaded) << "half a game is none";

  std::filesystem::rename(Folder / "host/away", Folder / "host/Music.pk2.gz");
  ASSERT_TRUE(Keeper.StartGameFilesInstall());
  ASSERT_TRUE(asks(FilesAction::Download));
  Keeper.Press(FilesAction::Download);
  ASSERT_TRUE(UntilIdle());
  EXPECT_TRUE(Store.Music());
}

TEST_F(KeeperTest, ADamagedIndexIsMended) {
  ASSERT_TRUE(InstallAll());
  EXPECT_TRUE(Keeper.MayRepair());
  auto bytes = engine::ReadFile(Persistent() / "Media.pk2");
  // Cut to 300 bytes, the archive can't be loaded at all, unlike the one with a single damaged
  // picture; the store fails and names the file.
  bytes.resize(300);
  engine::WriteFile(Persistent() / "Media.pk2", bytes);
  Store.Unload();
  Store.BeginLoad(Store.Language());
  ASSERT_TRUE(Until([&] { return Store.State() == StoreState::Failed; }));
  EXPECT_THAT(Store.Status(), testing::HasSubstr("Media.pk2"));
  Keeper.AskForRepair();
  Keeper.Press(FilesAction::Repair);
  ASSERT_TRUE(UntilIdle());
  EXPECT_EQ(engine::ReadFile(Persistent() / "Media.pk2"),
            engine::ReadFile(Folder / "game/Media.pk2"));
}

TEST_F(KeeperTest, LeavesForeignFilesAlone) {
  engine::MakeFolders(Folder / "copied");
  std::filesystem::copy_file(Folder / "game/Media.pk2", Folder / "copied/Media.pk2");
  // Set by hand, not by the keeper. This folder isn't the persistent one that it installs to, so
  // it neither installs nor repairs here and offers a single button.
  Used = Folder / "copied";
  EXPECT_FALSE(Keeper.StartGameFilesInstall());
  Keeper.AskForRepair();
  Keeper.Press(FilesAction::Repair);
  EXPECT_FALSE(Keeper.MayRepair());
  EXPECT_EQ(Keeper.Screen().Buttons.size(), 1u);
  Keeper.Press(FilesAction::Cancel);
  EXPECT_TRUE(Keeper.MayConnect());
}

TEST_F(KeeperTest, UpdatesAndConnectsWithTheNewVersion) {
  ASSERT_TRUE(InstallAll());
  engine::MakeFolders(Folder / "update/Media/icon");
  engine::WriteFile(Folder / "update/Media" / Icon, PictureOf(sample::Rgb(0x0000ff)));
  sample::Scenario scenario;
  scenario.Port = 0;
  scenario.Crowd = 0;
  scenario.Version = 236;
  scenario.Update = (Folder / "update").string();
  const sample::PracticeServer server(scenario);
  // Reads the version from the files the store holds now, not from a constant. So the same
  // function serves for the first connect, which gives 235, and after the update, when it gives
  // 236.
  const auto connect = [&] {
    const auto version = Store.Media()->TryReadFile(gamedata::VersionFilePath);
    Session.Settings.ClientVersion = gamedata::ClientVersion({}, version, {});
    Session.ConnectGateway("127.0.0.1", server.Port());
  };
  const auto updated = Keeper.Updated.Subscribe(connect);
  const auto generation = Store.Generation();
  connect();
  ASSERT_TRUE(Until([&] { return Session.State() == net::SessionState::ReadyToLogin; }));
  EXPECT_EQ(Session.Settings.ClientVersion, 236u);
  EXPECT_GT(Store.Generation(), generation);
  const auto held = Store.Media()->TryReadFile(Icon);
  EXPECT_EQ(held, PictureOf(sample::Rgb(0x0000ff)));

  // A repair takes the update away, and it comes again.
  const auto again = Keeper.Repaired.Subscribe(connect);
  Keeper.AskForRepair();
  Keeper.Press(FilesAction::Repair);
  ASSERT_TRUE(Until([&] { return Session.State() == net::SessionState::ReadyToLogin; }));
  EXPECT_EQ(Session.Settings.ClientVersion, 236u);
}

}  // namespace
}  // namespace gamefiles
