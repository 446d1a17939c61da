/*
 * Sorts values by name: the two names for tint and alpha share one vector, and the rest go to a
 * short list that is searched from the front.
 */
#include "engine/graphics/renderer_values.h"

#include <algorithm>
#include <utility>

namespace engine {

// Alpha is kept apart: a tint's fourth number is dropped, and an alpha is taken from x.
void RendererValues::Set(std::string_view name, Vec4 value) {
  if (name == "_ExTint")
    tint_ = Vec4(Vec3(value), tint_.w);
  else if (name == "_ExAlpha")
    tint_.w = value.x;
  else
    Other(name).Vector = value;
}

void RendererValues::Set(std::string_view name, Handle<Texture> value) {
  Other(name).Texture = std::move(value);
}

Vec4 RendererValues::Vector(std::string_view name) const {
  if (name == "_ExTint") return Vec4(Vec3(tint_), 1);
  if (name == "_ExAlpha") return Vec4(tint_.w, 0, 0, 0);
  const auto found = std::ranges::find(others_, name, &Value::Name);
  return found == others_.end() ? Vec4(0) : found->Vector;
}

void RendererValues::Clear() {
  tint_ = Vec4(1);
  others_.clear();
}

// Adds an empty entry for a new name. The reference holds until the next one is added.
RendererValues::Value& RendererValues::Other(std::string_view name) {
  const auto found = std::ranges::find(others_, name, &Value::Name);
  if (found != others_.end()) return *found;
  return others_.emplace_back(Value{std::string(name), Vec4(0), {}});
}

}  // namespace engine
