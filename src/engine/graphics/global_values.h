#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "engine/graphics/texture.h"

namespace engine {

// Values that every shader reads by the same name: light, fog, water, sky. They hold for whatever
// is drawn next. A copy saves them all, assigning it restores them. Main thread only.
class GlobalValues {
 public:
  GlobalValues();

  void Set(std::string_view name, float value) { Set(name, Vec4(value, 0, 0, 0)); }
  void Set(std::string_view name, Vec4 value);
  void Set(std::string_view name, Color value) {
    Set(name, Vec4(value.r, value.g, value.b, value.a));
  }
  void Set(std::string_view name, const Mat4& value);
  void Set(std::string_view name, Handle<Texture> value);

  float Float(std::string_view name) const { return Vector(name).x; }
  Vec4 Vector(std::string_view name) const;
  Color ColorOf(std::string_view name) const;
  Mat4 Matrix(std::string_view name) const;
  Handle<Texture> TextureOf(std::string_view name) const;

  static constexpr int SlotCount = 32;
  const std::array<Vec4, SlotCount>& Slots() const { return slots_; }
  // Declares them all to a shader.
  static const std::string& ShaderText();

 private:
  struct Other {
    std::string Name;
    std::array<Vec4, 4> Value;
    Handle<engine::Texture> Texture;
  };
  const Other* FindOther(std::string_view name) const;
  Other& OtherOf(std::string_view name);

  std::array<Vec4, SlotCount> slots_{};
  std::vector<Other> others_;  // textures, and names that no shader knows
};

extern GlobalValues globals;

}  // namespace engine
