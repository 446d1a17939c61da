#pragma once

#include "engine/platform/bytes.h"
#include "gamedata/formats/effect_file.h"

namespace gamedata {

// Reads a `.efp`. Nobody else knows its bytes, so that another layout can be added here alone.
struct EffectFileReader {
  static EffectFile Read(engine::ByteView bytes);  // throws `FormatError`; any thread
};

}  // namespace gamedata
