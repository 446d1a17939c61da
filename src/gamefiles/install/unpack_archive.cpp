/*
 * Streams a gzip file into a target file piece by piece and feeds the unpacked bytes to a SHA-256
 * digest on the way. The digest is known only at the end, so wrong bytes may already stand in the
 * target when `WrongArchive` is thrown. Removing the target after a failure is left to the caller.
 */
#include "gamefiles/install/unpack_archive.h"

#include <algorithm>
#include <utility>

#include "engine/platform/compression.h"
#include "engine/platform/digests.h"
#include "engine/platform/file_writer.h"
#include "gamefiles/jobs/file_digest.h"

namespace gamefiles {

void UnpackArchive(const GameFilesListEntry& entry, const engine::Path& packed,
                   const engine::Path& unpacked, const std::stop_token& stop,
                   const std::function<void(double)>& progress) {
  const engine::PositionedFile source(packed);
  engine::FileWriter target(unpacked);
  // A longer leftover of an earlier run would otherwise show behind the new end.
  target.Resize(0);
  engine::Unpacker unpacker(engine::Packing::Gzip);
  engine::DigestBuilder digest(engine::DigestBuilder::Kind::Sha256);
  std::uint64_t written = 0;
  const auto size = source.Size();
  engine::Bytes piece;
  for (std::uint64_t read = 0; read < size; read += piece.size()) {
    ThrowIfStopped(stop);
    piece.resize(std::min<std::uint64_t>(size - read, PieceSize));
    source.Read(read, piece);
    unpacker.Add(piece, [&](engine::ByteView part) {
      // Checked before the write, so the target never grows beyond the listed size.
      if (std::cmp_greater(written + part.size(), entry.Size))
        throw WrongArchive(entry.Name + " unpacks larger than the list says");
      digest.Add(part);
      target.Write(written, part);
      written += part.size();
    });
    progress(static_cast<double>(read + piece.size()) / static_cast<double>(size));
  }
  // Output that ended too early is caught here as well.
  if (engine::ToHex(digest.Finish()) != entry.Digest)
    throw WrongArchive(entry.Name + " does not match its sha256 after unpacking");
  target.Flush();
}

}  // namespace gamefiles
