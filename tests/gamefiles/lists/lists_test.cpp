/*
 * Checks the parsers of two text lists, one of whole archives and one of single files for repair.
 * For each, a good text that is read and written again must come back unchanged, and a table pairs
 * broken texts with the exact message. The tables go through FaultOf, which turns a thrown
 * ListError into text, so a new rule needs just a new row.
 */
#include <gmock/gmock.h>

#include "gamefiles/lists/game_files_list.h"
#include "gamefiles/lists/list_fields.h"
#include "gamefiles/lists/repair_manifest.h"

namespace gamefiles {
namespace {

const std::string D(64, 'a');  // a digest

struct Case {
  std::string Text, Message;
};

// Gives "none" when the text is accepted, so a broken text that slips through shows up as a
// mismatch. Exceptions of other kinds aren't caught and fail the test.
template <class List>
std::string FaultOf(const std::string& text) {
  try {
    List::Parse(text);
    return "none";
  } catch (const ListError& fault) {
    return fault.what();
  }
}

TEST(GameFilesList, IsWrittenAsItWasRead) {
  const std::string plain =
      "# Tornvale game files\nformat 1\nversion 3\npk2 Media 10 " + D + " 20 " + D + "\n";
  EXPECT_EQ(GameFilesList::Parse(plain).Write(), plain);
  // 8202 bytes in pieces of 1024 make eight full ones and a ninth of 10 bytes. A chunks line opens
  // with the number of its first piece and is written with eight digests at most here, so the
  // ninth gets a line of its own that begins with 8.
  std::string chunked = "# Nine pieces\nformat 2\nversion 3\nchunk 1024\npk2 Map 8202 " + D +
                        " 9000 " + D + "\nchunks Map 0";
  for (int i = 0; i < 8; ++i) chunked += " " + D;
  chunked += "\nchunks Map 8 " + D + "\n";
  const auto list = GameFilesList::Parse(chunked);
  EXPECT_EQ(list.Write(), chunked);
  EXPECT_EQ(list.Find("MAP")->ChunkDigests.size(), 9u);
  // Windows line ends, a missing last line end and a name in other case with its suffix are all
  // taken; the name is kept as Media.
  EXPECT_EQ(GameFilesList::Parse("format 1\r\nversion 1\r\npk2 media.PK2 1 " + D + " 1 " + D)
                .Entries[0]
                .Name,
            "Media");
}

TEST(GameFilesList, SaysWhatIsWrong) {
  // 3082 bytes in chunks of 1024 are three full ones and 10 bytes over, so four digests are due:
  // the cases with three and with five miss on either side.
  const std::string pk2 = "pk2 Media 3082 " + D + " 5 " + D + "\n";
  const std::string head = "format 2\nversion 1\nchunk 1024\n";
  const std::string line = "game files list line ";
  const Case cases[] = {
      {"", "game files list: no format line"},
      {"format 1\n" + pk2, "game files list: no version line"},
      {"format 1\nversion 1\n", "game files list: no pk2 line"},
      {"formats 1", line + "1: unknown line 'formats 1'"},
      {"format 3", line + "1: unknown format 3"},
      {"format 1 2", line + "1: format takes one value"},
      {"version -1", line + "1: '-1' is not a number"},
      {"format 1\nchunk 1024", line + "2: format 2 gives the chunk size before the pk2 lines"},
      {"format 2\nchunk 1023", line + "2: a chunk of 1023 bytes"},
      {head + pk2 + "chunk 1024", line + "5: chunk comes once, before the pk2 lines"},
      {"pk2 Media 1 2", line + "1: a pk2 line has 6 fields"},
      {"pk2 Sounds 1 " + D + " 1 " + D, line + "1: 'Sounds' is not one of the five PK2s"},
      {"pk2 Media 1 " + D + "b 1 " + D, line + "1: '" + D + "b' is not a sha256"},
      {"pk2 Media -5 " + D + " 1 " + D, line + "1: '-5' is not a number"},
      {"pk2 Media 9223372036854775807 " + D + " 1 " + D, line + "1: sizes beyond all measure"},
      {"format 1\n" + pk2 + pk2, line + "3: Media listed twice"},
      {head + "chunks Media 0 " + D, line + "4: chunks of 'Media' before its pk2 line"},
      {head + pk2 + "chunks Media 8 " + D, line + "5: chunks of Media out of order"},
      {head + pk2 + "chunks Media 0 " + D + " " + D + " " + D,
       "game files list: Media has 3 chunks, not 4"},
      {head + pk2 + "chunks Media 0 " + D + " " + D + " " + D + " " + D + " " + D,
       line + "5: more chunks than Media has"},
  };
  for (const auto& [text, message] : cases) EXPECT_EQ(FaultOf<GameFilesList>(text), message);
}

TEST(RepairManifest, IsWrittenAsItWasRead) {
  // The file lines add up to the zip line: count 2, and 3 + 4 = 7 bytes. The name comes last on
  // its line, so it may hold a blank.
  const std::string text = "# Ostmarrow game files (gamepack)\nformat 1\nversion 2\nzip Media 9 " +
                           D + " 2 7\nfile Media 3 " + D + " a/with blank.txt\nfile Media 4 " + D +
                           " b.txt\n";
  EXPECT_EQ(RepairManifest::Parse(text).Write(), text);
}

TEST(RepairManifest, SaysWhatIsWrong) {
  const std::string head = "format 1\nversion 1\n";
  const auto file = [](const std::string& name) { return "file Media 5 " + D + " " + name + "\n"; };
  const auto zip = [](int count, int bytes) {
    return "zip Media 1 " + D + " " + std::to_string(count) + " " + std::to_string(bytes) + "\n";
  };
  // Names are compared with backslashes turned and case ignored, so a/B and A\b are one file. Each
  // file line counts 5 bytes, which is why zip(1, 6) fails on the sum, while zip(2, 5) fails on
  // the count.
  const Case cases[] = {
      {"version 1", "manifest: no format line"},
      {"format 1", "manifest: no version line"},
      {"format 2", "manifest line 1: unknown format 2"},
      {"format", "manifest line 1: 'format' takes 1 value"},
      {"<html>", "manifest line 1: unknown line '<html>'"},
      {"file Media 5 " + D, "manifest line 1: a file line is: file <pk2> <size> <sha256> <name>"},
      {head + file("a"), "file Media a: no zip line for Media"},
      {head + zip(2, 10) + file("a/B") + file("A\\b"), "file Media A/b: listed twice"},
      {head + zip(1, 5) + file("a/../b"), "file Media a/../b: not a safe path"},
      {head + zip(1, 5) + file("/etc/passwd"), "file Media /etc/passwd: not a safe path"},
      {head + zip(1, 5) + file("..\\b"), "file Media ../b: not a safe path"},
      {head + zip(2, 5) + file("a"), "zip Media: count 2, 1 file lines"},
      {head + zip(1, 6) + file("a"), "zip Media: unpacked 6, files sum 5"},
  };
  for (const auto& [text, message] : cases) EXPECT_EQ(FaultOf<RepairManifest>(text), message);
}

}  // namespace
}  // namespace gamefiles
