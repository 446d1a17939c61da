/*
 * Damages an installed small game and checks how GameFilesRepairer mends it. The repairer compares
 * the files with the host's manifest and puts good copies into a layer folder beside the archives,
 * which is read before them. Where single files can't be had, it names whole archives, and those
 * names go on to a GameFilesInstaller that replaces them and removes their layers. What a run
 * leaves for the next one lies on the disk, so the tests often create a new repairer and read the
 * result as the game would.
 */
#include "gamedata/archives/game_archive.h"
#include "gamefiles/install/game_files_installer.h"
#include "gamefiles/repair/game_files_repairer.h"
#include "gamefiles/repair/repair_layer.h"
#include "small_game.h"

namespace gamefiles {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class Repair : public testing::Test {
 protected:
  Repair() { Game.CopyOriginal(); }

  // Creates a new repairer for each call, so a second call can know about the first one's work
  // only from the disk.
  GameFilesRepairer::Result RepairFiles() {
    GameFilesRepairer repairer({Game.Root(), Game.RepairRoot(), {}}, Game.Host.Address(),
                               Notes.Settings());
    EXPECT_EQ(RunToEnd(repairer), JobState::Done) << repairer.Progress().Error;
    return repairer.Found();
  }
  // Passes the repairer's finding on to an installer that also knows the repair folder. With this
  // order Start runs through to the end and does not stop at WaitingForGo.
  JobState FetchWhole(const GameFilesRepairer::Result& found) {
    GameFilesInstaller installer(
        {Game.Root(), Game.Host.Address(), Game.RepairRoot(), true, found.WholeArchives},
        Notes.Settings());
    return RunToEnd(installer);
  }
  // What the game would read.
  engine::Bytes Read(std::string_view archive, std::size_t file) const {
    // SmallGame packs its files under "Folder/", but the layer's paths are in lower case.
    const auto path = "folder/" + SmallGame::FileName(file);
    const auto layer = Game.RepairRoot() / archive;
    // A mended copy wins over the archive. A file that the layer lacks falls through to the pk2,
    // and one that neither has comes back empty, which no expected noise equals.
    if (is_directory(layer))
      if (auto mended = gamedata::FolderArchive(layer).TryReadFile(path)) return *mended;
    return gamedata::Pk2Archive(Game.Root() / ArchiveFileName(archive), {})
        .TryReadFile(path)
        .value_or(engine::Bytes());
  }

