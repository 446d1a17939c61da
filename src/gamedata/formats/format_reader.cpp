/*
 * Hands out a file's bytes from the front: Take moves `left_` on, and what doesn't fit ends in
 * Fail, which throws with the kind of file.
 */
#include "gamedata/formats/format_reader.h"

#include <fmt/format.h>

namespace gamedata {

void FormatReader::Fail(std::string_view fault) const {
  throw FormatError(fmt::format("Not a {}: {}", kind_, fault));
}

engine::ByteView FormatReader::Take(std::size_t count) {
  if (count > left_.size()) Fail("it ends too early");
  const engine::ByteView taken = left_.first(count);
  left_ = left_.subspan(count);
  return taken;
}

void FormatReader::Head(std::string_view tag, int version, int oldest) {
  Take(3);
  if (engine::AsText(Take(tag.size())) != tag) Fail("its tag is another");
  const std::string_view found = engine::AsText(Take(4));
  // For version 13 and oldest 11 it tries "0011", "0012" and "0013"; without an oldest only the
  // version itself passes.
  for (int known = oldest > 0 ? oldest : version; found != fmt::format("{:04}", known); ++known)
    if (known == version) Fail("its version is unknown");
}

void FormatReader::Read(std::string& text) {
  text = engine::AsText(Take(Number<std::uint16_t>()));
}

void FormatReader::Read(engine::Quat& to) {
  (*this)(to.x, to.y, to.z, to.w);
  const float length = glm::length(to);
  // Checked before the division, which a length of 0 would spoil.
  if (length < 0.5f) Fail("it holds a turn without direction");
  to = to / length;
}

}  // namespace gamedata
