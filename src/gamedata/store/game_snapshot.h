#pragma once

#include <memory>
#include <optional>
#include <string_view>

#include "engine/platform/bytes.h"
#include "gamedata/archives/file_slice.h"

namespace gamedata {

class GameArchive;
struct ReferenceData;

// Tables without rows, until others have been read.
const std::shared_ptr<const ReferenceData>& EmptyReferenceData();

// Everything that one load of the game's files has given. Never changes; lives as long as somebody
// holds it.
struct GameSnapshot {
  using Archive = std::shared_ptr<const GameArchive>;

  Archive Media;
  Archive Data, Map, Particles, Music;  // none when their files are missing
  Archive Texts;                        // where the tables come from: Media, or a folder over it
  std::shared_ptr<const ReferenceData> Reference = EmptyReferenceData();  // never null

  // From the first archive that has the file.
  std::optional<FileSlice> TryOpenFile(std::string_view path) const;
  std::optional<engine::Bytes> TryReadFile(std::string_view path) const;
};

}  // namespace gamedata
