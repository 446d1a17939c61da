/*
 * Checks ArchiveFile against PK2 archives that ArchiveWriter packs on the spot. The fixture writes
 * each archive to one path in a temporary folder and opens it from there. The tests go from
 * well-formed archives to odd entries, damaged bytes, wild positions, other keys and several
 * threads. Several expected numbers rest on the layout: a header of 256 bytes, then blocks of 2560
 * bytes with twenty entries each, then the bytes of the files.
 */
#include "gamedata/archives/archive_file.h"

#include <functional>
#include <gmock/gmock.h>
#include <thread>

#include "engine/platform/files.h"
#include "sample/files/archive_writer.h"
#include "support/temporary_folder.h"

namespace gamedata {
namespace {

using engine::AsBytes;
using engine::AsText;
using sample::ArchiveWriter;
using testing::ElementsAre;

class ArchiveFileTest : public testing::Test {
 protected:
  // Each call writes over the file of the one before, as they share path_. The keys serve only for
  // reading; the writer has to be given its own.
  ArchiveFile Open(const ArchiveWriter& writer, const FormatKeys& keys = {}) {
    writer.Write(path_);
    return ArchiveFile(path_, keys);
  }
  std::vector<std::string> Names(const ArchiveFile& archive, std::string_view folder) {
    std::vector<std::string> names;
    for (const ArchiveEntry& entry : archive.ListFolder(folder)) names.emplace_back(entry.Path);
    return names;
  }
  std::string Text(const ArchiveFile& archive, std::string_view path) {
    return std::string(AsText(archive.ReadFile(path)));
  }

