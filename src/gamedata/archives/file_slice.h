#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "engine/platform/files.h"

namespace gamedata {

// One game file: a part of an archive, or a whole file on disk. It can be read piece by piece, by
// several threads at once, and keeps what it's part of open.
struct FileSlice {
  std::shared_ptr<const engine::PositionedFile> File;
  std::uint64_t Position = 0;
  std::uint64_t Size = 0;

  // The caller stays within the size.
  void Read(std::uint64_t at, std::span<std::byte> into) const {
    if (!into.empty()) File->Read(Position + at, into);
  }
  engine::Bytes ReadAll() const { return Size ? File->Read(Position, Size) : engine::Bytes(); }
};

}  // namespace gamedata
