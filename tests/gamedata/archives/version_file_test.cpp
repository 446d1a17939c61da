/*
 * Checks the reading and writing of the version file and the choice of the client's version. Such
 * a file holds a length of four bytes, then the version as text enciphered with Blowfish, padded
 * with zeros to 1024 bytes. FileWith builds one by hand, so that the length, the text and the size
 * can contradict each other.
 */
#include "gamedata/version_file.h"

#include <gmock/gmock.h>

#include "engine/platform/blowfish.h"
#include "gamedata/format_keys.h"

namespace gamedata {
namespace {

const FormatKeys keys;

engine::Bytes FileWith(std::int32_t length, std::string text, std::size_t size = 1024) {
  // Blowfish works on blocks of 8 bytes, so the text is filled up with zeros: 3 characters become
  // 8, and 10 become 16.
  text.resize((text.size() + 7) / 8 * 8);
  engine::Bytes file(std::max(size, text.size() + 4));
  engine::StoreLittle(file.data(), length);
  std::copy_n(engine::AsBytes(text).data(), text.size(), file.data() + 4);
  engine::Blowfish(engine::AsBytes(keys.VersionFileKey))
      .Encipher(std::span(file).subspan(4, text.size()));
  // Cut only after enciphering, so that a small size leaves part of a block behind, as 11 does
  // with 7 of 8 bytes.
  file.resize(size);
  return file;
}

TEST(VersionFile, KeepsEveryVersion) {
  for (std::uint32_t version : {0u, 235u, 12345678u, 123456789u, 4294967295u}) {
    const auto file = EncodeVersionFile(version, keys);
    EXPECT_EQ(file.size(), 1024u);
    EXPECT_EQ(DecodeVersionFile(file, keys), version);
  }
  // The stored length counts the padded text, so "235" is stored with 8.
  EXPECT_EQ(EncodeVersionFile(235, keys), FileWith(8, "235"));
}

TEST(VersionFile, GivesNoneForDamagedOnes) {
  // Digits count up to the first other character, or up to the length, so 2 turns "188" into 18. A
  // length of 1021 is one more than the 1020 bytes after it, and 9 is one more than the 8 in a
  // file of 12. 4294967296 is the first number that 32 bits cannot hold.
  const struct {
    engine::Bytes File;
    std::optional<std::uint32_t> Version;
  } cases[] = {
      {FileWith(8, "188"), 188},
      {FileWith(8, "12ab"), 12},
      {FileWith(2, "188"), 18},
      {FileWith(8, "ab12"), {}},
      {FileWith(0, "188"), {}},
      {FileWith(-1, "188"), {}},
      {FileWith(1021, "188"), {}},
      {FileWith(9, "188", 12), {}},
      {FileWith(8, "188", 11), {}},
      {FileWith(16, "4294967296"), {}},
      {FileWith(40, "18446744073709551851"), {}},  // 235 more than 64 bits hold
      {{}, {}},
  };
  for (const auto& test : cases) EXPECT_EQ(DecodeVersionFile(test.File, keys), test.Version);
}

TEST(VersionFile, TheLaunchSwitchComesFirst) {
  const auto file = EncodeVersionFile(300, keys);
  // A usable switch wins, blanks around it included. Zero, nothing or a word falls back to the
  // file, and if that is unreadable too, to 235.
  EXPECT_EQ(ClientVersion(" 188 ", file, keys), 188u);
  EXPECT_EQ(ClientVersion("0", file, keys), 300u);
  EXPECT_EQ(ClientVersion("", file, keys), 300u);
  EXPECT_EQ(ClientVersion("x", engine::Bytes(3), keys), 235u);
  EXPECT_EQ(ClientVersion("", {}, keys), 235u);
}

}  // namespace
}  // namespace gamedata
