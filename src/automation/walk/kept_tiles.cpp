/*
 * Keeps finished land tiles on disk and gives them back if they were made of the same ground. A
 * file holds the digest of the ground, the digest of the tile, and the tile's bytes. Whatever goes
 * wrong in reading or writing is logged and counts as not kept, so the caller makes the tile
 * itself.
 */
#include "automation/walk/kept_tiles.h"

#include <DetourAlloc.h>
#include <algorithm>
#include <exception>
#include <fmt/format.h>

#include "engine/log/log.h"

namespace automation {
namespace {

// Before the tile: what it was made of, and itself, or a damaged file would lead astray.
constexpr std::size_t Digest = sizeof(engine::Sha256Digest), Head = 2 * Digest;

engine::ByteView BytesOf(const LandTile& tile) {
  return {reinterpret_cast<const std::byte*>(tile.Bytes.get()), tile.Size};
}

}  // namespace

// Named by place alone, such as 3x7.tile, so a tile of changed ground replaces the old one.
engine::Path KeptTiles::FileOf(const TilePlace& place) const {
  return folder_ / fmt::format("{}x{}.tile", place.Column, place.Row);
}

std::optional<LandTile> KeptTiles::Find(const TilePlace& place,
                                        const engine::Sha256Digest& ground) const {
  try {
    const auto file = engine::ReadFileIfThere(FileOf(place));
    // A file too short for both digests couldn't be cut up below.
    if (!file || file->size() < Head) return {};
    const engine::ByteView all(*file), bytes = all.subspan(Head);
    if (!std::ranges::equal(all.first(Digest), ground) ||
        !std::ranges::equal(all.subspan(Digest, Digest), engine::Sha256(bytes)))
      return {};
    // A valid file without a tile says that there is nowhere to walk. That differs from an empty
    // optional, which says that nothing is known.
    if (bytes.empty()) return LandTile{};
    // From Detour's own allocator, because `LandTile::Free` gives it back with `dtFree`.
    LandTile tile{std::unique_ptr<unsigned char, LandTile::Free>(
                      static_cast<unsigned char*>(dtAlloc(bytes.size(), DT_ALLOC_PERM))),
                  bytes.size()};
    if (!tile.Bytes) throw std::bad_alloc();
    std::ranges::copy(bytes, reinterpret_cast<std::byte*>(tile.Bytes.get()));
    return tile;
  } catch (const std::exception& error) {
    engine::LogWarning(fmt::format("A piece of land isn't read: {}", error.what()));
    return {};
  }
}

void KeptTiles::Keep(const TilePlace& place, const engine::Sha256Digest& ground,
                     const LandTile& tile) const {
  try {
    const engine::ByteView bytes = BytesOf(tile);
    engine::Bytes file(ground.begin(), ground.end());
    std::ranges::copy(engine::Sha256(bytes), std::back_inserter(file));
    file.insert(file.end(), bytes.begin(), bytes.end());
    engine::MakeFolders(folder_);
    engine::WriteFile(FileOf(place), file);
  } catch (const std::exception& error) {
    engine::LogWarning(fmt::format("A piece of land isn't kept: {}", error.what()));
  }
}

}  // namespace automation
