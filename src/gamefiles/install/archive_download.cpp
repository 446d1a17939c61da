/*
 * Downloads a packed archive into a .part file so that an interrupted download can go on later,
 * and returns once the bytes match the list's sha256. Continue drives it: it keeps or drops what
 * an earlier run left, FetchRest appends the missing bytes, and MendChunks fetches damaged chunks
 * again until the whole digest is right. A marker file beside the .part says which archive its
 * bytes belong to. The fetching methods use the address and stop token that Continue stores first,
 * and share the count of wrong arrivals per chunk. Failures leave as exceptions.
 */
#include "gamefiles/install/archive_download.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <optional>
#include <utility>
#include <vector>

#include "engine/platform/digests.h"
#include "engine/platform/texts.h"
#include "gamefiles/lists/archive_names.h"

namespace gamefiles {
namespace {

// The third wrong arrival of the same chunk gives up; the first two are asked for again.
constexpr int MostWrongArrivals = 3;

// Ends a transfer of which the rest is not wanted.
struct Enough {};

}  // namespace

// The marker's name is built from part_, so part_ must be declared before marker_ in the class:
// members are initialized in the order of their declaration, not of this list.
ArchiveDownload::ArchiveDownload(const GameFilesListEntry& entry, const engine::Path& folder,
                                 Reports reports)
    : entry_(entry),
      part_(folder / (ArchiveFileName(entry.Name) + ".gz.part")),
      marker_(part_.string() + ".sha"),
      reports_(std::move(reports)) {}

// A size that can't be read, as for a file that isn't there, counts as 0 and doesn't throw.
std::int64_t ArchiveDownload::PartSize() const {
  std::error_code missing;
  const auto size = std::filesystem::file_size(part_, missing);
  return missing ? 0 : static_cast<std::int64_t>(size);
}

// Digest and size together identify the packed file. The text is compared whole, so a change of
// its form makes existing parts start again from 0.
std::string ArchiveDownload::Marker() const {
  return fmt::format("{} {}\n", entry_.PackedDigest, entry_.PackedSize);
}

// An empty answer means that the part may be continued. On a first run there is no marker, so that
// too gives a reason and leads Continue to write one. The content isn't judged here, only where it
// belongs and its length.
std::string ArchiveDownload::WhyNotKept() const {
  const auto marker = engine::ReadFileIfThere(marker_);
  if (!marker || engine::AsText(*marker) != Marker()) return "the .part was begun for another file";
  // A part of exactly the full size is kept: FetchRest then has nothing to fetch and the digest
  // decides.
  if (PartSize() > entry_.PackedSize) return "the .part is longer than the file";
  return {};
}

// A file that is already gone is no error for remove; other failures throw.
void ArchiveDownload::Remove() const {
  std::filesystem::remove(part_);
  std::filesystem::remove(marker_);
}

// The end is exclusive, and the last chunk may be short: with chunks of 100 bytes and 250 bytes in
// all, chunk 2 runs from 200 to 250.
std::int64_t ArchiveDownload::ChunkEnd(std::int64_t chunk) const {
  return std::min(ChunkStart(chunk) + entry_.ChunkSize, entry_.PackedSize);
}

// Returns normally only when the .part matches PackedDigest, and leaves it in place under that
// name for the caller. The address and the stop token must be stored before the fetching methods
// run, as they read them from the object.
void ArchiveDownload::Continue(const GameFilesHost& host, const std::stop_token& stop) {
  address_ = host.ArchiveAddress(entry_.Name);
  stop_ = stop;
  if (const auto reason = WhyNotKept(); !reason.empty()) {
    // A first run has nothing to lose, so it isn't logged.
    if (PartSize() > 0)
      reports_.Log(fmt::format("{}: {}, starting again from 0", entry_.Name, reason));
    Remove();  // the part first: a marker must never vouch for older bytes
    // Written before the first byte arrives, so a download cut short at any later point can still
    // be recognized and continued.
    engine::ReplaceFile(marker_, engine::AsBytes(Marker()));
  }
  engine::FileWriter part(part_);
  FetchRest(part);
  // Reads the whole file back from its start, because bytes from earlier runs were not checked in
  // this one. The loop below ends by a match or by an exception: MendChunks either replaces
  // damaged chunks or throws.
  const auto digest = [&] {
    return DigestOf(engine::PositionedFile(part_), 0, part.Size(), stop_);
  };
  while (digest() != entry_.PackedDigest) MendChunks(part);
}

// Each pass of the loop is one transfer from the end of the part to the end of the archive. A
// further pass follows only a chunk that came wrong; a broken or short connection throws and
// leaves the bytes so far, from which the next Continue goes on.
void ArchiveDownload::FetchRest(engine::FileWriter& part) {
  auto at = static_cast<std::int64_t>(part.Size());
  // Bytes kept from before count as progress from the beginning.
  reports_.Arrived(at);
  while (at < entry_.PackedSize) {
    // Remembers the offset of the request while at moves on, to notice a host that starts
    // elsewhere and a transfer that brought nothing.
    const std::int64_t asked = at;
    // Holds the digest of the current chunk only. A pass starts with a fresh one, so bytes of a
    // rejected chunk can't leak into the next try; within a pass the code relies on Finish leaving
    // it ready for the next chunk.
    engine::DigestBuilder digest(engine::DigestBuilder::Kind::Sha256);
    // Without chunk digests nothing is checked on arrival, and the digest of the whole file in
    // Continue is the one test.
    const bool hasChunks = !entry_.ChunkDigests.empty();

    // Receives the offset from which the host really sends. If that is 0 although 500 was asked
    // for, the part is cut to 0 and written anew, so that bytes land where they belong.
    const auto begin = [&](std::int64_t first) {
      if (first != asked)
        reports_.Log(
            fmt::format("{}: the server refused offset {}, writing from 0", entry_.Name, asked));
      at = first;
      part.Resize(at);
      if (!hasChunks || at % entry_.ChunkSize == 0) return;
      // The front of a chunk that came in an earlier transfer.
      const engine::PositionedFile written(part_);
      engine::Bytes piece;
      // Feeds the digest what the part already holds of the current chunk, or the chunk would be
      // judged by its tail alone. With chunks of 100 bytes and at = 250, it reads 200 to 250, in
      // pieces of at most PieceSize.
      for (auto from = at / entry_.ChunkSize * entry_.ChunkSize; from < at;) {
        piece = written.Read(from, std::min<std::int64_t>(at - from, PieceSize));
        digest.Add(piece);
        from += static_cast<std::int64_t>(piece.size());
      }
    };
    // Writes a piece and then walks through it chunk by chunk, since pieces arrive without regard
    // to chunk borders.
    const auto take = [&](engine::ByteView piece) {
      ThrowIfStopped(stop_);
      // Tested before the write, so the part can't grow past PackedSize. cmp_greater compares the
      // unsigned size with the signed rest correctly.
      if (std::cmp_greater(piece.size(), entry_.PackedSize - at))
        throw TransferError(entry_.Name + ": more bytes than the list says");
      part.Write(at, piece);
      // Each round takes the bytes up to the next chunk border. With chunks of 100 bytes, at = 80
      // and a piece of 250, the rounds take 20, 100, 100 and 30; the first three complete a chunk
      // and the last leaves one open.
      while (!piece.empty()) {
        std::size_t count = piece.size();
        // Guarded so that a list without chunks doesn't divide by its ChunkSize.
        const std::int64_t chunk = hasChunks ? at / entry_.ChunkSize : 0;
        if (hasChunks) count = std::min<std::int64_t>(piece.size(), ChunkEnd(chunk) - at);
        if (hasChunks) digest.Add(piece.first(count));
        piece = piece.subspan(count);
        at += static_cast<std::int64_t>(count);
        // Goes on while the chunk is still incomplete. Without chunks the first round has taken
        // the whole piece, so the loop ends here.
        if (!hasChunks || at < ChunkEnd(chunk)) continue;
        if (engine::ToHex(digest.Finish()) == entry_.ChunkDigests[chunk]) continue;
        reports_.Log(
            fmt::format("chunk {} of {} (bytes {}..{}) came wrong, asking again from its start",
                        chunk, entry_.Name, ChunkStart(chunk), ChunkEnd(chunk) - 1));
        // Goes back to the start of the bad chunk and cuts off what was written from there,
        // including later bytes of the same piece. This comes before CountWrong because that may
        // throw, and the part must then end at the last good chunk.
        at = ChunkStart(chunk);
        part.Resize(at);
        CountWrong(chunk);
        throw Enough();
      }
      reports_.Arrived(at);
    };
    try {
      // The open end asks for everything from the offset on.
      GameFilesHost::Fetch(address_, {asked, {}}, entry_.PackedSize, stop_, begin, take);
    } catch (const Enough&) {
      // The part was cut back, so at is below PackedSize and the next pass asks from the start of
      // the bad chunk.
      continue;
    } catch (const TransferError& failure) {
      // With no progress the failure goes on unchanged; otherwise the message is extended by how
      // far the transfer came.
      if (at == asked) throw;
      throw TransferError(fmt::format("{}: the connection ended at {} of {} ({})", entry_.Name, at,
                                      entry_.PackedSize, failure.what()));
    }
    // A transfer can also end early without an error of its own, which would otherwise pass for a
    // finished one.
    if (at < entry_.PackedSize)
      throw TransferError(
          fmt::format("{}: the connection ended at {} of {}", entry_.Name, at, entry_.PackedSize));
  }
}

// Returns while another try is allowed. The counts belong to the object and are shared by
// FetchRest and MendChunks; a right arrival doesn't reset them.
void ArchiveDownload::CountWrong(std::int64_t chunk) {
  if (++wrong_[chunk] < MostWrongArrivals) return;
  // Lets a later Continue on the same object begin this chunk's count anew.
  wrong_.erase(chunk);
  throw DamagingConnection(fmt::format(
      "chunk {} of {} keeps arriving wrong: the connection damages the data", chunk, entry_.Name));
}

// Runs when the part has its full size but the wrong digest. It compares each chunk on disk with
// the list and fetches just those that differ, so one bad chunk doesn't cost the whole download.
void ArchiveDownload::MendChunks(engine::FileWriter& part) {
  std::vector<std::int64_t> damaged;
  std::int64_t bytes = 0;
  const engine::PositionedFile written(part_);
  for (std::int64_t chunk = 0; std::cmp_less(chunk, entry_.ChunkDigests.size()); ++chunk) {
    const auto size = ChunkEnd(chunk) - ChunkStart(chunk);
    if (DigestOf(written, ChunkStart(chunk), size, stop_) == entry_.ChunkDigests[chunk]) continue;
    damaged.push_back(chunk);
    bytes += size;
  }
  // With no chunk to blame, because there are no chunk digests or they contradict the whole
  // digest, there is nothing to mend. Both files go, so the next Continue starts from 0 instead of
  // meeting the same mismatch again.
  if (damaged.empty()) {
    Remove();
    throw TransferError(entry_.Name + " does not match its sha256" +
                        (entry_.ChunkDigests.empty() ? "" : " though every chunk does"));
  }
  const bool one = damaged.size() == 1;
  reports_.Log(fmt::format(
      "{} does not match its sha256: chunk{} {} of {} differ ({} bytes), fetching only {}",
      entry_.Name, one ? "" : "s", fmt::join(damaged, ", "), entry_.ChunkDigests.size(), bytes,
      one ? "that one" : "those"));
  // A chunk is asked for until it is right or CountWrong throws. After such a throw the part keeps
  // its full size, so a later Continue skips the fetching and comes back here through the digest.
  for (const std::int64_t chunk : damaged)
    while (!FetchChunk(part, chunk)) CountWrong(chunk);
}

// Overwrites one chunk in place and tells whether it arrived right. The part isn't resized, so the
// chunks after it stay as they are. A TransferError passes through to the caller.
bool ArchiveDownload::FetchChunk(engine::FileWriter& part, std::int64_t chunk) {
  const std::int64_t first = ChunkStart(chunk), end = ChunkEnd(chunk);
  engine::DigestBuilder digest(engine::DigestBuilder::Kind::Sha256);
  std::int64_t at = 0;
  try {
    // The range names its last byte, hence end - 1: a chunk from 200 to 300 asks for 200 to 299.
    GameFilesHost::Fetch(
        address_, {first, end - 1}, entry_.PackedSize, stop_,
        [&](std::int64_t begins) {
          // A host that starts at 0 is accepted; what comes before the chunk is read and dropped.
          at = begins;
          if (begins != first)
            reports_.Log(
                fmt::format("{}: the host ignores Range, reading {} bytes to reach chunk {}",
                            entry_.Name, first, chunk));
        },
        [&](engine::ByteView piece) {
          ThrowIfStopped(stop_);
          const auto size = static_cast<std::int64_t>(piece.size());
          // Cuts the piece to the part inside the chunk. For a chunk from 200 to 300, a piece of
          // 100 bytes at 150 gives from = 50 and to = 100, which writes 200 to 250. A piece wholly
          // before the chunk gives two equal bounds and writes nothing.
          const auto from = std::clamp<std::int64_t>(first - at, 0, size);
          const auto to = std::clamp<std::int64_t>(end - at, 0, size);
          const auto wanted = piece.subspan(from, to - from);
          digest.Add(wanted);
          part.Write(at + from, wanted);
          at += size;
          // Leaves as soon as the chunk is complete, which spares reading the rest of the archive
          // from a host that ignores the range.
          if (at >= end) throw Enough();
        });
  } catch (const Enough&) {
  }
  // A transfer that ended short also fails here, as its digest lacks bytes, and so counts as a
  // wrong arrival.
  const bool right = engine::ToHex(digest.Finish()) == entry_.ChunkDigests[chunk];
  reports_.Log(right ? fmt::format("{}: chunk {} fetched again and right", entry_.Name, chunk)
                     : fmt::format("chunk {} of {} came wrong again", chunk, entry_.Name));
  return right;
}

}  // namespace gamefiles
