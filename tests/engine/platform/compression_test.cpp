/*
 * Packs data in three formats and checks that unpacking gives it back, keeps to the size limit and
 * refuses damaged input, both in one call and piece by piece.
 */
#include "engine/platform/compression.h"

#include <gmock/gmock.h>
#include <stdexcept>

namespace engine {
namespace {

Bytes SomeData() {
  Bytes data(300'000);
  // The cast keeps the low eight bits: for i = 200, 40000 >> 7 is 312, which becomes 56.
  for (std::size_t i = 0; i < data.size(); ++i) data[i] = static_cast<std::byte>(i * i >> 7);
  return data;
}

TEST(Compression, PacksAndUnpacksEveryKind) {
  const Bytes data = SomeData();
  for (const auto packing : {Packing::Zlib, Packing::Deflate, Packing::Gzip}) {
    Bytes packed = Pack(data, packing);
    EXPECT_EQ(Unpack(packed, packing, data.size()), data);
    // The limit may be met exactly but not passed by a single byte.
    EXPECT_THROW(Unpack(packed, packing, data.size() - 1), std::runtime_error);
    EXPECT_EQ(Unpack(Pack({}, packing), packing, 0), Bytes());
    // Raw deflate has no check sum, so there the missing end itself must be noticed.
    packed.pop_back();
    EXPECT_THROW(Unpack(packed, packing, data.size()), std::runtime_error);
  }
}

TEST(Compression, RefusesDamageAndWhatFollows) {
  const Bytes data = SomeData();
  Bytes packed = Pack(data, Packing::Zlib);
  packed.push_back({});
  EXPECT_THROW(Unpack(packed, Packing::Zlib, data.size()), std::runtime_error);
  packed.pop_back();
  packed.back() ^= std::byte{1};  // the check sum
  EXPECT_THROW(Unpack(packed, Packing::Zlib, data.size()), std::runtime_error);
}

TEST(Compression, GzipMembersInParts) {
  const Bytes first = Pack(AsBytes("one "), Packing::Gzip),
              second = Pack(AsBytes("two"), Packing::Gzip);
  Bytes both = first;
  both.insert(both.end(), second.begin(), second.end());
  Unpacker unpacker(Packing::Gzip);
  std::string text;
  for (std::size_t i = 0; i < both.size(); ++i) {
    // Asked before each byte is added, so it is true just once: when the first member is whole and
    // the second hasn't begun.
    EXPECT_EQ(unpacker.Complete(), i == first.size());
    unpacker.Add({&both[i], 1}, [&](ByteView part) { text += AsText(part); });
  }
  EXPECT_TRUE(unpacker.Complete());
  EXPECT_EQ(text, "one two");
}

TEST(Compression, Adler32) {
  EXPECT_EQ(Adler32(AsBytes("Wikipedia")), 0x11E60398u);
  // A sum can be carried on from an earlier one, and an empty part leaves it unchanged.
  EXPECT_EQ(Adler32(AsBytes("pedia"), Adler32({}, Adler32(AsBytes("Wiki")))), 0x11E60398u);
}

}  // namespace
}  // namespace engine
