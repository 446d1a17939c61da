/*
 * Checks how `TextTableReader` finds the encoding, cuts lines into fields and turns fields into
 * numbers. Tests either write a table or spell out its bytes through `File`; `Rows` then reads to
 * the end and collects copies of the fields, which outlive the reader.
 */
#include "gamedata/tables/text_table_reader.h"

#include <gmock/gmock.h>

#include "sample/files/table_writer.h"

namespace gamedata {
namespace {

using sample::TableWriter;
using testing::ElementsAre;

engine::Bytes File(std::string_view text) {
  const engine::ByteView bytes = engine::AsBytes(text);
  return {bytes.begin(), bytes.end()};
}

std::vector<std::vector<std::string>> Rows(engine::Bytes file) {
  std::vector<std::vector<std::string>> rows;
  for (TextTableReader table(std::move(file)); table.Next();) {
    auto& row = rows.emplace_back();
    for (int i = 0; i < table.Fields(); ++i) row.emplace_back(table.Field(i));
  }
  return rows;
}

TEST(TextTables, ReadTheSameInEveryEncoding) {
  TableWriter writer;
  writer.Row({"1", "", "Ställe 칼 and a long plain run of letters"}).Row({"x", "  2 "});
  using Encoding = TableWriter::Encoding;
  for (Encoding encoding :
       {Encoding::Utf16WithMark, Encoding::Utf16, Encoding::Utf8WithMark, Encoding::Utf8}) {
    // Two of the encodings carry no mark, so the reader has to tell them apart by the bytes. Empty
    // fields and spaces must come through unchanged.
    EXPECT_THAT(Rows(writer.Bytes(encoding)),
                ElementsAre(ElementsAre("1", "", "Ställe 칼 and a long plain run of letters"),
                            ElementsAre("x", "  2 ")));
  }
}

TEST(TextTables, HoldLinesOfAnyLength) {
  std::string faces;
  for (int i = 0; i < 50'000; ++i) faces += "😀";
  TableWriter writer;
  writer.Row({"a", faces}).Row({"", faces}).Row({"end"});
  for (auto encoding : {TableWriter::Encoding::Utf16WithMark, TableWriter::Encoding::Utf8}) {
    const auto rows = Rows(writer.Bytes(encoding));
    ASSERT_EQ(rows.size(), 3u);
    // One field takes 200,000 bytes in either encoding. Comparing inside `EXPECT_TRUE` keeps a
    // failure from printing it.
    EXPECT_TRUE(rows[0][1] == faces && rows[1][1] == faces);
  }
}

TEST(TextTables, SkipCommentsAndEmptyLines) {
  // A tab at the end opens one more empty field, so a lone tab makes two. One "\r" is taken off
  // the end of a line, a second belongs to the text, and the last line needs no line break.
  EXPECT_THAT(Rows(File("//no\r\n\n\r\na\tb\t\n\t\n/c\r\r\nlast")),
              ElementsAre(ElementsAre("a", "b", ""), ElementsAre("", ""), ElementsAre("/c\r"),
                          ElementsAre("last")));
  EXPECT_TRUE(Rows({}).empty());
  EXPECT_TRUE(Rows(File("\xff\xfe")).empty());
}

TEST(TextTables, GiveDefaultsForWhatIsNoNumberAndNoText) {
  TextTableReader table(File(" +7 \t-3\t5x\t99999999999\txxx\t\t1"));
  ASSERT_TRUE(table.Next());
  EXPECT_EQ(table.IntField(0), 7);
  EXPECT_EQ(table.IntField(1), -3);
  // A negative number doesn't fit here, so the default comes back, as it does for "5x", for a
  // number beyond 32 bits and for a column that isn't there.
  EXPECT_EQ(table.UintField(1, 4), 4u);
  EXPECT_EQ(table.IntField(2, 8), 8);
  EXPECT_EQ(table.IntField(3, 8), 8);
  EXPECT_EQ(table.TextField(4), "");
  EXPECT_EQ(table.Field(4), "xxx");
  EXPECT_EQ(table.IntField(20, 9), 9);
  EXPECT_FALSE(table.InService());
}

TEST(TextTables, KnowNoPlaceOutsideOfTheWorld) {
  TextTableReader table(File("-7.5\t1e30\t-2000000\tfar\t1048576"));
  ASSERT_TRUE(table.Next());
  // 1048576 is still accepted, while -2000000 and 1e30 lie too far out and give the default 3.
  const float measures[] = {-7.5f, 3, 3, 3, 1'048'576};
  for (int column = 0; column < 5; ++column)
    EXPECT_EQ(table.MeasureField(column, 3), measures[column]) << column;
}

}  // namespace
}  // namespace gamedata
