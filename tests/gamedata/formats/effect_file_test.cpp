/*
 * Checks the reader of particle effects against files made by FormatWriter. Fountain gives a small
 * but complete effect, Written turns it into bytes, and FaultIn gives the reader's complaint about
 * them. The tests read it back, shorten it, or overwrite bytes at known places. Those places
 * depend on the layout and on the names stored in the file, so a change to Fountain or to the
 * format can shift them.
 */
#include <gtest/gtest.h>

#include "gamedata/formats/effect_file_layout.h"
#include "gamedata/formats/effect_file_reader.h"
#include "gamedata/formats/format_reader.h"
#include "sample/files/models/format_writer.h"

namespace gamedata {
namespace {

using Do = EffectCommand::Kind;
using Run = EffectProgram::Kind;

// Taken by value, so the caller's effect stays as it was.
engine::Bytes Written(EffectFile file) {
  sample::FormatWriter writer;
  efp::FileFields(writer, file);
  return std::move(writer).Take();
}

// One element: StaticEmit, then a program with one graph and one command.
EffectFile Fountain() {
  // The numbers differ from one another, so that a field read from the wrong place shows up in the
  // tests.
  EffectCommand graph{.Does = Do::SetGraphDiffuse, .Colors = {{0, 0xFF102030}, {1, 0}}};
  EffectCommand speed{.Does = Do::SetVelocity, .Numbers = {{{1, 2}, {3, 4}, {5, 6}}}};
  EffectElement drop{.Texture = "drop", .RenderKind = EffectShape::Plate, .Follow = true};
  drop.Programs = {{.Is = Run::StaticEmit, .Numbers = {2, 3, 4, 5, 6}},
                   {.Is = Run::Program, .Commands = {graph, speed}}};
  return {.Elements = {drop}, .RootLife = 40, .Scale = 2};
}

// Gives an empty text if the bytes are read without complaint. Errors other than FormatError get
// through and fail the test.
std::string FaultIn(const engine::Bytes& bytes) {
  try {
    EffectFileReader::Read(bytes);
    return "";
  } catch (const FormatError& error) {
    return error.what();
  }
}

TEST(EffectFile, IsReadAsItWasWritten) {
  EffectFile written = Fountain();
  written.Elements[0].States.emplace().DestinationBlend = 6;
  // Its parent is element 0, as an element may only name one that comes before it.
  written.Elements.push_back(
      {.Parent = 0, .Mesh = "ring.bms", .ViewMode = EffectView::AlongMotion});
  const EffectFile read = EffectFileReader::Read(Written(written));
  ASSERT_EQ(read.Elements.size(), 2u);
  EXPECT_EQ(read.RootLife, 40);
  const EffectElement& drop = read.Elements[0];
  EXPECT_TRUE(drop.Follow);
  EXPECT_EQ(drop.States->DestinationBlend, 6);
  EXPECT_EQ(drop.Emission().Numbers[EffectProgram::Most], 6);
  const auto& commands = drop.Find(Run::Program)->Commands;
  EXPECT_EQ(commands[0].Colors[0].Color, 0xFF102030);
  EXPECT_EQ(commands[1].Numbers[2].Spread, 6);
  EXPECT_EQ(read.Elements[1].ViewMode, EffectView::AlongMotion);
  EXPECT_EQ(read.Elements[1].Parent, 0);
}

TEST(EffectFile, WhatABlockLeavesOutKeepsItsStart) {
  engine::Bytes bytes = Written({.Elements = {{}}, .RootLife = 0, .Scale = 0});
  // The block starts with its own size in 4 bytes, followed by 4 for the parent. The file is cut
  // right after these, at 30, and the size is set to 4 to match, so this counts as a short block
  // rather than a broken one.
  const std::size_t size = 22;  // of the element, whose first number is all that it says
  bytes.resize(size + 4 + 4);
  engine::StoreLittle<std::uint32_t>(&bytes[size], 4);
  const EffectFile read = EffectFileReader::Read(bytes);
  // Zeros were written for these two, yet both are read as 1.
  EXPECT_EQ(read.RootLife, 1);
  EXPECT_EQ(read.Scale, 1);
  ASSERT_EQ(read.Elements.size(), 1u);
  EXPECT_EQ(read.Elements[0].ViewMode, EffectView::Camera);
  EXPECT_EQ(read.Elements[0].UvScale, engine::Vec2(1));
  EXPECT_FALSE(read.IsDrawable());
}

TEST(EffectFile, EveryShortenedFileIsRefused) {
  const engine::Bytes whole = Written(Fountain());
  // Stops one byte short of the whole file, which would be read without a fault.
  for (std::size_t length = 0; length < whole.size(); ++length)
    EXPECT_TRUE(FaultIn({whole.begin(), whole.begin() + static_cast<long>(length)})
                    .starts_with("Not a particle effect: "))
        << length;
}

TEST(EffectFile, NamesTheFaultOfABrokenOne) {
  const engine::Bytes whole = Written(Fountain());
  // Gives the place just after a name, from which the cases count on to its arguments.
  const auto placeOf = [&](std::string_view text) {
    return engine::AsText(whole).find(text) + text.size();
  };
  const std::size_t elements = 20, parent = 26;
  // Numbers are stored with the low byte first, so "\1\1" means 257 elements. A parent of 0 makes
  // the first element its own emitter. The four bytes for the graph move its first key behind the
  // second, which is at 1, and 00 00 C0 7F is a float that is not a number. Texts with zero bytes
  // need their length given, or they would end at the first one.
  const struct {
    std::size_t Place;
    std::string Bytes;
    const char* Fault;
  } cases[] = {
      {3, "X", "its tag is another"},
      {7, "0014", "its version is unknown"},
      {7, "001x", "its version is unknown"},
      {elements, std::string("\1\1", 2), "it has too many elements"},
      {parent, std::string(4, '\0'), "an element comes before the one that emits it"},
      {placeOf("StaticEmit") + 2, "\xFF\xFF\xFF\x7F", "a program has a number out of range"},
      {placeOf("SetGraphDiffuse") + 2, "\1\4", "it has too many keys"},
      {placeOf("SetGraphDiffuse") + 6, std::string("\0\0\0\x40", 4),
       "the keys of a graph are out of order"},
      {placeOf("SetVelocity") + 3, "X", "a command has an argument of another kind"},
      {placeOf("SetVelocity") + 9, std::string("\0\0\xC0\x7F", 4),
       "it holds a number without value"},
  };
  for (const auto& broken : cases) {
    engine::Bytes bytes = whole;
    // Overwrites without changing the length, so everything before the fault is still read as
    // usual.
    std::ranges::copy(engine::AsBytes(broken.Bytes),
                      bytes.begin() + static_cast<long>(broken.Place));
    EXPECT_EQ(FaultIn(bytes), std::string("Not a particle effect: ") + broken.Fault);
  }
}

TEST(EffectFile, UnknownCommandsAreLeftOutAndNamed) {
  engine::Bytes bytes = Written(Fountain());
  const std::size_t place = engine::AsText(bytes).find("SetVelocity");
  // Turns the name into "GetVelocity", which is just as long, so only the name is wrong and the
  // bytes after it still fit. The graph command before it remains.
  bytes[place] = std::byte{'G'};
  const EffectFile read = EffectFileReader::Read(bytes);
  EXPECT_EQ(read.Elements[0].Find(Run::Program)->Commands.size(), 1u);
  EXPECT_EQ(read.UnknownNames, std::vector<std::string>{"GetVelocity"});
}

}  // namespace
}  // namespace gamedata
