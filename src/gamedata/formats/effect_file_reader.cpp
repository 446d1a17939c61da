/*
 * Reads an effect through the shared layout, then mends values that can't be used.
 */
#include "gamedata/formats/effect_file_reader.h"

#include <algorithm>

#include "gamedata/formats/effect_file_layout.h"
#include "gamedata/formats/format_reader.h"

namespace gamedata {

EffectFile EffectFileReader::Read(engine::ByteView bytes) {
  FormatReader reader(bytes, "particle effect");
  EffectFile file;
  efp::FileFields(reader, file);
  // A life of 0 or less becomes 1, a scale of 0 becomes 1.
  file.RootLife = std::max(file.RootLife, 1);
  if (file.Scale == 0) file.Scale = 1;
  return file;
}

}  // namespace gamedata
