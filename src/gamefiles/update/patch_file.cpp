/*
 * Unpacks and packs the files of an update: four bytes of size, then a zlib stream. Unpacking
 * reads the stream piece by piece and handles zlib's head and checksum itself, so the unpacker
 * sees only the raw deflate data between them. The promised size, the end of the stream and the
 * Adler-32 must all agree, otherwise it throws with the target already partly written.
 */
#include "gamefiles/update/patch_file.h"

#include <algorithm>
#include <array>
#include <bit>
#include <fmt/format.h>
#include <stdexcept>

#include "engine/platform/compression.h"
#include "engine/platform/file_writer.h"
#include "gamefiles/jobs/file_digest.h"

namespace gamefiles {
namespace {

// Together 10 bytes, the least length that lets the head and the checksum be read without
// overlapping.
constexpr std::uint64_t SizeField = 4, ZlibHead = 2, CheckSum = 4;

[[noreturn]] void Refuse(const std::string& why) {
  throw BadPatchFile("patch file: " + why);
}

std::uint32_t LoadBig(const std::byte* bytes) {
  // zlib stores its checksum with the highest byte first: 11 22 33 44 loads as 0x44332211 and is
  // swapped to 0x11223344.
  return __builtin_bswap32(engine::LoadLittle<std::uint32_t>(bytes));
}

}  // namespace

void UnpackPatchFile(const engine::Path& packed, const engine::Path& target) {
  const engine::PositionedFile source(packed);
  const auto length = source.Size();
  if (length < SizeField + ZlibHead + CheckSum) Refuse(fmt::format("too short ({} bytes)", length));
  std::array<std::byte, SizeField + ZlibHead> head;
  source.Read(0, head);
  const auto size = engine::LoadLittle<std::uint32_t>(head.data());
  const int first = std::to_integer<int>(head[4]), second = std::to_integer<int>(head[5]);
  // The rules of a zlib head: the low four bits name the method, 8 for deflate, and both bytes as
  // one number divide by 31. 78 9C passes, as 30876 is 31 * 996.
  if ((first & 0x0F) != 8 || (first * 256 + second) % 31 != 0)
    Refuse(fmt::format("not a zlib stream ({:02X} {:02X})", first, second));

  engine::FileWriter writer(target);
  writer.Resize(0);
  engine::Unpacker unpacker(engine::Packing::Deflate);
  // Adler-32 starts from 1, not 0.
  std::uint32_t sum = 1;
  std::uint64_t written = 0;
  const auto end = length - CheckSum;
  const auto take = [&](engine::ByteView part) {
    // `written` never passes `size`, so the subtraction can't wrap. Checking before the write also
    // keeps a stream from filling the disk beyond its promised size.
    if (part.size() > size - written) Refuse(fmt::format("more than {} bytes inside", size));
    sum = engine::Adler32(part, sum);
    writer.Write(written, part);
    written += part.size();
  };
  engine::Bytes piece;
  for (std::uint64_t at = head.size(); at < end; at += piece.size()) {
    piece.resize(std::min<std::uint64_t>(end - at, PieceSize));
    source.Read(at, piece);
    try {
      unpacker.Add(piece, take);
    } catch (const engine::PackingError& fault) {
      Refuse(fault.what());
    }
  }
  // The right number of bytes isn't enough: the deflate stream must also have reached its own end.
  if (written < size || !unpacker.Complete())
    Refuse(fmt::format("{} of {} bytes unpacked", written, size));
  std::array<std::byte, CheckSum> told;
  source.Read(end, told);
  if (LoadBig(told.data()) != sum) Refuse("Adler-32 does not match");
  writer.Flush();
}

engine::Bytes PackPatchFile(engine::ByteView file) {
  engine::Bytes packed(SizeField);
  engine::StoreLittle(packed.data(), static_cast<std::uint32_t>(file.size()));
  // This packing brings zlib's head and checksum along, so only the size has to be put in front.
  const auto stream = engine::Pack(file, engine::Packing::Zlib);
  packed.insert(packed.end(), stream.begin(), stream.end());
  return packed;
}

}  // namespace gamefiles
