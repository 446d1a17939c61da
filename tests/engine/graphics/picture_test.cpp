/*
 * Encodes small pictures as PNG and JPEG and decodes them again, writes one through the background
 * writer, and decodes DDS files built byte by byte. Colours are compared with values worked out by
 * hand. Damaged input ends as an empty result in DecodePicture, but as an exception with a message
 * in DecodeGamePicture.
 */
#include "engine/graphics/picture.h"

#include <cstring>
#include <functional>
#include <gtest/gtest.h>
#include <string>

#include "engine/graphics/game_picture.h"
#include "engine/graphics/picture_writer.h"
#include "engine/platform/files.h"
#include "support/screen_test.h"

namespace engine {
namespace {

using tests::Pixel;
using tests::PixelAt;

// Bottom row first: blue and a half clear grey, then above them red and a green of alpha 0. The
// corners all differ, so a flip or a swap shows.
Picture Corners() {
  Picture picture{.width = 2, .height = 2, .Rows = PictureRows::BottomFirst};
  picture.Rgba = {0, 0, 255, 255, 9, 9, 9, 128, 255, 0, 0, 255, 0, 255, 0, 0};
  return picture;
}

TEST(PictureFiles, KeepTheTopOnTop) {
  const auto png = DecodePicture(EncodePng(Corners(), true));
  ASSERT_TRUE(png);
  EXPECT_EQ(PixelAt(*png, 0, 0), (Pixel{255, 0, 0, 255}));
  EXPECT_EQ(PixelAt(*png, 1, 0), (Pixel{0, 255, 0, 0}));
  EXPECT_EQ(PixelAt(*png, 1, 1), (Pixel{9, 9, 9, 128}));
  // Without the flag the alpha is written as 255.
  EXPECT_EQ(PixelAt(*DecodePicture(EncodePng(Corners())), 1, 0), (Pixel{0, 255, 0, 255}));

  Picture halves{.width = 16, .height = 16, .Rgba = std::vector<std::uint8_t>(16 * 16 * 4, 255)};
  std::memset(halves.At(0, 15), 0, 16 * 4);
  // White above, black below, with the border at row 8, between two blocks of JPEG. The samples
  // lie well away from it, and their bounds leave room for loss.
  for (int y = 8; y < 16; ++y) std::memset(halves.At(0, y), 0, 16 * 4);
  const auto jpeg = DecodePicture(EncodeJpeg(halves));
  ASSERT_TRUE(jpeg);
  EXPECT_GT(PixelAt(*jpeg, 3, 2)[0], 240);
  EXPECT_LT(PixelAt(*jpeg, 3, 13)[0], 15);
}

TEST(PictureFiles, BrokenBytesAreNoPicture) {
  for (const bool png : {true, false}) {
    const auto whole = png ? EncodePng(Corners()) : EncodeJpeg(Corners());
    EXPECT_TRUE(DecodePicture(whole));
    // Twenty bytes end a PNG after its width, three within its signature.
    EXPECT_FALSE(DecodePicture(std::span(whole).first(20)));
    EXPECT_FALSE(DecodePicture(std::span(whole).first(3)));
  }
  auto huge = EncodePng(Corners());
  // These are the top bytes, so each side claims 2130706434 pixels.
  huge[16] = huge[20] = std::byte{0x7F};  // width and height
  EXPECT_FALSE(DecodePicture(huge));
  EXPECT_THROW(EncodePng({}), std::invalid_argument);
}

TEST(PictureFiles, AreWrittenByWorkersAndReplaced) {
  const auto path = tests::PictureFile("written");
  // An old file that is no picture, so decoding it later proves it was replaced.
  WriteFile(path, Bytes(4));
  PictureWriter writer;
  const WrittenPicture written = writer.Write(path, Corners());
  written.Wait();
  EXPECT_TRUE(written.Done());
  EXPECT_TRUE(DecodePicture(ReadFile(path)));
  EXPECT_THROW(writer.Write("/nowhere/at/all.png", Corners()).Wait(), std::exception);
  std::filesystem::remove(path);
}

std::vector<std::byte> Dds(std::string_view format, int width, int height,
                           std::initializer_list<int> data, int mipmaps = 0) {
  std::vector<std::byte> bytes(128);
  // Copies words as they lie in memory; DDS wants the low byte first, so this holds on
  // little-endian machines.
  const auto put = [&](std::size_t at, std::uint32_t word) { std::memcpy(&bytes[at], &word, 4); };
  std::memcpy(&bytes[0], "DDS ", 4);
  put(12, static_cast<std::uint32_t>(height));
  put(16, static_cast<std::uint32_t>(width));
  put(28, static_cast<std::uint32_t>(mipmaps));
  put(80, format.empty() ? 0x41 : 4);
  put(88, 32);
  put(92, 0xFF0000);
  if (!format.empty()) std::memcpy(&bytes[84], format.data(), 4);
  for (int value : data) bytes.push_back(static_cast<std::byte>(value));
  return bytes;
}

// In DXT1 the order of the two end colours picks the mode: red first, the larger number, gives
// mixtures in thirds such as 170, 0, 85; blue first gives one half mixture and a clear colour.
// DXT3 widens 4 bits of alpha by 17, so 8 becomes 136. DXT5 mixes in sevenths: (6 * 200 + 60) / 7
// = 180 and (200 + 6 * 60) / 7 = 80. Plain pixels lie as blue, green, red, alpha.
TEST(GamePictures, AreDecoded) {
  const struct {
    const char* Name;
    std::vector<std::byte> File;
    std::array<Pixel, 4> FirstOfEachRow;
  } cases[] = {
      {"DXT1, four colours",
       Dds("DXT1", 4, 4, {0x00, 0xF8, 0x1F, 0x00, 0x00, 0x55, 0xAA, 0xFF}),
       {Pixel{255, 0, 0, 255}, {0, 0, 255, 255}, {170, 0, 85, 255}, {85, 0, 170, 255}}},
      {"DXT1, three colours and none",
       Dds("DXT1", 4, 4, {0x1F, 0x00, 0x00, 0xF8, 0x00, 0x55, 0xAA, 0xFF}),
       {Pixel{0, 0, 255, 255}, {255, 0, 0, 255}, {127, 0, 127, 255}, {0, 0, 0, 0}}},
      {"DXT3",
       Dds("DXT3", 4, 4, {0x0F, 0, 0x08, 0, 0x01, 0, 0, 0, 0x00, 0xF8, 0x1F, 0x00, 0, 0, 0, 0}),
       {Pixel{255, 0, 0, 255}, {255, 0, 0, 136}, {255, 0, 0, 17}, {255, 0, 0, 0}}},
      {"DXT5, alpha 200 and 60",
       Dds("DXT5", 4, 4,
           {200, 60, 0x00, 0x10, 0x00, 0x02, 0x70, 0x00, 0x00, 0xF8, 0x1F, 0x00, 0, 0, 0, 0}),
       {Pixel{255, 0, 0, 200}, {255, 0, 0, 60}, {255, 0, 0, 180}, {255, 0, 0, 80}}},
      {"plain, with a short header in front",
       [] {
         auto file = Dds("", 1, 4, {3, 2, 1, 4, 7, 6, 5, 8, 0, 0, 0, 0, 0, 0, 9, 0});
         file.insert(file.begin(), 20, std::byte{1});
         return file;
       }(),
       {Pixel{1, 2, 3, 4}, {5, 6, 7, 8}, {0, 0, 0, 0}, {9, 0, 0, 0}}},
  };
  for (const auto& one : cases) {
    const Picture picture = DecodeGamePicture(one.File);
    for (int row = 0; row < 4; ++row)
      EXPECT_EQ(PixelAt(picture, 0, row), one.FirstOfEachRow[static_cast<std::size_t>(row)])
          << one.Name << ", row " << row;
    const GamePictureBlocks blocks = ReadGamePictureBlocks(one.File);
    if (!blocks.CanBeTurnedOver()) continue;
    // Takes the first 128 bytes as the header, which is right just for files with nothing in front
    // of it.
    auto turned = std::vector(one.File.begin(), one.File.begin() + 128);
    std::ranges::copy(blocks.TurnedOver(0), std::back_inserter(turned));
    for (int row = 0; row < 4; ++row)
      EXPECT_EQ(PixelAt(DecodeGamePicture(turned), 0, 3 - row), PixelAt(picture, 0, row))
          << one.Name << ", turned over, row " << row;
  }
}

// Sizes are printed unsigned, so -1 shows as 4294967295. The DX10 file has no data either, but is
// turned down for its format first.
TEST(GamePictures, BrokenOnesSayWhy) {
  // Three bytes, where one DXT5 block takes 16.
  auto cut = Dds("DXT5", 4, 4, {1, 2, 3});
  const struct {
    std::vector<std::byte> File;
    const char* Message;
  } cases[] = {
      {{}, "Not a DDS image"},
      {std::vector<std::byte>(400), "Not a DDS image"},
      {{cut.begin(), cut.begin() + 100}, "Not a DDS image"},
      {cut, "Bad DDS size 4x4"},
      {Dds("DXT1", 0, 4, {}), "Bad DDS size 0x4"},
      {Dds("DXT1", 1 << 30, -1, {}), "Bad DDS size 1073741824x4294967295"},
      {Dds("DX10", 4, 4, {}), "DDS format DX10"},
  };
  for (const auto& one : cases) {
    try {
      DecodeGamePicture(one.File);
      ADD_FAILURE() << "accepted instead of: " << one.Message;
    } catch (const std::runtime_error& error) {
      EXPECT_STREQ(error.what(), one.Message);
    }
  }
}

}  // namespace
}  // namespace engine