  SmallGame Game;
  JobNotes Notes;
};

TEST_F(Repair, FetchesTheOneDamagedFile) {
  Game.Damage("Media", 2);
  ASSERT_NE(Read("Media", 2), SmallGame::Noise("Media", 2));
  const auto found = RepairFiles();
  EXPECT_EQ(found.FilesFetched, 1);
  EXPECT_THAT(found.WholeArchives, ElementsAre());
  EXPECT_THAT(Game.Host.TakeServed().Requests,
              ElementsAre("manifest.txt", "files/Media/folder/file 2.ddj"));
  EXPECT_EQ(Read("Media", 2), SmallGame::Noise("Media", 2));

  // The mended copy counts from now on, and is checked itself.
  EXPECT_EQ(RepairFiles().FilesFetched, 0);
  const auto mended = Game.RepairRoot() / "Media/folder/file 2.ddj";
  // Spoils the mended copy but keeps its length of 20,000 bytes, so a check of sizes would miss
  // it.
  engine::WriteFile(mended, engine::Bytes(SmallGame::FileSize));
  EXPECT_EQ(RepairFiles().FilesFetched, 1);
  EXPECT_EQ(Read("Media", 2), SmallGame::Noise("Media", 2));
}

TEST_F(Repair, NeedsRoomOnTheDisk) {
  // Exactly the reserve is free, which leaves nothing for a download. That is enough while nothing
  // is damaged. One damaged file then needs 20,000 bytes more, and adding just these lets the same
  // repairer finish.
  std::uint64_t free = SpareDiskSpace;
  GameFilesRepairer repairer({Game.Root(), Game.RepairRoot(), {}}, Game.Host.Address(),
                             Notes.Settings(), [&](const engine::Path&) { return free; });
  EXPECT_EQ(RunToEnd(repairer), JobState::Done) << "nothing is damaged";
  Game.Damage("Media", 2);
  EXPECT_EQ(RunToEnd(repairer), JobState::NoSpace);
  EXPECT_EQ(repairer.Progress().BytesNeeded, SmallGame::FileSize);
  free += SmallGame::FileSize;
  EXPECT_EQ(RunToEnd(repairer), JobState::Done);
}

TEST_F(Repair, TriesAgainWhenAFileComesDamaged) {
  Game.Damage("Map", 0);
  // The fault hits byte 15,000, which the 20,000 bytes of a game file reach and the manifest does
  // not. So the first copy of the file fails its check, and the second comes whole after one wait.
  Game.Host.SetFaults({.SpoilAt = 15'000});
  // The manifest is shorter than that.
  ASSERT_LT(file_size(Game.HostFolder() / "manifest.txt"), 15'000u);
  EXPECT_EQ(RepairFiles().FilesFetched, 1);
  EXPECT_EQ(Read("Map", 0), SmallGame::Noise("Map", 0));
  EXPECT_THAT(Notes.Text(), HasSubstr("the manifest says"));
  EXPECT_THAT(Notes.Waits, ElementsAre(1));
}

TEST_F(Repair, FetchesArchivesWholeWhenTheirFilesAreNotThere) {
  Game.Damage("Media", 1);
  Game.Damage("Data", 1);
  const auto lost = Game.Root() / "Map.pk2";
  auto bytes = engine::ReadFile(lost);
  // Overwrites the start of the Map archive itself, where Damage would change one byte of a file
  // inside. Single files can't mend this.
  std::fill_n(bytes.begin(), 256, std::byte{7});
  engine::WriteFile(lost, bytes);
  RepairFiles();
  EXPECT_TRUE(exists(Game.RepairRoot() / "Media"));

  // From here on the host has a manifest and whole archives but no single files, so new damage to
  // Media can't be mended in the layer.
  std::filesystem::remove_all(Game.HostFolder() / "files");
  Game.Damage("Media", 3);
  const auto found = RepairFiles();
  // Data is not in the list although its archive is still damaged: the copy mended by the first
  // repair makes up for it.
  EXPECT_THAT(found.WholeArchives, ElementsAre("Map", "Media"));
  // The mended files stay until the new archive stands.
  Game.Host.SetFaults({.Status = 500});
  EXPECT_EQ(FetchWhole(found), JobState::Failed);
  EXPECT_EQ(Read("Media", 1), SmallGame::Noise("Media", 1));
  Game.Host.SetFaults({});
  EXPECT_EQ(FetchWhole(found), JobState::Done);
  // Once the new Media archive stands, its layer has to go. The reads below then come from the
  // archive, while Data still gets its file 1 from its own layer.
  EXPECT_FALSE(exists(Game.RepairRoot() / "Media"));
  EXPECT_EQ(Read("Media", 1), SmallGame::Noise("Media", 1));
  EXPECT_EQ(Read("Media", 3), SmallGame::Noise("Media", 3));
  EXPECT_EQ(Read("Data", 1), SmallGame::Noise("Data", 1));
}

TEST_F(Repair, DoesWithoutAManifestOnlyWhenThereIsNone) {
  GameFilesRepairer repairer({Game.Root(), Game.RepairRoot(), {}}, Game.Host.Address(),
                             Notes.Settings());
  // An error of 500 says nothing about whether a manifest exists, so the repair fails. The 404
  // below does say it, and the repair ends without one.
  Game.Host.SetFaults({.Status = 500});
  EXPECT_EQ(RunToEnd(repairer), JobState::Failed);
  EXPECT_THAT(repairer.Progress().Error, HasSubstr("manifest.txt: the host answered 500"));

  Game.Host.SetFaults({.Status = 404});
  ASSERT_EQ(RunToEnd(repairer), JobState::Done);
  EXPECT_FALSE(repairer.Found().HasManifest);

  Game.Host.SetFaults({});
  // An answer that is no manifest leaves nothing to compare single files with, so the repairer
  // names archives instead.
  engine::WriteFile(Game.HostFolder() / "manifest.txt", engine::AsBytes("<html>"));
  Game.Damage("Media", 0);
  ASSERT_EQ(RunToEnd(repairer), JobState::Done);
  // These are more names than SmallGame has archives. The installer still downloads just Media,
  // because Data and Map already match the list.
  EXPECT_EQ(repairer.Found().WholeArchives.size(), 5u);
  Game.Host.TakeServed();
  EXPECT_EQ(FetchWhole(repairer.Found()), JobState::Done);
  EXPECT_THAT(Game.Host.TakeServed().Requests, ElementsAre("gamefiles.txt", "Media.pk2.gz"));
  EXPECT_TRUE(Game.IsInstalled());
}

TEST_F(Repair, DropsMendedFilesOfAnOlderArchive) {
  Game.Damage("Media", 2);
  RepairFiles();
  EXPECT_THAT(RemoveStaleRepairLayers(Game.RepairRoot(), Game.Root()), ElementsAre());
  // One byte more makes Media.pk2 another archive than the one the layer was made for, so the
  // mended files must no longer hide what it holds.
  engine::AppendToFile(Game.Root() / "Media.pk2", engine::Bytes(1));
  EXPECT_THAT(RemoveStaleRepairLayers(Game.RepairRoot(), Game.Root()), ElementsAre("Media"));
  EXPECT_FALSE(exists(Game.RepairRoot() / "Media"));
}

}  // namespace
}  // namespace gamefiles
