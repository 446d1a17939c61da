/*
 * Checks that cursors are found in the bytes of a Windows program and that damaged programs yield
 * none. tests::ClientProgram builds a small program with two cursors, whose constants say where
 * the link and the cursor lie. One test reads it whole; the other changes single numbers or cuts
 * it short and expects an empty result rather than an error.
 */
#include "gamedata/formats/client_cursors.h"

#include <gtest/gtest.h>

#include "support/client_program.h"

namespace gamedata {
namespace {

TEST(ClientCursorsTest, AreReadFromAProgram) {
  const auto cursors = ParseClientCursors(tests::ClientProgram().Bytes);
  ASSERT_EQ(cursors.size(), 2u);
  const CursorImage& plain = cursors.at(149);
  EXPECT_EQ(plain.Hotspot, engine::Vec2(1, 0));
  ASSERT_EQ(plain.Picture.width, 2);
  ASSERT_EQ(plain.Picture.height, 2);
  // Compares the four bytes of one pixel, in the order red, green, blue, alpha.
  const auto is = [&](int x, int y, std::array<int, 4> color) {
    return std::equal(color.begin(), color.end(), plain.Picture.At(x, y));
  };
  EXPECT_TRUE(is(0, 0, {255, 0, 0, 255}));
  EXPECT_TRUE(is(0, 1, {0, 0, 255, 255}));
  // The pixel keeps its blue and only its alpha becomes 0.
  EXPECT_TRUE(is(1, 1, {0, 0, 255, 0})) << "the mask hides it";
}

TEST(ClientCursorsTest, DamageLeavesThemOut) {
  using Program = tests::ClientProgram;
  // In the resource tables of a program the top bit of a link marks a folder and the rest is its
  // offset, so 0x80000000 leads back to the root. A cursor is its hotspot in 4 bytes, then a
  // bitmap header with size, width and height, hence + 4, + 8 and + 12. 0xFFFFFFFC is a height of
  // -4.
  constexpr struct {
    const char* What;
    std::size_t At;
    std::uint32_t Value;
  } Faults[] = {
      {"a section that ends behind the file", 0x18C, 0xFFFFFFF0},
      {"a folder that contains itself", Program::Link, 0x80000000},
      {"a link behind the file", Program::Link, 0xFFFFFFFF},
      {"a header of 4 GB", Program::Cursor + 4, 0xFFFFFFFF},
      {"a picture as wide as a field", Program::Cursor + 8, 257},
      {"a picture without rows", Program::Cursor + 12, 0},
      {"a picture that hangs upside down", Program::Cursor + 12, 0xFFFFFFFC},
  };
  for (const auto& fault : Faults) {
    // A fresh program for each fault, so that they do not add up.
    Program program;
    program.Put(fault.At, fault.Value);
    EXPECT_TRUE(ParseClientCursors(program.Bytes).empty()) << fault.What;
  }
  const engine::Bytes whole = Program().Bytes;
  // Tries each length short of the end of the cursor, so a read past the end at any step has a
  // case that meets it.
  for (std::size_t length = 0; length < Program::Cursor + 72; ++length)
    EXPECT_TRUE(ParseClientCursors({whole.data(), length}).empty()) << length;
}

}  // namespace
}  // namespace gamedata
