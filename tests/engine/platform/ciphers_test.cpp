/*
 * Compares digests and the Blowfish cipher with known results, and checks that random bytes differ
 * between two calls. The cipher is tested first on pairs of 32-bit halves and then on bytes, which
 * shows how the one is laid out in the other.
 */
#include <gmock/gmock.h>

#include "engine/platform/blowfish.h"
#include "engine/platform/digests.h"
#include "engine/platform/random_bytes.h"

namespace engine {
namespace {

TEST(Digests, KnownAnswers) {
  EXPECT_EQ(ToHex(Md5(AsBytes("abc"))), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(ToHex(Sha1(AsBytes("abc"))), "a9993e364706816aba3e25717850c26c9cd0d89d");
  const auto sha = "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad";
  EXPECT_EQ(ToHex(Sha256(AsBytes("abc"))), sha);
  EXPECT_EQ(ToHex(HmacSha256(AsBytes("Jefe"), AsBytes("what do ya want for nothing?"))),
            "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");
  EXPECT_EQ(ToHex(HmacSha256({}, {})),
            "b613679a0814d9ec772f95d778c35fc5ff1697c493715653c6c712144292c5ad");

  // Where the input is cut makes no difference, and Finish leaves the builder empty: the second
  // round would otherwise hash "abcabc".
  DigestBuilder parts(DigestBuilder::Kind::Sha256);
  for (int round = 0; round < 2; ++round) {
    parts.Add(AsBytes("a"));
    parts.Add(AsBytes("bc"));
    EXPECT_EQ(ToHex(parts.Finish()), sha);
  }
}

TEST(Blowfish, KnownAnswers) {
  const struct {
    const char* Key;
    std::uint32_t Plain[2], Secret[2];
  } cases[] = {
      {"0000000000000000", {0, 0}, {0x4EF99745, 0x6198DD78}},
      {"0123456789abcdef", {0x11111111, 0x11111111}, {0x61F9C380, 0x2281B096}},
      {"f0e1d2c3b4a5968778695a4b3c2d1e0f0011223344556677",
       {0xFEDCBA98, 0x76543210},
       {0x05044B62, 0xFA52D080}},
  };
  for (const auto& each : cases) {
    const Blowfish cipher(*FromHex(each.Key));
    std::uint32_t left = each.Plain[0], right = each.Plain[1];
    // Both calls work in place, so Decipher starts from the result just checked and must lead back
    // to the plain halves.
    cipher.Encipher(left, right);
    EXPECT_EQ(left, each.Secret[0]);
    EXPECT_EQ(right, each.Secret[1]);
    cipher.Decipher(left, right);
    EXPECT_EQ(left, each.Plain[0]);
    EXPECT_EQ(right, each.Plain[1]);
  }
}

// A half such as 0x4EF99745 is stored as 45 97 f9 4e. Equal blocks of eight bytes give equal
// results, as no block depends on the one before.
TEST(Blowfish, BytesAreLittleEndianHalves) {
  const Blowfish cipher(*FromHex("0000000000000000"));
  Bytes data(16);
  cipher.Encipher(data);
  EXPECT_EQ(ToHex(data), "4597f94e78dd98614597f94e78dd9861");
  cipher.Decipher(data);
  EXPECT_EQ(data, Bytes(16));
  // Fifteen bytes aren't a whole number of blocks, and a key may have at most 56 bytes.
  data.pop_back();
  EXPECT_THROW(cipher.Encipher(data), std::invalid_argument);
  EXPECT_THROW(Blowfish(Bytes(57)), std::invalid_argument);
}

TEST(RandomBytes, Differ) {
  EXPECT_NE(RandomBytes(16), RandomBytes(16));
}

}  // namespace
}  // namespace engine
