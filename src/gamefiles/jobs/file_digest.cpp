/*
 * Hashes a stretch of a file through one buffer of limited size, looking for a stop before each
 * piece and reporting progress after it.
 */
#include "gamefiles/jobs/file_digest.h"

#include <algorithm>

#include "engine/platform/digests.h"

namespace gamefiles {

std::string DigestOf(const engine::PositionedFile& file, std::uint64_t position, std::uint64_t size,
                     const std::stop_token& stop,
                     const std::function<void(std::uint64_t read)>& progress) {
  engine::DigestBuilder digest(engine::DigestBuilder::Kind::Sha256);
  engine::Bytes piece(std::min<std::uint64_t>(size, PieceSize));
  // A size of 0 skips the loop: no progress is reported, and the digest is that of no bytes.
  for (std::uint64_t read = 0; read < size; read += piece.size()) {
    ThrowIfStopped(stop);
    piece.resize(std::min<std::uint64_t>(size - read, PieceSize));
    file.Read(position + read, piece);
    digest.Add(piece);
    if (progress) progress(read + piece.size());
  }
  return engine::ToHex(digest.Finish());
}

}  // namespace gamefiles