  // Must stay before path_, whose initial value is made from it.
  tests::TemporaryFolder folder_;
  std::filesystem::path path_ = folder_ / "Media.pk2";
};

TEST_F(ArchiveFileTest, ReadsBackWhatWasPackedUnderAnySpellingOfItsPath) {
  ArchiveWriter writer;
  // 65 files need more than one block of twenty entries, so the reader has to follow the links
  // between blocks.
  for (int i = 0; i < 65; ++i) writer.Add("Icon/Item" + std::to_string(i), std::to_string(i * i));
  writer.Add("icon/sub/deep.ddj", "deep");
  writer.Add("fonts/\u00b1\u00c9.TTF", "letters");
  writer.Add("empty", "");
  const ArchiveFile archive = Open(writer);

  // 65 items, the deep file, the letters and the empty one make 68. The folders are icon, icon/sub
  // and fonts; the root is not counted, and "Icon" and "icon" are the same one.
  EXPECT_EQ(archive.FileCount(), 68);
  EXPECT_EQ(archive.FolderCount(), 3);
  EXPECT_THAT(Names(archive, ""), ElementsAre("icon", "fonts", "empty"));
  EXPECT_EQ(archive.ListFolder("ICON").size(), 66u);
  // Case, backslashes and a slash at either end make no difference, but the doubled slash further
  // down does. The item's text is 64 * 64.
  EXPECT_EQ(Text(archive, "\\Icon\\ITEM64/"), "4096");
  // The capital letter outside ASCII has to be folded as well.
  EXPECT_EQ(Text(archive, "fonts/\u00b1\u00e9.ttf"), "letters");
  EXPECT_EQ(Text(archive, "empty"), "");
  EXPECT_FALSE(archive.Exists("icon//item1"));
  EXPECT_TRUE(archive.Exists("icon/sub"));
  // A folder exists but has no bytes to read.
  EXPECT_FALSE(archive.TryReadFile("icon/sub"));
  EXPECT_EQ(ToText(*archive.FindEntry("icon/sub")), "icon/sub/");
  EXPECT_EQ(ToText(*archive.FindEntry("icon/sub/deep.ddj")), "icon/sub/deep.ddj (4 bytes)");
}

TEST_F(ArchiveFileTest, TakesTheOddEntriesOfOldArchives) {
  using Odd = ArchiveWriter::OddEntry;
  const auto file = [](std::string name, std::string_view text) {
    return Odd{.Name = std::move(name), .Bytes = {AsBytes(text).begin(), AsBytes(text).end()}};
  };
  ArchiveWriter writer;
  writer.AddOdd("", file("Twice.txt", "first"));
  writer.AddOdd("", file("tWICE.txt", "second"));
  writer.AddOdd("", file(".", "no name"));
  writer.AddOdd("", file(std::string(90, 'n'), "long"));
  // Four entries are in already, so these fifteen of an unknown kind take slots 4 to 18 and the
  // empty one lands in slot 19, the last of the block.
  for (int i = 4; i < 19; ++i) writer.AddOdd("", {.Kind = ArchiveEntryKind{7}});
  writer.AddOdd("", {.Kind = ArchiveEntryKind::Empty});  // the slot that links to the next block
  writer.AddOdd("", file("behind", "the empty slot"));
  // Position 256 is the root block itself, so following this folder would never end. It is listed,
  // but as empty.
  writer.AddOdd("", {.Kind = ArchiveEntryKind::Folder, .Name = "loop", .Position = 256});
  writer.AddOdd("", {.Kind = ArchiveEntryKind::Folder, .Name = "nowhere", .Position = -5});
  const ArchiveFile archive = Open(writer);

  // Of two names that differ only in case the first one wins, "." is dropped, and the name of 90
  // letters comes back with 81.
  EXPECT_THAT(Names(archive, ""),
              ElementsAre("twice.txt", std::string(81, 'n'), "behind", "loop", "nowhere"));
  EXPECT_EQ(Text(archive, "twice.txt"), "first");
  EXPECT_EQ(Text(archive, "behind"), "the empty slot");
  EXPECT_TRUE(archive.ListFolder("loop").empty());
}

TEST_F(ArchiveFileTest, SaysWhatIsWrongWithADamagedArchive) {
  const auto cut = [](std::size_t length) {
    return [length](engine::Bytes& bytes) { bytes.resize(length); };
  };
  // The lengths follow from the layout: the root block starts at 256, the block of folder a at 256
  // + 2560 = 2816, and the bytes of a/b at 256 + 2 * 2560 = 5376. Cutting at 5379 therefore leaves
  // 3 of its 5 bytes.
  const struct {
    const char* What;
    std::function<void(engine::Bytes&)> Damage;
    const char* Message;
  } cases[] = {
      {"nothing in it", cut(0), "Media.pk2 is not a PK2 archive"},
      {"half a header", cut(100), "Media.pk2 is not a PK2 archive"},
      {"another mark", [](auto& bytes) { bytes[7] = std::byte{'f'}; },
       "Media.pk2 is not a PK2 archive"},
      {"half a block", cut(2000), "Media.pk2: PK2 block outside file at 256 (wrong key?)"},
      {"no second folder", cut(2816), "Media.pk2: PK2 block outside file at 2816 (wrong key?)"},
      {"half a file", cut(256 + 2 * 2560 + 3), "Media.pk2 ends before a/b (5 bytes)"},
      {"an absent file", [](auto&) {}, "Not in Media.pk2: a/B/c"},
  };
  ArchiveWriter writer;
  writer.Add("a/b", "bytes");
  for (const auto& test : cases) {
    SCOPED_TRACE(test.What);
    engine::Bytes bytes = writer.Pack();
    test.Damage(bytes);
    engine::WriteFile(path_, bytes);
    // Opening and both reads share one try, so each case ends at the first step that fails. The
    // undamaged archive gets as far as the last read, whose message repeats the path as it was
    // asked for.
    try {
      const ArchiveFile archive(path_, FormatKeys());
      archive.ReadFile("a/b");
      archive.ReadFile("a/B/c");
      ADD_FAILURE() << "no error";
    } catch (const std::exception& error) {
      EXPECT_STREQ(error.what(), test.Message);
    }
  }
}

TEST_F(ArchiveFileTest, RefusesEntriesThatPointOutsideTheFile) {
  // The ends of the number range make position plus size overflow if they are simply added, and
  // 300 lies inside the file while its size reaches far beyond it.
  const struct {
    std::int64_t Position;
    std::uint32_t Size;
  } cases[] = {{-1, 1}, {INT64_MAX, 1}, {INT64_MAX - 3, UINT32_MAX}, {300, UINT32_MAX}, {5377, 1}};
  for (const auto& test : cases) {
    ArchiveWriter writer;
    writer.AddOdd("", {.Name = "odd", .Position = test.Position, .Size = test.Size});
    // Opening has to succeed; only reading the entry throws.
    const ArchiveFile archive = Open(writer);
    EXPECT_THROW(archive.ReadFile("odd"), std::runtime_error) << test.Position;
  }
}

TEST_F(ArchiveFileTest, OpensOnlyWithItsOwnKeys) {
  ArchiveWriter writer;
  writer.Add("a/b", "bytes");
  // The archive was written with the default keys, so another key must fail on opening, before any
  // file is read.
  EXPECT_THROW(Open(writer, {.ArchiveKey = "502735"}), std::runtime_error);

  const FormatKeys own{.ArchiveKey = "k",
                       .ArchiveBaseKey = "0123456789",
                       .KeyOperation = FormatKeys::Operation::Add};
  ArchiveWriter other(own);
  other.Add("a/b", "bytes");
  EXPECT_EQ(Text(Open(other, own), "a/b"), "bytes");
}

TEST_F(ArchiveFileTest, ServesSeveralThreadsAtOnce) {
  ArchiveWriter writer;
  // Lengths run from 0 to 49 * 97 = 4753 and the letters change with i, so bytes mixed up between
  // threads would show.
  for (int i = 0; i < 50; ++i)
    writer.Add("f" + std::to_string(i), std::string(i * 97, 'a' + i % 26));
  const ArchiveFile archive = Open(writer);
  // Declared after the archive: a jthread joins when it is destroyed, so all four are done before
  // the archive goes away.
  std::vector<std::jthread> threads;
  for (int t = 0; t < 4; ++t)
    threads.emplace_back([&] {
      for (int i = 0; i < 50; ++i)
        EXPECT_EQ(Text(archive, "f" + std::to_string(i)), std::string(i * 97, 'a' + i % 26));
    });
}

}  // namespace
}  // namespace gamedata
