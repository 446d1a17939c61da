#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "engine/graphics/texture.h"

namespace engine {

// What one renderer lays over the values of its shared materials, by name. "_ExTint" and "_ExAlpha"
// cost nothing; with any other value the renderer is drawn by itself.
class RendererValues {
 public:
  void Set(std::string_view name, float value) { Set(name, Vec4(value, 0, 0, 0)); }
  void Set(std::string_view name, Vec4 value);
  void Set(std::string_view name, Color value) {
    Set(name, Vec4(value.r, value.g, value.b, value.a));
  }
  void Set(std::string_view name, Handle<Texture> value);
  // 0 for what was never set.
  Vec4 Vector(std::string_view name) const;
  float Float(std::string_view name) const { return Vector(name).x; }
  void Clear();

  struct Value {
    std::string Name;
    Vec4 Vector{0};
    Handle<engine::Texture> Texture;
  };
  const std::vector<Value>& Others() const { return others_; }
  Vec4 Tint() const { return tint_; }  // red, green, blue; how much shows

 private:
  Value& Other(std::string_view name);

  Vec4 tint_{1};
  std::vector<Value> others_;
};

}  // namespace engine
