/*
 * Checks the format readers by writing small files in memory, reading them back, and damaging
 * their bytes to see which fault is named. `Triangle` gives a mesh that keeps the rules, and
 * `sample::WriteFormat` turns it into bytes for a test to cut or patch. `FaultIn` runs the reader
 * and hands back the words of its `FormatError`, so that tests compare plain text.
 */
#include "gamedata/formats/format_reader.h"

#include <gtest/gtest.h>

#include "gamedata/formats/animation_file.h"
#include "gamedata/formats/material_file.h"
#include "gamedata/formats/mesh_file.h"
#include "gamedata/formats/model_file.h"
#include "gamedata/formats/skeleton_file.h"
#include "sample/files/models/format_writer.h"

namespace gamedata {
namespace {

// The sizes here fix the byte places used by `NamesTheFaultOfABrokenMesh`: a longer name, a third
// bone or a fourth corner would shift them. The weights of a corner add up to 255 (200 + 55), as
// the reader demands.
MeshFile Triangle() {
  MeshFile mesh{.Name = "sail", .Material = "cloth", .Flags = 7};
  mesh.Positions = mesh.Normals = {{0, 0, 0}, {1, 0, 0}, {0, 1, 0}};
  mesh.Uvs = mesh.SecondUvs = {{0, 0}, {1, 0}, {0, 1}};
  mesh.Bones = {"mast", "boom"};
  mesh.Skins.assign(3, {MeshFile::BoneWeight{0, 200}, MeshFile::BoneWeight{1, 55}});
  mesh.Indices = {0, 1, 2};
  mesh.ClothPart.Corners.resize(3);
  mesh.ClothPart.Edges = {{0, 1, 1.0f}, {1, 2, 1.4f}};
  mesh.ClothPart.EdgeOrder = {1, 0};
  mesh.ClothPart.N = 3;
  return mesh;
}

// An empty text means that the file was read. Exceptions of other kinds pass through and fail the
// test.
template <class File>
std::string FaultIn(const engine::Bytes& bytes) {
  try {
    ReadFormat<File>(bytes);
    return "";
  } catch (const FormatError& error) {
    return error.what();
  }
}

TEST(FormatReader, ReadsWhatWasWritten) {
  engine::Bytes bytes = sample::WriteFormat(Triangle());
  bytes.push_back(std::byte{9});  // what a newer writer might add
  const MeshFile mesh = ReadFormat<MeshFile>(bytes);
  EXPECT_EQ(mesh.Name, "sail");
  EXPECT_EQ(mesh.Positions[2], engine::Vec3(0, 1, 0));
  EXPECT_EQ(mesh.Skins[1][1].Weight, 55);
  EXPECT_EQ(mesh.ClothPart.Edges[1].Length, 1.4f);
  EXPECT_EQ(mesh.ClothPart.N, 3);

  MaterialFile paint;
  paint.Materials.push_back({.Name = "cloth", .Texture = "a.ddj", .Color = {1, 0.2f, 0, 0.6f}});
  // A channel times 255 gives its byte: 0.6 becomes 0x99 and 0.2 becomes 0x33.
  EXPECT_EQ(ReadFormat<MaterialFile>(sample::WriteFormat(paint)).Materials[0].Color,
            engine::Color::Argb(0x99FF3300));
}

TEST(FormatReader, EveryShortenedFileIsRefused) {
  const engine::Bytes whole = sample::WriteFormat(Triangle());
  for (std::size_t length = 0; length < whole.size(); ++length)
    EXPECT_TRUE(FaultIn<MeshFile>({whole.begin(), whole.begin() + static_cast<long>(length)})
                    .starts_with("Not a BMS: "))
        << length;
}

TEST(FormatReader, NamesTheFaultOfABrokenMesh) {
  // Places in the file of `Triangle`.
  constexpr std::size_t Tag = 3, Version = 10, Count = 25, FirstPosition = 29;
  // Three corners of 40 bytes, 4 bytes more and two bone names of 6 bytes put the first skin at 29
  // + 120 + 4 + 12 = 165, and the first index at 193.
  constexpr std::size_t FirstSkin = FirstPosition + 3 * 40 + 4 + 2 * 6, FirstIndex = FirstSkin + 28;
  const struct {
    std::size_t Place;
    std::vector<int> Bytes;
    const char* Fault;
  } cases[] = {
      {Tag, {'X'}, "Not a BMS: its tag is another"},
      {Version, {'2'}, "Not a BMS: its version is unknown"},
      {Count, {255, 255, 255, 255}, "Not a BMS: it ends too early"},
      {FirstPosition, {0, 0, 0xC0, 0x7F}, "Not a BMS: it holds a number without value"},
      {FirstSkin, {2}, "Not a BMS: a corner hangs on no bone"},
      {FirstSkin + 1, {100}, "Not a BMS: the weights of a corner don't fill it"},
      {FirstIndex, {3}, "Not a BMS: a triangle has a corner that isn't there"},
  };
  // Bytes are overwritten in place, so the length stays right. Bone 2 and corner 3 each lie one
  // past the last, and 100 + 55 falls short of 255.
  for (const auto& broken : cases) {
    engine::Bytes bytes = sample::WriteFormat(Triangle());
    for (std::size_t i = 0; i < broken.Bytes.size(); ++i)
      bytes[broken.Place + i] = static_cast<std::byte>(broken.Bytes[i]);
    EXPECT_EQ(FaultIn<MeshFile>(bytes), broken.Fault);
  }
}

TEST(FormatReader, BonesComeInOrder) {
  // The writer keeps the rules, so the fault is put in afterwards.
  const auto fault = [](const char* first, const char* second) {
    SkeletonFile good;
    good.Bones = {{.Name = "root"}, {.Name = "limb", .Parent = "root"}};
    std::string text(engine::AsText(sample::WriteFormat(good)));
    // The names put in have four letters like the old ones, so the lengths in the file still hold.
    // `find` meets the bone's own "root" first; the parent that "limb" names stays, and after
    // "tool" no bone answers to it.
    for (const auto& [from, to] : {std::pair{"limb", second}, std::pair{"root", first}})
      text.replace(text.find(from), 4, to);
    const engine::ByteView bytes = engine::AsBytes(text);
    return FaultIn<SkeletonFile>({bytes.begin(), bytes.end()});
  };
  EXPECT_EQ(fault("tool", "limb"), "Not a BSK: a bone comes before its parent");
  EXPECT_EQ(fault("root", "root"), "Not a BSK: two bones have one name");
}

}  // namespace
}  // namespace gamedata
