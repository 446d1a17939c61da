#pragma once

#include <stdexcept>

#include "engine/platform/files.h"

namespace gamefiles {

struct BadPatchFile : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Files of an update travel packed: their size, then a zlib stream. Writes what is inside, in
// constant memory, and throws BadPatchFile when it isn't all there; `target` then holds anything.
void UnpackPatchFile(const engine::Path& packed, const engine::Path& target);
engine::Bytes PackPatchFile(engine::ByteView file);

}  // namespace gamefiles
