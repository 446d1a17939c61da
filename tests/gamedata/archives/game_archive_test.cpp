/*
 * Checks how archives are stacked and how a plain folder can stand in for one. Files are written
 * to a PK2 archive and to two folders, each holding its layer's name as its text, so what is read
 * back tells which layer answered. LayeredArchive takes an upper and a lower archive, and the
 * lower one may itself be layered.
 */
#include "gamedata/archives/game_archive.h"

#include <gmock/gmock.h>

#include "engine/platform/files.h"
#include "sample/files/archive_writer.h"
#include "support/temporary_folder.h"

namespace gamedata {
namespace {

using engine::AsBytes;

// Gives "none" for a file that is not there, which keeps it apart from an empty one.
std::string Text(const GameArchive& archive, std::string_view path) {
  const auto bytes = archive.TryReadFile(path);
  return bytes ? std::string(engine::AsText(*bytes)) : "none";
}

TEST(GameArchives, UpperLayersHideTheSameFilesOfLowerOnes) {
  tests::TemporaryFolder folder;
  sample::ArchiveWriter writer;
  // "patched" is in all three layers, "repaired" in the lower two and "plain" only here, so each
  // layer has one name that it must answer.
  for (const char* name : {"patched", "repaired", "plain"}) writer.Add(name, "archive");
  writer.Write(folder / "Media.pk2");
  std::filesystem::create_directories(folder / "patch/Sub");
  std::filesystem::create_directories(folder / "repair");
  engine::WriteFile(folder / "patch/Patched", AsBytes("patch"));
  engine::WriteFile(folder / "patch/Sub/New.TXT", AsBytes("patch"));
  engine::WriteFile(folder / "repair/patched", AsBytes("repair"));
  engine::WriteFile(folder / "repair/repaired", AsBytes("repair"));

  const auto media = std::make_shared<Pk2Archive>(folder / "Media.pk2", FormatKeys());
  const auto repaired =
      std::make_shared<LayeredArchive>(std::make_shared<FolderArchive>(folder / "repair"), media);
  // The stack is patch over repair over Media.pk2. It goes by the name of its upper layer, without
  // the slash at the end of the path.
  const LayeredArchive all(std::make_shared<FolderArchive>(folder / "patch/"), repaired);

  EXPECT_EQ(all.Name(), "patch");
  EXPECT_EQ(media->Name(), "Media.pk2");
  EXPECT_EQ(Text(all, "patched"), "patch");
  EXPECT_EQ(Text(all, "repaired"), "repair");
  EXPECT_EQ(Text(all, "plain"), "archive");
  // Folders answer to any case and to backslashes too, though the file on disk is Sub/New.TXT.
  EXPECT_EQ(Text(all, "sub\\new.txt"), "patch");
  EXPECT_EQ(Text(all, "absent"), "none");
  EXPECT_TRUE(all.Exists("plain"));
  EXPECT_FALSE(all.Exists("absent"));
}

TEST(GameArchives, AFolderAnswersBelowItsPrefix) {
  tests::TemporaryFolder folder;
  engine::WriteFile(folder / "Texts.txt", AsBytes("own"));
  // The prefix is spelled with both kinds of slash and a capital letter, yet matches the plain
  // spelling. A path without it finds nothing, even if the file is in the folder.
  const FolderArchive archive(folder.Path(), "Server_dep\\textdata/");
  EXPECT_EQ(Text(archive, "server_dep/textdata/texts.txt"), "own");
  EXPECT_FALSE(archive.Exists("texts.txt"));
}

}  // namespace
}  // namespace gamedata
